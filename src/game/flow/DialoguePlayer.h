#pragma once

#include "engine/routines/Routine.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

/// Plays dialogues. A component of the global scene.
class DialoguePlayer {
public:
    /// Ends when everything has been said.
    virtual Routine Play(DialogueReference dialogue) = 0;

protected:
    ~DialoguePlayer() = default;
};

}  // namespace quib
