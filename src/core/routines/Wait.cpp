/*
 * Wraps the engine's unscaled wait, rejecting negative times and skipping the wait for 0.
 */
#include "core/routines/Wait.h"

#include "engine/log/Log.h"

namespace quib {

Routine Wait::ForUnscaledSeconds(double seconds) {
    Check(seconds >= 0, "Wait time cannot be negative");
    if (seconds > 0) co_await UnscaledSeconds(seconds);
}

}  // namespace quib
