#pragma once

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "engine/routines/Routine.h"

namespace engine {
class Object;
}

namespace quib {

/// Plays comics. Implemented by a component of the global scene.
class ComicPlayer {
public:
    /// StaysOpen keeps the last picture until something else is loaded.
    enum class After { StaysOpen, Closes };

    /// Plays a copy of this template. The routine ends with the comic, and counts as unfinished if the comic
    /// was closed early. Null if there is nothing to play.
    virtual RoutineHandle Play(Ref<Object> comic, After after) = 0;

protected:
    ~ComicPlayer() = default;
};

/// The same, but does nothing if there is no comic player:
///
///     if (!co_await AwaitIfAny(PlayComic(level.comic))) co_return;
RoutineHandle PlayComic(Ref<Object> comic, ComicPlayer::After after = ComicPlayer::After::StaysOpen);

}  // namespace quib
