/*
 * Free functions that pass tweens on to an engine kept in the current world. The engine is made on
 * first use by a factory, which can be replaced until then. To, From and By all go through Start,
 * groups take their options from the engine's defaults or a template, and the calls that look up
 * running tweens share one Find. Start and Find log a null target and do nothing else with it.
 */
#include "tween/Animate.h"

#include <fmt/format.h>

#include <ranges>

#include "tween/TweenEngine.h"

namespace quib::Animate {

namespace {

struct ChosenEngine : WorldPart {
    std::function<std::unique_ptr<ITweenEngine>()> factory = [] { return std::make_unique<TweenEngine>(); };
    std::unique_ptr<ITweenEngine> engine;
};

}  // namespace

ITweenEngine& Engine() {
    auto& chosen = World::Current().Part<ChosenEngine>();
    // The factory is called only while there is no engine, and must not return null, since its
    // result is used at once.
    if (!chosen.engine) chosen.engine = chosen.factory();
    return *chosen.engine;
}

void SetEngineFactory(std::function<std::unique_ptr<ITweenEngine>()> factory) {
    auto& chosen = World::Current().Part<ChosenEngine>();
    if (chosen.engine)
        chosen.engine->Defaults().Log(
            TweenLogLevel::Warning,
            "Setting EngineFactory when Engine has already been created has no effect.");
    // The factory is stored even after the warning, but Engine() won't call it as long as the
    // present engine exists.
    chosen.factory = std::move(factory);
}

Tween Start(TweenMethod method, const TweenTarget& target, float duration, std::string_view property,
            const TweenValue& start, const TweenValue& end) {
    // The engine comes first because its defaults do the logging, so even a call with a null
    // target creates it.
    ITweenEngine& engine = Engine();
    if (!target.IsAlive()) {
        engine.Defaults().Log(TweenLogLevel::Error,
                              fmt::format("Trying to tween {} on a null object.", property));
        return {};
    }
    return Tween(engine.Add(engine.Defaults(), method, target, property, start, end)).Over(duration);
}

// To gives only an end and From only a start, while By passes its offset as the end. The value
// that isn't given is left empty.
Tween To(const TweenTarget& target, float duration, std::string_view property, const TweenValue& toValue) {
    return Start(TweenMethod::To, target, duration, property, {}, toValue);
}

Tween From(const TweenTarget& target, float duration, std::string_view property,
           const TweenValue& fromValue) {
    return Start(TweenMethod::From, target, duration, property, fromValue, {});
}

Tween By(const TweenTarget& target, float duration, std::string_view property, const TweenValue& byValue) {
    return Start(TweenMethod::By, target, duration, property, {}, byValue);
}

TweenGroup On(const TweenTarget& target) {
    return TweenGroup(Engine().Defaults(), target);
}

TweenGroup On(const TweenTarget& target, const TweenTemplate& like) {
    return TweenGroup(like.Options(), target);
}

/// Only its tweens are recycled, not the group itself.
static TweenGroup GroupBelow(TweenOptions& parent) {
    // The group has no target of its own, since its tweens name theirs.
    TweenGroup group(parent, TweenTarget());
    const TweenRecycle inherited = parent.Find(&TweenOptions::recycle).value_or(TweenRecycle::Undefined);
    // Only the flag for groups is cleared; whatever else the parent recycles stays as it was. If
    // the parent has no setting, Undefined is the starting point.
    return group.Recycle(inherited & ~TweenRecycle::Groups);
}

TweenGroup Group() {
    return GroupBelow(Engine().Defaults());
}

TweenGroup Group(const TweenTemplate& like) {
    return GroupBelow(like.Options());
}

TweenTemplate Template() {
    return TweenTemplate(Engine().Defaults());
}

/// Null targets have no tweens. A warning names the call.
static std::vector<IntrusivePtr<RunningTween>> Find(const TweenTarget& target, std::string_view property,
                                                    std::string_view caller) {
    if (!target.IsAlive()) {
        Engine().Defaults().Log(TweenLogLevel::Warning,
                                fmt::format("Animate.{}() called with null target.", caller));
        return {};
    }
    return Engine().Find(target, property);
}

bool Has(const TweenTarget& target, std::string_view property) {
    return !Find(target, property, "Has").empty();
}

void Stop(const TweenTarget& target, std::string_view property) {
    // The list is a separate one with counted pointers, so a tween that leaves the engine on
    // completion neither disturbs the loop nor is freed during it.
    for (RunningTween* tween : Find(target, property, "Stop"))
        tween->Complete(TweenCompletedBy::Stop);
}

/// Oldest first, so that the property stays where the newest leads.
void Finish(const TweenTarget& target, std::string_view property) {
    const auto found = Find(target, property, "Finish");
    // The list has the newest first, hence the reversal. If an older tween takes alpha to 0.5 and
    // a newer one to 1, finishing them in this order leaves 1.
    for (RunningTween* tween : std::views::reverse(found))
        tween->Complete(TweenCompletedBy::Finish);
}

void Cancel(const TweenTarget& target, std::string_view property) {
    // Unlike Finish, this takes the newest first. With one tween from 0 to 0.5 and a newer one
    // from 0.5 to 1, alpha goes back to 0.5 and then to 0, where the oldest began.
    for (RunningTween* tween : Find(target, property, "Cancel"))
        tween->Complete(TweenCompletedBy::Cancel);
}

void EnableArithmetic(const TweenArithmetic& arithmetic) {
    // Arithmetic and accessors are kept in the engine, so enabling either creates it.
    // SetEngineFactory therefore has to be called before these as well, not just before the first
    // tween.
    Engine().access.Enable(arithmetic);
}

void EnableAccess(TweenAccessor accessor) {
    Engine().access.Enable(std::move(accessor));
}

}  // namespace quib::Animate
