/*
 * Passes calls on a tween handle to the RunningTween behind it, and builds routines that wait for
 * tweens. The handle's pointer is stored as TweenOptions; Running() casts it down, and the other
 * calls test it first, so that an empty handle gives a fixed answer or does nothing.
 */
#include "tween/Tween.h"

#include <fmt/format.h>

#include "core/routines/Waiter.h"
#include "tween/RunningTween.h"

namespace quib {

Routine WaitForDurationOf(const TweenOptions* options) {
    if (!options) return {};
    const std::optional<float> duration = options->Find(&TweenOptions::duration);
    if (!duration) {
        options->Log(TweenLogLevel::Error,
                     fmt::format("No duration set on {} for WaitForDuration()", options->ToString()));
        return {};
    }
    // A missing delay counts as 0: duration 0.3 and delay 0.5 make 0.8 seconds.
    const double seconds = *duration + options->Find(&TweenOptions::delay).value_or(0);
    const TweenTiming timing = options->Find(&TweenOptions::timing).value_or(TweenTiming::Default);

    // Unscaled time wins if both flags are set.
    if (HasAny(timing, TweenTiming::UnscaledTime)) return Wait::ForUnscaledSeconds(seconds);
    if (HasAny(timing, TweenTiming::RealTime)) return Wait::ForRealSeconds(seconds);
    return Waiter::WaitCoroutine(float(seconds));
}

Tween::Tween(RunningTween& tween) : TweenOptionsFluid(&tween) {}

RunningTween* Tween::Running() const {
    // The cast holds because Tween's constructors accept only a RunningTween or null.
    return static_cast<RunningTween*>(options.Get());
}

TweenState Tween::State() const {
    return options ? Running()->State() : TweenState::Error;
}

TweenCompletedBy Tween::CompletedBy() const {
    return options ? Running()->CompletedBy() : TweenCompletedBy::Undefined;
}

std::string Tween::Error() const {
    return options ? Running()->Error() : "";
}

void Tween::Stop() {
    if (options) Running()->Complete(TweenCompletedBy::Stop);
}

void Tween::Finish() {
    if (options) Running()->Complete(TweenCompletedBy::Finish);
}

void Tween::Cancel() {
    if (options) Running()->Complete(TweenCompletedBy::Cancel);
}

bool Tween::Validate(bool forceRender) {
    return options && Running()->Validate(forceRender);
}

Routine Tween::WaitForEndOfTween() const {
    // The handle is a parameter and not a capture: the coroutine keeps its own copy, and thus the
    // tween, after the lambda is gone. Empty handles count as ended.
    return [](Tween tween) -> Routine { co_await Until([&] { return tween.HasEnded(); }); }(*this);
}

}  // namespace quib
