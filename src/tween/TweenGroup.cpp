/*
 * Adds tweens to a group and applies the group's calls to those that haven't ended. The group
 * keeps no list of its tweens: each gets the group's options as its parent, and Find asks the
 * engine for the tweens in these options. To, From and By all end in the longer Add, which creates
 * the tween and then sets what is special to it. Has, Stop, Finish, Cancel and Validate work on
 * what Find returns at that moment.
 */
#include "tween/TweenGroup.h"

#include <fmt/format.h>

#include "tween/Animate.h"
#include "tween/TweenEngine.h"

namespace quib {

TweenGroup::TweenGroup(TweenOptions& parent, const TweenTarget& target)
    : TweenOptionsFluid(&TweenOptions::Below(parent)), target(target) {}

TweenGroup& TweenGroup::To(std::string_view property, const TweenValue& toValue,
                           const TweenConfigurator& configure) {
    // The empty value is the start, which this method doesn't give.
    return Add(TweenMethod::To, property, {}, toValue, configure);
}

TweenGroup& TweenGroup::From(std::string_view property, const TweenValue& fromValue,
                             const TweenConfigurator& configure) {
    return Add(TweenMethod::From, property, fromValue, {}, configure);
}

TweenGroup& TweenGroup::By(std::string_view property, const TweenValue& byValue,
                           const TweenConfigurator& configure) {
    // The difference travels in the place of the end value; the method tells them apart.
    return Add(TweenMethod::By, property, {}, byValue, configure);
}

TweenGroup& TweenGroup::To(const TweenTarget& other, float duration, std::string_view property,
                           const TweenValue& toValue, const TweenConfigurator& configure) {
    return Add(TweenMethod::To, other, duration, property, {}, toValue, configure);
}

TweenGroup& TweenGroup::From(const TweenTarget& other, float duration, std::string_view property,
                             const TweenValue& fromValue, const TweenConfigurator& configure) {
    return Add(TweenMethod::From, other, duration, property, fromValue, {}, configure);
}

TweenGroup& TweenGroup::By(const TweenTarget& other, float duration, std::string_view property,
                           const TweenValue& byValue, const TweenConfigurator& configure) {
    return Add(TweenMethod::By, other, duration, property, {}, byValue, configure);
}

TweenGroup& TweenGroup::Add(TweenMethod method, std::string_view property, const TweenValue& start,
                            const TweenValue& end, const TweenConfigurator& configure) {
    // Without a duration here, the tween's own stays unset and the group's can apply, even if
    // Over() is called later in the chain.
    return Add(method, target, std::nullopt, property, start, end, configure);
}

TweenGroup& TweenGroup::Add(TweenMethod method, const TweenTarget& other, std::optional<float> duration,
                            std::string_view property, const TweenValue& start, const TweenValue& end,
                            const TweenConfigurator& configure) {
    // The property is logged and skipped, `configure` isn't called, and the chain goes on with the
    // next one.
    if (!other.IsAlive()) {
        options->Log(TweenLogLevel::Error, fmt::format("Trying to tween {} on a null object.", property));
        return *this;
    }
    // The engine only files the tween for its next pass, so the options set below are in place
    // before its first update.
    Tween tween(Animate::Engine().Add(*options, method, other, property, start, end));
    // Comes before `configure`, which can thus replace it: with a duration of 1 and a function
    // that calls Over(2), the tween takes 2 seconds.
    if (duration) tween.Over(*duration);
    // Calling an empty std::function would throw.
    if (configure) configure(tween);
    return *this;
}

std::vector<Tween> TweenGroup::Find(const TweenTarget& whose, std::string_view property) const {
    // A target given as `{}` has the type void and matches all targets.
    const bool isAnybodys = *whose.Type() == typeid(void);
    std::vector<Tween> found;
    for (const IntrusivePtr<RunningTween>& tween : Animate::Engine().FindIn(*options))
        if ((isAnybodys || tween->Target().Id() == whose.Id()) &&
            (property.empty() || tween->Property() == property))
            found.emplace_back(*tween);
    return found;
}

bool TweenGroup::Has(const TweenTarget& whose, std::string_view property) const {
    return !Find(whose, property).empty();
}

void TweenGroup::Stop(const TweenTarget& whose, std::string_view property) {
    // Find returns a list of its own, whose handles keep the tweens alive, so the loop doesn't
    // depend on the engine's lists while tweens end.
    for (Tween& tween : Find(whose, property))
        tween.Stop();
}

void TweenGroup::Finish(const TweenTarget& whose, std::string_view property) {
    for (Tween& tween : Find(whose, property))
        tween.Finish();
}

void TweenGroup::Cancel(const TweenTarget& whose, std::string_view property) {
    for (Tween& tween : Find(whose, property))
        tween.Cancel();
}

bool TweenGroup::Validate(bool forceRender) {
    bool areValid = true;
    // `&=` doesn't short-circuit, so the remaining tweens are still validated after one fails. A
    // group without tweens is valid.
    for (Tween& tween : Find({}, {}))
        areValid &= tween.Validate(forceRender);
    return areValid;
}

Routine TweenGroup::WaitForEndOfGroup() const {
    // The coroutine's copy shares the group's options and keeps them alive. Has() searches anew at
    // each check, so tweens that join during the wait prolong it.
    return [](TweenGroup group) -> Routine { co_await While([&] { return group.Has(); }); }(*this);
}

}  // namespace quib
