#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/routines/Routine.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// Plays dialogues. Implemented by a component of the global scene.
class DialoguePlayer {
public:
    enum class Skip { Allowed, Refused };

    /// Null if there is none.
    static DialoguePlayer* Main();

    /// Returns when the dialogue has ended. In the house, its window can be at the top, where it covers less.
    virtual Routine StartDialogueAndWait(DialogueReference dialogue, Skip skip, bool isAtTop = false) = 0;

    /// Stops this dialogue if it is playing.
    virtual void Stop(const DialogueReference& /*dialogue*/) {}

    /// The player's possible actions during a dialogue, for code to trigger.
    enum class PlayerAction { ContinueDialogue, StopDialog, SkipButton, SpeedUp, ResetSpeedUp };
    BOOST_DESCRIBE_NESTED_ENUM(PlayerAction, ContinueDialogue, StopDialog, SkipButton, SpeedUp, ResetSpeedUp)
    virtual void Do(PlayerAction) {}

    /// The dialogue whose last line stays open and asks the player to do something, if there is one.
    virtual DialogueReference Invitation() const { return {}; }

    /// The answer of the last dialogue, if it had one.
    virtual std::optional<bool> DialogReturnValue() const = 0;

    /// Passes current values to scripts, such as "$SpaceMineRemainingTurns". Not saved.
    virtual void SetVariable(const std::string& /*name*/, float /*value*/) {}

    /// Speakers in costumes, each with the one whose head he has. They wear them until the next call.
    using Costumes = StoredDictionary<std::string, std::string>;
    virtual void SetCostumes(const Costumes& /*costumes*/) {}

    /// Raised at the end of each node. The dialogue may continue with another one.
    virtual Multicast<std::string>& OnNodeComplete() = 0;

protected:
    ~DialoguePlayer() = default;
};

/// Plays a dialogue from another routine. Returns at once if there is nothing to play.
Routine PlayDialogue(DialogueReference dialogue, DialoguePlayer::Skip skip, bool isAtTop = false);

}  // namespace quib
