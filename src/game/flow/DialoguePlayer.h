#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/routines/Routine.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// Plays dialogues. A component of the global scene.
class DialoguePlayer {
public:
    enum class Skip { Allowed, Refused };

    /// None if nothing here can play dialogues.
    static DialoguePlayer* Main();

    /// Ends with the dialogue. In the adventure its window can be at the top, where it covers less.
    virtual Routine Play(DialogueReference dialogue, Skip skip, bool isAtTop = false) = 0;

    /// Ends this one, if it is being played.
    virtual void Stop(const DialogueReference& /*dialogue*/) {}

    /// What the player can do during a dialogue, done by the code instead.
    enum class Deed { ContinueDialogue, StopDialog, SkipButton, SpeedUp, ResetSpeedUp };
    BOOST_DESCRIBE_NESTED_ENUM(Deed, ContinueDialogue, StopDialog, SkipButton, SpeedUp, ResetSpeedUp)
    virtual void Do(Deed) {}

    /// The dialogue whose last line still asks the player to do something, or none.
    virtual DialogueReference Invitation() const { return {}; }

    /// What the last dialogue answered to its caller, if anything.
    virtual std::optional<bool> Answer() const = 0;

    /// For scripts that are about what happens right now, such as "$SpaceMineRemainingTurns". Not saved.
    virtual void SetVariable(const std::string& /*name*/, float /*value*/) {}

    /// A node is over; the dialogue may go on with another one.
    virtual Multicast<std::string>& OnNodeComplete() = 0;

protected:
    ~DialoguePlayer() = default;
};

/// Plays as a part of the routine that awaits it. Takes no time if there is nothing to play.
Routine PlayDialogue(DialogueReference dialogue, DialoguePlayer::Skip skip, bool isAtTop = false);

}  // namespace quib
