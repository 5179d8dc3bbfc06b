#include "tween/TweenGroup.h"

#include "engine/log/Log.h"
#include "tween/TweenEngine.h"

namespace quib {

TweenGroup::TweenGroup(TweenOptions& parent, const TweenTarget& target)
    : TweenOptionsFluid(new TweenOptions(&parent)), target(target) {}

TweenGroup& TweenGroup::To(std::string_view property, const TweenValue& toValue) {
    return Add(TweenMethod::To, property, {}, toValue);
}

TweenGroup& TweenGroup::From(std::string_view property, const TweenValue& fromValue) {
    return Add(TweenMethod::From, property, fromValue, {});
}

TweenGroup& TweenGroup::By(std::string_view property, const TweenValue& byValue) {
    return Add(TweenMethod::By, property, {}, byValue);
}

TweenGroup& TweenGroup::Add(TweenMethod method, std::string_view property, const TweenValue& start,
                            const TweenValue& end) {
    if (Check(target.IsAlive(), "Trying to tween {0} on a null object.", property))
        World::Current().Part<TweenEngine>().Add(*options, method, target, property, start, end);
    return *this;
}

}  // namespace quib
