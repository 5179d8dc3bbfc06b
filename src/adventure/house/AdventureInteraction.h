#pragma once

#include "engine/objects/Component.h"
#include "game/flow/DialogueMarkers.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

/// Something that happens when a thing is used, or when somebody appears at a spawn point: a lamp goes on, a
/// dog is petted. It comes after what is said then, or in the midst of it, where the script says
///
///     <<marker AdventureInteraction>>
class AdventureInteraction : public Component, public IDialogueMarker {
public:
    /// The dialogue and the interaction, of which either may be none.
    static Routine Play(Ref<AdventureInteraction> interaction, DialogueReference dialogue,
                        DialoguePlayer::Skip skip, bool isAtTop = false);

    const std::string& MarkerId() const final;
    ExecuteAt ExecuteInDialogue() const final { return ExecuteAt::BeginningOfLine; }
    Routine MarkerCoroutine() final;

    /// Before each use. True if nothing is to be said this time.
    virtual bool Prepare() { return false; }
    virtual Routine Interact() = 0;

private:
    bool wasExecuted = false;  // by the dialogue

    BOOST_DESCRIBE_CLASS(AdventureInteraction, (Component), (), (), ())
};

}  // namespace quib
