/*
 * Carries one tween through its life: Use fills it, Update takes it through Initialize and Start
 * and then moves it on each call, and Complete or an error ends it. Validate finds the way to the
 * property, either a registered accessor or a set of hooks built from plugins, and Prepare reads
 * the start or end that wasn't given. Listeners and property setters are outside code that may end
 * the tween or destroy its target at any of these steps. That is why steps return false once it is
 * over and the state is checked again after such calls.
 */
#include "tween/RunningTween.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <stdexcept>

#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "tween/Animate.h"
#include "tween/TweenAccessors.h"
#include "tween/TweenEngine.h"

namespace quib {
namespace {

// The timings whose clocks don't follow the time scale.
constexpr TweenTiming pauseless = TweenTiming::UnscaledTime | TweenTiming::RealTime;

Clock ClockOf(TweenTiming timing) {
    // If several flags are set, the first match in this order wins, and scaled time is what
    // remains.
    if (HasAny(timing, TweenTiming::UnscaledTime)) return Clock::Unscaled;
    if (HasAny(timing, TweenTiming::RealTime)) return Clock::Real;
    return HasAny(timing, TweenTiming::StepUpdate) ? Clock::Fixed : Clock::Scaled;
}

std::string TextOf(const TweenValue& value) {
    // An int goes its own way, because the other types are read as floats.
    if (value.Type() == typeid(int)) return std::to_string(value.As<int>());
    const std::pair<const std::type_info*, int> types[] = {{&typeid(float), 1},     {&typeid(glm::vec2), 2},
                                                           {&typeid(glm::vec3), 3}, {&typeid(glm::vec4), 4},
                                                           {&typeid(Color), 4},     {&typeid(glm::quat), 4}};
    // Reads four floats whatever the type, and the count from the table limits how many are
    // printed: a vec2 of 1 and 2 becomes "1/2".
    const auto numbers = value.As<std::array<float, 4>>();
    for (const auto& [type, count] : types)
        if (value.Type() == *type)
            return fmt::format("{}", fmt::join(numbers.begin(), numbers.begin() + count, "/"));
    return "?";
}

}  // namespace

void RunningTween::Use(TweenOptions& parent, TweenMethod how, const TweenTarget& whose, std::string_view name,
                       const TweenValue& from, const TweenValue& to, const TweenNow& now) {
    // Reset is what brings the state back to Unused.
    if (state != TweenState::Unused)
        throw std::logic_error("Trying to re-use a tween that hasn't been reset yet.");
    SetParent(parent);
    defaultPluginRequired = true;
    state = TweenState::Uninitialized;
    method = how;
    target = whose;
    property = name;
    start = from;
    end = to;
    // Keeps the time of every clock, because the timing option is looked up later and Overlaps may
    // compare by a different clock than the tween's own.
    createdAt = now;
}

void RunningTween::ReturnToPool() {
    // Looked up before Reset and held by a reference of its own, so the pool outlives whatever
    // Reset lets go of.
    const IntrusivePtr<TweenPool> kept = PoolFor(TweenRecycle::Tweens);
    if (!kept) {
        // Nothing may touch the object after this, hence the return.
        delete this;
        return;
    }
    Reset();
    kept->Return(*this);
}

/// Whatever the next use sets anyway can stay.
void RunningTween::Reset() {
    TweenOptions::Reset();
    state = TweenState::Unused;
    completedBy = TweenCompletedBy::Undefined;
    // Left set, these flags would make the next use skip the search for its accessor and the
    // reading of its missing start or end.
    isValid = isPrepared = hasUpdateListeners = false;
    hooks.reset();
    propertyOptions.reset();
    error.clear();
}

const std::string& RunningTween::PropertyOptions() {
    if (propertyOptions) return *propertyOptions;
    // For ":Color:_glow" the second colon is at 6, so "Color" is cut out and seven characters are
    // erased, leaving "_glow". Without a leading colon, or with nothing between the two, the
    // options are empty and the property stays whole. The stored result keeps a later call from
    // parsing the shortened name again.
    const size_t colon = property.starts_with(':') ? property.find(':', 1) : std::string::npos;
    if (colon == std::string::npos || colon < 2) return propertyOptions.emplace();
    propertyOptions = property.substr(1, colon - 1);
    property.erase(0, colon + 1);
    return *propertyOptions;
}

const std::type_info& RunningTween::ValueType() const {
    // Goes by the value that the caller gave, as the other one may not have been read yet.
    return method == TweenMethod::From ? start.Type() : end.Type();
}

std::string RunningTween::ToString() const {
    // Indexed by the method's number, so the order must match TweenMethod.
    static constexpr const char* methods[] = {"To", "From", "FromTo", "By"};
    return fmt::format("[Tween: {} '{}' on '{}' from {} by {} in {}]", methods[int(method)], property,
                       target.Name(), TextOf(start), TextOf(DiffValue()),
                       Find(&TweenOptions::duration).value_or(NAN));
}

TweenValue RunningTween::DiffValue() const {
    // Before the values are read, the difference is known just for By, where the end still holds
    // it.
    if (!isPrepared) return method == TweenMethod::By ? end : TweenValue();
    return hooks ? hooks->difference : accessor->arithmetic.difference(start, end);
}

Clock RunningTween::OwnClock() const {
    return ClockOf(Find(&TweenOptions::timing).value_or(TweenTiming::Default));
}

double RunningTween::TweenTime() const {
    return World::Current().time.Exact(OwnClock());
}

double RunningTween::CreationTime() const {
    return createdAt[int(OwnClock())];
}

double RunningTween::StartTime() const {
    // The delay counts from the creation of the tween, not from its first update.
    return CreationTime() + Find(&TweenOptions::delay).value_or(0);
}

bool RunningTween::Update(const TweenNow& now) {
    // The short path for a running tween. Below it, one call can initialize, start and move a
    // tween that has no delay.
    if (state == TweenState::Tweening) return Move(now[int(clock)]);
    if (HasEnded() || !HasTarget()) return false;
    if (state == TweenState::Uninitialized) Initialize();
    if (state == TweenState::Waiting && now[int(clock)] > startTime - Time::tolerance) Start();
    // A tween still waiting for its delay returns true, so that it goes on being updated.
    return state == TweenState::Tweening ? Move(now[int(clock)]) : !HasEnded();
}

void RunningTween::Initialize() {
    // Set first, so that an end state set by a failure or a listener further down isn't
    // overwritten.
    state = TweenState::Waiting;
    if (!isValid && !Validate(false)) return;
    OverwriteOthers(true);
    Notify(TweenEvent::Initialize);
    // Read after the listeners have run, so a timing or delay that they change still counts.
    clock = OwnClock();
    startTime = StartTime();
}

void RunningTween::Start() {
    state = TweenState::Tweening;
    // Must come before Prepare: a tween that is finished or cancelled here writes its last value
    // to the property, and this one then reads its start from it.
    OverwriteOthers(false);
    if (HasEnded() || !Prepare()) return;
    // Validate has required a duration above 0, on which the dereference and the division rely.
    const float duration = *Find(&TweenOptions::duration);
    // Counted from the planned start rather than from now, so a late frame doesn't lengthen the
    // tween.
    endTime = startTime + duration;
    perSecond = 1 / double(duration);
    curve = Find(&TweenOptions::easing).value_or(Easing::Linear);
    // Asked once to spare Move the search, so listeners for updates have to be added before this
    // point.
    hasUpdateListeners = IsHeard(TweenEvent::Update);
    Notify(TweenEvent::Start);
}

bool RunningTween::Move(double now) {
    const double left = endTime - now;
    const bool isThere = left < Time::tolerance;
    // With an end at 10 and a duration of 2, time 9 gives 1 - 1 * 0.5 = 0.5. An endless tween
    // multiplies infinity by 0 and gets NaN; std::max then returns its first argument, so the
    // order of the two matters. The limit also covers a tween started slightly early within the
    // tolerance.
    const float position = isThere ? 1 : std::max(0.f, float(1 - left * perSecond));  // 0 if endless
    if (!Apply(curve(position))) return false;
    if (hasUpdateListeners) Notify(TweenEvent::Update);
    // Does nothing if an update listener has already ended the tween.
    if (isThere) Complete(TweenCompletedBy::Complete);
    return state == TweenState::Tweening;
}

// With forceRender the property is also set to its start value at once. The check for a duration
// above 0 is written as a negation, so that NaN is refused as well.
bool RunningTween::Validate(bool forceRender) {
    if (HasEnded() || !target.IsAlive()) return false;
    const std::optional<float> duration = Find(&TweenOptions::duration);
    if (!duration)
        Fail(fmt::format("Duration not set for tween of {0} on {1}.", property, target.Name()));
    else if (!(*duration > 0))
        Fail(fmt::format("Zero durations set for tween of {0} on {1}.", property, target.Name()));
    else  // its plugins stay once they have read the property
        isValid = (isPrepared || LoadPlugins()) && (!forceRender || (Prepare() && Apply(0)));
    return isValid;
}

bool RunningTween::LoadPlugins() {
    try {
        // Mistakes come back as text and plugins may throw; both end the tween through Fail, and
        // the state then tells the caller.
        if (std::string mistake = FindAccess(); !mistake.empty()) Fail(std::move(mistake));
    } catch (...) {
        Fail("Tween stopped because of exception: " + CurrentException());
    }
    return !HasEnded();
}

/// Finds out how to read and write the property. Returns what went wrong.
std::string RunningTween::FindAccess() {
    const TweenAccessors& access = Animate::Engine().access;
    // Null if nothing is registered for this name, class and value type. That is an error unless
    // plugins fill the gap.
    accessor = access.Find(property, *target.Type(), ValueType());
    const auto registered = [&] { return TweenHooks(accessor, access.FindArithmetic(ValueType())); };
    const std::vector<PluginState> states = Plugins();
    // Without plugins there are no hooks, and values go straight through the accessor. Otherwise
    // the hooks begin with what is registered, and plugins are loaded on top.
    hooks = states.empty() ? nullptr : std::make_unique<TweenHooks>(registered());
    if (hooks)
        if (std::string mistake = LoadEnabledPlugins(states); !mistake.empty()) return mistake;

    const auto name = [&](std::string_view text) { return (hooks ? *hooks : registered()).Describe(text); };
    // An accessor covers reading, writing and arithmetic by itself, while hooks may have got these
    // from different sources and are checked for gaps.
    if (!(hooks ? hooks->AreComplete() : accessor != nullptr))
        return fmt::format(
            "Missing plugins for tween of {0} ({1}) on {2} ({3}): {4} (it has: {5})", property,
            TweenAccessors::NameOf(ValueType()), target.Name(), TweenAccessors::NameOf(*target.Type()),
            name("Getter = {}, Setter = {}, Arithmetic = {}"), access.PropertiesOf(*target.Type()));
    if (Logs(TweenLogLevel::Debug))
        Log(TweenLogLevel::Debug,
            fmt::format("Tweening {} on {} with {}.", property, target.Name(), name("{}, {} and {}")));
    return hooks ? hooks->Initialize(*this) : "";
}

/// Returns what went wrong.
std::string RunningTween::LoadEnabledPlugins(const std::vector<PluginState>& states) {
    for (const PluginState& state : states) {
        if (!state.isEnabled) continue;
        const PluginResult result = state.loader(*this, state.isRequired);
        // A required plugin that doesn't load ends the tween; an optional one is logged and passed
        // over.
        if (!result.plugin && state.isRequired) return "Error from plugin " + result.error;
        if (!result.plugin) {
            Log(TweenLogLevel::Debug, result.error);
            continue;
        }
        if (std::string error = hooks->Load(result.plugin, !state.isRequired); !error.empty()) return error;
    }
    return {};
}

void RunningTween::Complete(TweenCompletedBy by, bool isOverwritten) {
    if (HasEnded() || !HasTarget()) return;
    // Finish and Cancel write the end or the start value, even for a tween that hasn't started, so
    // it may first have to be validated and prepared. Other reasons leave the property as it is.
    if (by == TweenCompletedBy::Finish || by == TweenCompletedBy::Cancel) {
        if (!isValid && !Validate(false)) return;
        if (!Prepare() || !Apply(by == TweenCompletedBy::Finish ? 1 : 0)) return;
    }
    // Set before the listeners are told, so a listener that calls Complete again has no effect.
    state = TweenState::Complete;
    completedBy = by;
    // The Overwrite flag goes into the event alone; completedBy keeps the plain reason.
    Notify(TweenEvent::Complete, isOverwritten ? by | TweenCompletedBy::Overwrite : by);
    ForgetListeners();
}

RunningTween::Span RunningTween::SpanBy(Clock clock) const {
    float delay = Find(&TweenOptions::delay).value_or(0);
    float length = Find(&TweenOptions::duration).value_or(0);
    const bool isScaled = !HasAny(Find(&TweenOptions::timing).value_or(TweenTiming::Default), pauseless);
    // Converts scaled seconds to unscaled ones: at a scale of 0.5, a length of 2 lasts 4. At scale
    // 0 both become 0 instead of being divided by zero.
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
    // One tween that ignores the time scale is enough to compare both in unscaled time.
    const Clock common = isPauseless(*this) || isPauseless(newer) ? Clock::Unscaled : Clock::Scaled;
    const Span mine = SpanBy(common);
    const Span its = newer.SpanBy(common);
    return mine.length > 0 && (its.Contains(mine.start) || its.Contains(mine.start + mine.length));
}

void RunningTween::OverwriteOthers(bool isInitializing) {
    const TweenOverwrite how = Find(&TweenOptions::overwrite).value_or(TweenOverwrite::None);
    // Called both at initialization and at the start; the OnInitialize flag decides which of the
    // two calls acts.
    if (how == TweenOverwrite::None || HasAny(how, TweenOverwrite::OnInitialize) != isInitializing) return;
    // The search can return this tween too, which must not end itself.
    for (const IntrusivePtr<RunningTween>& other : Animate::Engine().Find(target, property))
        if (other != this) other->GiveWayTo(*this, how);
}

void RunningTween::GiveWayTo(const RunningTween& newer, TweenOverwrite how) {
    if (HasAny(how, TweenOverwrite::Overlapping) && !Overlaps(newer)) return;
    // Hides the field of the same name within this method.
    const auto end = [&](TweenCompletedBy by, std::string_view name) {
        if (Logs(TweenLogLevel::Debug))
            Log(TweenLogLevel::Debug,
                fmt::format("Overwrite {} on {} with {}.", property, target.Name(), name));
        Complete(by, true);
    };
    // If several flags are set, Cancel goes before Finish, and Stop is the fallback.
    if (HasAny(how, TweenOverwrite::Cancel))
        end(TweenCompletedBy::Cancel, "Cancel");
    else if (HasAny(how, TweenOverwrite::Finish))
        end(TweenCompletedBy::Finish, "Finish");
    else
        end(TweenCompletedBy::Stop, "Stop");
}

/// Completes start and end. False if that fails.
bool RunningTween::Prepare() {
    // The values are read once, so later changes to the property don't shift the start or end.
    if (isPrepared) return true;
    if (!HasTarget()) return false;
    try {
        ReadMissing();
    } catch (...) {
        Fail("Tween stopped because of exception: " + CurrentException());
        return false;
    }
    return isPrepared = true;
}

void RunningTween::ReadMissing() {
    const auto read = [&] {
        return hooks ? hooks->getter->GetValue(target, property) : accessor->read(target.Pointer());
    };
    // By needs the current value as its start, just like To. FromTo reads nothing, as both values
    // are given.
    if (method == TweenMethod::To || method == TweenMethod::By) start = read();
    if (method == TweenMethod::From) end = read();
    if (!hooks) {
        // A start of 3 and a given difference of 2 make an end of 5.
        if (method == TweenMethod::By) end = accessor->arithmetic.sum(start, end);
    } else if (method == TweenMethod::By) {
        // Saved first, because the next line replaces the difference with the real end.
        hooks->difference = end;
        end = hooks->arithmetic->EndValue(start, end);
    } else {
        hooks->difference = hooks->arithmetic->DiffValue(start, end);
    }
}

/// False if that ended the tween.
bool RunningTween::Apply(float position) {
    // The position may lie outside 0 to 1 with curves that overshoot, so the arithmetic must be
    // able to go beyond start and end.
    if (!HasTarget()) return false;
    try {
        if (hooks)
            hooks->setter->SetValue(
                target, property,
                hooks->arithmetic->ValueAtPosition(start, end, hooks->difference, position));
        else
            accessor->move(target.Pointer(), start, end, position);
    } catch (...) {
        Fail("Tween stopped because of exception: " + CurrentException());
    }
    // Covers a failure above as well as a setter whose effects ended the tween.
    return !HasEnded();
}

void RunningTween::Notify(TweenEvent event, TweenCompletedBy by) {
    if (IsHeard(event)) TweenOptions::Notify({Tween(*this), event, by, error});
}

void RunningTween::Fail(std::string message) {
    // Logged before the text is moved away.
    Log(TweenLogLevel::Error, message);
    EndWith(std::move(message));
}

void RunningTween::EndWith(std::string message) {
    error = std::move(message);
    // The error and state are in place before listeners hear of it, so they can query both. The
    // listeners are dropped afterwards.
    state = TweenState::Error;
    Notify(TweenEvent::Error);
    ForgetListeners();
}

/// Not a mistake, so it is only logged at debug level.
void RunningTween::EndWithItsTarget() {
    // Names the class of the target, since the target itself is gone.
    std::string message = fmt::format("Tween of {} on {} stopped because its target was destroyed.", property,
                                      TweenAccessors::NameOf(*target.Type()));
    Log(TweenLogLevel::Debug, message);
    EndWith(std::move(message));
}

}  // namespace quib
