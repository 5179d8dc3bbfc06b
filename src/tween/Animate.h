#pragma once

#include <functional>
#include <memory>

#include "tween/Tween.h"
#include "tween/TweenAccessor.h"
#include "tween/TweenGroup.h"
#include "tween/TweenTarget.h"

namespace quib {
class ITweenEngine;
}

/// Changes properties from one value to another, over time and with easing:
///
///     Animate::To(panel, 0.3f, "alpha", 1.0f).Ease(EasingType::Quadratic, EasingDirection::Out);
///
/// The target is an object, a component or an asset. The transform's properties are tweened on the object
/// itself: Animate::To(Owner(), 1, "localPosition", door). EngineProperties.cpp lists all.
///
/// A tween goes on while its target is inactive, and ends silently when the target is destroyed.
namespace quib::Animate {

/// Of this library, not of the game.
inline constexpr const char* Version = "3.0.4";
inline constexpr int VersionNumber = 3014;

Tween To(const TweenTarget& target, float duration, std::string_view property, const TweenValue& toValue);
Tween From(const TweenTarget& target, float duration, std::string_view property, const TweenValue& fromValue);
Tween By(const TweenTarget& target, float duration, std::string_view property, const TweenValue& byValue);
template <class Value>
Tween FromTo(const TweenTarget& target, float duration, std::string_view property, const Value& fromValue,
             const std::type_identity_t<Value>& toValue);

/// Several properties of one target that move together.
TweenGroup On(const TweenTarget& target);
TweenGroup On(const TweenTarget& target, const TweenTemplate& like);
/// The same for several targets: each is named with its property.
TweenGroup Group();
TweenGroup Group(const TweenTemplate& like);
TweenTemplate Template();

// These affect all tweens of a property, or of all properties of the target.

bool Has(const TweenTarget& target, std::string_view property = {});
void Stop(const TweenTarget& target, std::string_view property = {});    // they stay where they are
void Finish(const TweenTarget& target, std::string_view property = {});  // they go to their ends
void Cancel(const TweenTarget& target, std::string_view property = {});  // they go back

/// Lets tweens use a property of a class. `get` and `set` are members of it or functions that take it; a
/// field is named twice. Components call this in OnCreated; repeated calls do no harm:
///
///     Animate::EnableAccess<&Meter::Fill, &Meter::SetFill>("fill");
template <auto get, auto set>
void EnableAccess(std::string_view property);
/// For members inherited from a base class: a tween only looks at the class that it is given.
template <class Target, auto get, auto set>
void EnableAccess(std::string_view property);

/// Lets plugins tween values of another type, which has a TweenMath.
template <class Value>
void EnableArithmetic();

/// The engine behind all tweens. It is created on first use.
ITweenEngine& Engine();
/// Lets another engine move the tweens. Only before the first use.
void SetEngineFactory(std::function<std::unique_ptr<ITweenEngine>()> factory);

// The templates above build on these.

Tween Start(TweenMethod method, const TweenTarget& target, float duration, std::string_view property,
            const TweenValue& start, const TweenValue& end);
void EnableAccess(TweenAccessor accessor);
void EnableArithmetic(const TweenArithmetic& arithmetic);

template <class Value>
Tween FromTo(const TweenTarget& target, float duration, std::string_view property, const Value& fromValue,
             const std::type_identity_t<Value>& toValue) {
    return Start(TweenMethod::FromTo, target, duration, property, fromValue, toValue);
}

template <class Value>
void EnableArithmetic() {
    EnableArithmetic(ArithmeticOf<Value>());
}

template <auto get, auto set>
void EnableAccess(std::string_view property) {
    EnableAccess(AccessorOf<typename ClassOfMember<decltype(get)>::Type, get, set>(property));
}
template <class Target, auto get, auto set>
void EnableAccess(std::string_view property) {
    EnableAccess(AccessorOf<Target, get, set>(property));
}

}  // namespace quib::Animate
