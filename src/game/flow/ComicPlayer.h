#pragma once

#include "core/Engine.h"
#include "engine/objects/Ref.h"
#include "engine/routines/Routine.h"

namespace engine {
class Object;
}

namespace quib {

/// Shows comics. A component of the global scene.
class ComicPlayer {
public:
    /// A copy of this template. Ends when the comic is over; unfinished if it was closed before.
    virtual Routine Play(Ref<Object> comic) = 0;

protected:
    ~ComicPlayer() = default;
};

}  // namespace quib
