#pragma once

#include "tween/Tween.h"
#include "tween/TweenTarget.h"
#include "tween/TweenValue.h"

namespace quib {

/// What several groups have in common:
///
///     TweenTemplate quick = Animate::Template().Over(0.1f).Ease(EasingType::Quadratic,
///     EasingDirection::Out); Animate::On(rect, quick).To("sizeDelta", size);
class TweenTemplate : public TweenOptionsFluid<TweenTemplate> {
public:
    explicit TweenTemplate(TweenOptions& parent) : TweenOptionsFluid(new TweenOptions(&parent)) {}

    TweenOptions& Options() const { return *options; }
};

/// Properties of one target that move together, with the same options:
///
///     Animate::On(rect).To("anchoredPosition", place).To("sizeDelta", size).Over(0.25f);
class TweenGroup : public TweenOptionsFluid<TweenGroup> {
public:
    TweenGroup(TweenOptions& parent, const TweenTarget& target);

    TweenGroup& To(std::string_view property, const TweenValue& toValue);
    TweenGroup& From(std::string_view property, const TweenValue& fromValue);
    TweenGroup& By(std::string_view property, const TweenValue& byValue);

private:
    TweenGroup& Add(TweenMethod method, std::string_view property, const TweenValue& start,
                    const TweenValue& end);

    TweenTarget target;
};

}  // namespace quib
