#pragma once

#include "tween/Tween.h"
#include "tween/TweenTarget.h"
#include "tween/TweenValue.h"

namespace quib {

class TweenEngine;

/// Properties of one target that move together, with the same options:
///
///     Animate::On(rect).To("anchoredPosition", place).To("sizeDelta", size).Over(0.25f);
class TweenGroup : public TweenOptionsFluid<TweenGroup> {
public:
    TweenGroup(TweenEngine& engine, const TweenTarget& target);

    TweenGroup& To(std::string_view property, const TweenValue& toValue);

private:
    TweenTarget target;
};

}  // namespace quib
