#include "tween/TweenGroup.h"

#include "engine/log/Log.h"
#include "tween/TweenEngine.h"

namespace quib {

TweenGroup::TweenGroup(TweenOptions& parent, const TweenTarget& target)
    : TweenOptionsFluid(new TweenOptions(&parent)), target(target) {}

TweenGroup& TweenGroup::To(std::string_view property, const TweenValue& toValue,
                           const TweenConfigurator& configure) {
    return Add(TweenMethod::To, property, {}, toValue, configure);
}

TweenGroup& TweenGroup::From(std::string_view property, const TweenValue& fromValue,
                             const TweenConfigurator& configure) {
    return Add(TweenMethod::From, property, fromValue, {}, configure);
}

TweenGroup& TweenGroup::By(std::string_view property, const TweenValue& byValue,
                           const TweenConfigurator& configure) {
    return Add(TweenMethod::By, property, {}, byValue, configure);
}

TweenGroup& TweenGroup::Add(TweenMethod method, std::string_view property, const TweenValue& start,
                            const TweenValue& end, const TweenConfigurator& configure) {
    if (!Check(target.IsAlive(), "Trying to tween {0} on a null object.", property)) return *this;
    Tween tween(World::Current().Part<TweenEngine>().Add(*options, method, target, property, start, end));
    if (configure) configure(tween);
    return *this;
}

}  // namespace quib
