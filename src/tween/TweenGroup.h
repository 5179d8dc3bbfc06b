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

/// Is given a tween that has joined a group, to say what goes for this one alone.
using TweenConfigurator = std::function<void(Tween tween)>;

/// Properties of one target that move together, with the same options:
///
///     Animate::On(rect).To("anchoredPosition", place).To("sizeDelta", size).Over(0.25f);
///
/// What the group is told goes for all of them, its listeners too. One can differ:
///
///     Animate::On(rect)
///         .To("anchoredPosition", place, [this](Tween tween) { tween.OnComplete(this, &Card::Landed); })
///         .To("sizeDelta", size)
///         .Over(0.25f);
class TweenGroup : public TweenOptionsFluid<TweenGroup> {
public:
    TweenGroup(TweenOptions& parent, const TweenTarget& target);

    TweenGroup& To(std::string_view property, const TweenValue& toValue,
                   const TweenConfigurator& configure = {});
    TweenGroup& From(std::string_view property, const TweenValue& fromValue,
                     const TweenConfigurator& configure = {});
    template <class Value>
    TweenGroup& FromTo(std::string_view property, const Value& fromValue,
                       const std::type_identity_t<Value>& toValue, const TweenConfigurator& configure = {}) {
        return Add(TweenMethod::FromTo, property, fromValue, toValue, configure);
    }
    TweenGroup& By(std::string_view property, const TweenValue& byValue,
                   const TweenConfigurator& configure = {});

private:
    TweenGroup& Add(TweenMethod method, std::string_view property, const TweenValue& start,
                    const TweenValue& end, const TweenConfigurator& configure);

    TweenTarget target;
};

}  // namespace quib
