#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"

namespace engine {
class Object;
}

namespace quib {

/// Shows comics. A component of the global scene.
class ComicPlayer {
public:
    /// The last picture can stay until something else is loaded.
    enum class After { StaysOpen, Closes };

    /// A copy of this template. Ends when the comic is over; unfinished if it was closed before. None if
    /// there is nothing to see.
    virtual RoutineHandle Play(Ref<Object> comic, After after) = 0;

protected:
    ~ComicPlayer() = default;
};

/// The same where nobody may be there to show it:
///
///     if (!co_await AwaitIfAny(PlayComic(level.comic))) co_return;
RoutineHandle PlayComic(Ref<Object> comic, ComicPlayer::After after = ComicPlayer::After::StaysOpen);

}  // namespace quib
