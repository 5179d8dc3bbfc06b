#pragma once

#include "engine/objects/Component.h"
#include "game/flow/DialogueMarkers.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

/// Something that happens when a thing is used or somebody arrives at a spawn point: a lamp goes on, a dog is
/// petted. Runs after the dialogue, or in the middle of it, where the script says
///
///     <<marker AdventureInteraction>>
class AdventureInteraction : public Component, public IDialogueMarker {
public:
    /// Whether the interaction can skip the dialogue; see Prepare.
    enum class Dialogue { MayBeSuppressed, IsPlayed };
    /// Plays the dialogue and runs the interaction. Either may be missing.
    static Routine Play(Ref<AdventureInteraction> interaction, DialogueReference dialogue,
                        DialoguePlayer::Skip skip, bool isAtTop, Dialogue how = Dialogue::MayBeSuppressed);

    const std::string& MarkerId() const final;
    ExecuteAt ExecuteInDialogue() const final { return ExecuteAt::BeginningOfLine; }
    Routine MarkerCoroutine() final;

    /// Called before each use. Returns true to skip the dialogue this time.
    virtual bool Prepare() { return false; }
    virtual Routine Interact() = 0;

private:
    bool wasExecuted = false;  // by the dialogue's marker

    BOOST_DESCRIBE_CLASS(AdventureInteraction, (Component), (), (), ())
};

}  // namespace quib
