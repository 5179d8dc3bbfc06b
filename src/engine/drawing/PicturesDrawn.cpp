/*
 * Lets the current frame end first, then looks at the atlas after each further frame until it
 * awaits nothing or the real time is up.
 */
#include "engine/drawing/PicturesDrawn.h"

#include "engine/basics/Time.h"
#include "engine/drawing/Atlas.h"
#include "engine/routines/Waits.h"

namespace engine {

Routine PicturesDrawn(double maxSeconds) {
    co_await EndOfFrame();
    World& world = World::Current();
    const double start = world.time.Exact(Clock::Real);
    do {
        co_await NextFrame();
    } while (world.Part<Atlas>().IsAwaitingPictures() && world.time.Exact(Clock::Real) - start < maxSeconds);
}

}  // namespace engine
