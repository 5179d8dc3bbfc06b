#include "tween/TweenGroup.h"

#include "engine/log/Log.h"
#include "tween/TweenEngine.h"

namespace quib {

TweenGroup::TweenGroup(TweenEngine& engine, const TweenTarget& target)
    : TweenOptionsFluid(new TweenOptions(&engine.Defaults())), target(target) {}

TweenGroup& TweenGroup::To(std::string_view property, const TweenValue& toValue) {
    if (Check(target.IsAlive(), "Trying to tween {0} on a null object.", property))
        World::Current().Part<TweenEngine>().Add(*options, TweenMethod::To, target, property, {}, toValue);
    return *this;
}

}  // namespace quib
