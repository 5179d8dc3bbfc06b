#include "tween/RunningTween.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "tween/Tween.h"
#include "tween/TweenAccessors.h"
#include "tween/TweenEngine.h"

namespace quib {
namespace {

constexpr TweenTiming pauseless = TweenTiming::UnscaledTime | TweenTiming::RealTime;

Clock ClockOf(TweenTiming timing) {
    if (HasAny(timing, TweenTiming::UnscaledTime)) return Clock::Unscaled;
    if (HasAny(timing, TweenTiming::RealTime)) return Clock::Real;
    return HasAny(timing, TweenTiming::StepUpdate) ? Clock::Fixed : Clock::Scaled;
}

TweenEngine& Engine() {
    return World::Current().Part<TweenEngine>();
}

}  // namespace

RunningTween::RunningTween(TweenOptions& parent, TweenMethod method, const TweenTarget& target,
                           std::string_view property, const TweenValue& start, const TweenValue& end,
                           const TweenNow& now)
    : TweenOptions(&parent),
      target(target),
      start(start),
      end(end),
      method(method),
      createdAt(now),
      property(property) {}

bool RunningTween::Update(const TweenNow& now) {
    if (state == TweenState::Tweening) return Move(now[int(clock)]);
    if (HasEnded() || !HasTarget()) return false;
    if (state == TweenState::Uninitialized) Initialize();
    if (state == TweenState::Waiting && now[int(clock)] > startTime - Time::tolerance) Start();
    return state == TweenState::Tweening ? Move(now[int(clock)]) : !HasEnded();
}

void RunningTween::Initialize() {
    state = TweenState::Waiting;
    if (!isValid && !Validate(false)) return;
    OverwriteOthers(true);
    Tell(TweenEvent::Initialize);
    clock = ClockOf(Find(&TweenOptions::timing).value_or(TweenTiming::Default));
    startTime = createdAt[int(clock)] + Find(&TweenOptions::delay).value_or(0);
}

void RunningTween::Start() {
    state = TweenState::Tweening;
    OverwriteOthers(false);
    if (HasEnded() || !Prepare()) return;
    const float duration = *Find(&TweenOptions::duration);
    LogDebug("starts");
    endTime = startTime + duration;
    perSecond = 1 / double(duration);
    curve = Find(&TweenOptions::easing).value_or(Easing::Linear);
    hasUpdateListeners = IsHeard(TweenEvent::Update);
    Tell(TweenEvent::Start);
}

bool RunningTween::Move(double now) {
    const double left = endTime - now;
    const bool isThere = left < Time::tolerance;
    const float position = isThere ? 1 : std::max(0.f, float(1 - left * perSecond));  // 0 if endless
    if (!Apply(curve(position))) return false;
    if (hasUpdateListeners) Tell(TweenEvent::Update);
    if (isThere) Complete(TweenCompletedBy::Complete);
    return state == TweenState::Tweening;
}

bool RunningTween::Validate(bool forceRender) {
    if (HasEnded() || !target.IsAlive()) return false;
    const std::optional<float> duration = Find(&TweenOptions::duration);
    const std::type_info& type = method == TweenMethod::From ? start.Type() : end.Type();
    accessor = Engine().access.Find(property, *target.Type(), type);
    if (!LoadPlugins(type)) return false;
    if (!duration) {
        Fail(fmt::format("Duration not set for tween of {0} on {1}.", property, target.Name()));
    } else if (!(*duration > 0)) {
        Fail(fmt::format("Zero durations set for tween of {0} on {1}.", property, target.Name()));
    } else if (!accessor) {
        Fail(fmt::format("{4}: No accessor registered for property {0} ({1}) on type {2}. It has: {3}.",
                         property, TweenAccessors::NameOf(type), TweenAccessors::NameOf(*target.Type()),
                         Engine().access.PropertiesOf(*target.Type()), target.Name()));
    } else {
        isValid = !forceRender || (Prepare() && Apply(0));
    }
    return isValid;
}

bool RunningTween::LoadPlugins(const std::type_info& type) {
    plugin = nullptr;
    try {
        EachPlugin([&](const TweenPluginLoader& load) {
            if (!plugin) plugin = std::make_unique<TweenPlugin>(accessor ? *accessor : TweenAccessor());
            load(*plugin, target, property, method, type);
        });
        if (plugin) accessor = plugin->accessor.read ? &plugin->accessor : nullptr;
        return true;
    } catch (const std::exception& exception) {
        Fail(fmt::format("Error from plugin {0}", exception.what()));
        return false;
    }
}

void RunningTween::Complete(TweenCompletedBy by, bool isOverwritten) {
    if (HasEnded() || !HasTarget()) return;
    if (by == TweenCompletedBy::Finish || by == TweenCompletedBy::Cancel) {
        if (!isValid && !Validate(false)) return;
        if (!Prepare() || !Apply(by == TweenCompletedBy::Finish ? 1 : 0)) return;
    }
    state = TweenState::Complete;
    completedBy = by;
    Tell(TweenEvent::Complete, isOverwritten ? by | TweenCompletedBy::Overwrite : by);
    ForgetListeners();
}

RunningTween::Span RunningTween::SpanBy(Clock clock) const {
    float delay = Find(&TweenOptions::delay).value_or(0);
    float length = Find(&TweenOptions::duration).value_or(0);
    const bool isScaled = !HasAny(Find(&TweenOptions::timing).value_or(TweenTiming::Default), pauseless);
    if (clock == Clock::Unscaled && isScaled) {
        const float scale = float(World::Current().time.Scale());
        delay = scale > 0 ? delay / scale : 0;
        length = scale > 0 ? length / scale : 0;
    }
    return {createdAt[int(clock)] + delay, length};
}

bool RunningTween::Overlaps(const RunningTween& newer) const {
    auto isPauseless = [](const RunningTween& tween) {
        return HasAny(tween.Find(&TweenOptions::timing).value_or(TweenTiming::Default), pauseless);
    };
    const Clock common = isPauseless(*this) || isPauseless(newer) ? Clock::Unscaled : Clock::Scaled;
    const Span mine = SpanBy(common);
    const Span its = newer.SpanBy(common);
    return mine.length > 0 && (its.Contains(mine.start) || its.Contains(mine.start + mine.length));
}

void RunningTween::OverwriteOthers(bool isInitializing) {
    const TweenOverwrite how = Find(&TweenOptions::overwrite).value_or(TweenOverwrite::None);
    if (how == TweenOverwrite::None || HasAny(how, TweenOverwrite::OnInitialize) != isInitializing) return;
    for (const Held<RunningTween>& other : Engine().Find(target, property))
        if (other != this) other->GiveWayTo(*this, how);
}

void RunningTween::GiveWayTo(const RunningTween& newer, TweenOverwrite how) {
    if (HasAny(how, TweenOverwrite::Overlapping) && !Overlaps(newer)) return;
    LogDebug("is overwritten");
    if (HasAny(how, TweenOverwrite::Cancel))
        Complete(TweenCompletedBy::Cancel, true);
    else if (HasAny(how, TweenOverwrite::Finish))
        Complete(TweenCompletedBy::Finish, true);
    else
        Complete(TweenCompletedBy::Stop, true);
}

/// Reads a missing start or end from the property. False if that fails.
bool RunningTween::Prepare() {
    if (isPrepared) return true;
    if (!HasTarget()) return false;
    try {
        if (method == TweenMethod::To || method == TweenMethod::By) start = accessor->read(Place());
        if (method == TweenMethod::From) end = accessor->read(Place());
        if (method == TweenMethod::By) end = accessor->sum(start, end);
    } catch (...) {
        FailWithException();
        return false;
    }
    return isPrepared = true;
}

/// False if that ended the tween.
bool RunningTween::Apply(float position) {
    if (!HasTarget()) return false;
    try {
        accessor->move(Place(), start, end, position);
    } catch (...) {
        FailWithException();
    }
    return !HasEnded();
}

void RunningTween::Tell(TweenEvent event, TweenCompletedBy by) {
    if (IsHeard(event)) TweenOptions::Tell({Tween(*this), event, by, error});
}

/// For a catch block.
void RunningTween::FailWithException() {
    std::string what = "something that is no std::exception";
    try {
        throw;
    } catch (const std::exception& exception) {
        what = exception.what();
    } catch (...) {
    }
    Fail(fmt::format("Tween of {0} on {1} stopped because of exception: {2}", property, target.Name(), what));
}

void RunningTween::LogDebug(std::string_view event) const {
    if (Logs(TweenLogLevel::Debug)) LogInfo("Tween of {0} on {1} {2}", property, target.Name(), event);
}

void RunningTween::Fail(std::string message) {
    if (Logs(TweenLogLevel::Error)) LogError("{0}", message);
    EndWith(std::move(message));
}

void RunningTween::EndWith(std::string message) {
    error = std::move(message);
    state = TweenState::Error;
    Tell(TweenEvent::Error);
    ForgetListeners();
}

/// Not a mistake, so it is only logged at debug level.
void RunningTween::EndWithItsTarget() {
    EndWith(fmt::format("The target of the tween of {0} was destroyed.", property));
    LogDebug("has lost its target");
}

}  // namespace quib
