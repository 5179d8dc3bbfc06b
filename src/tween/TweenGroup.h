#pragma once

#include <functional>

#include "tween/Tween.h"
#include "tween/TweenTarget.h"
#include "tween/TweenValue.h"

namespace quib {

/// Settings that several groups share:
///
///     const TweenTemplate quick = Animate::Template().Over(0.1f).Ease(Easing::QuadraticOut);
///     Animate::On(rect, quick).To("sizeDelta", size);
class TweenTemplate : public TweenOptionsFluid<TweenTemplate> {
public:
    explicit TweenTemplate(TweenOptions& parent) : TweenOptionsFluid(new TweenOptions(parent)) {}

    TweenOptions& Options() const { return *options; }
};

/// Receives a tween that has joined a group, to set options for this one alone.
using TweenConfigurator = std::function<void(Tween tween)>;

/// Properties of one target that move together, with the same options:
///
///     Animate::On(rect).To("anchoredPosition", place).To("sizeDelta", size).Over(0.25f);
///
/// The group's options apply to all its tweens, and so do its listeners. One tween can differ:
///
///     Animate::On(rect)
///         .To("anchoredPosition", place, [this](Tween tween) { tween.OnComplete(this, &Card::Landed); })
///         .To("sizeDelta", size)
///         .Over(0.25f);
///
/// A group can include other targets, each with its own duration:
///
///     TweenGroup all = Animate::Group().To(*door, 0.5f, "position", open).To(*lamp, 1, "color", bright);
///     co_await all.WaitForEndOfGroup();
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

    // With a duration of their own.

    TweenGroup& To(float duration, std::string_view property, const TweenValue& toValue,
                   const TweenConfigurator& configure = {}) {
        return To(target, duration, property, toValue, configure);
    }
    TweenGroup& From(float duration, std::string_view property, const TweenValue& fromValue,
                     const TweenConfigurator& configure = {}) {
        return From(target, duration, property, fromValue, configure);
    }
    template <class Value>
    TweenGroup& FromTo(float duration, std::string_view property, const Value& fromValue,
                       const std::type_identity_t<Value>& toValue, const TweenConfigurator& configure = {}) {
        return FromTo(target, duration, property, fromValue, toValue, configure);
    }
    TweenGroup& By(float duration, std::string_view property, const TweenValue& byValue,
                   const TweenConfigurator& configure = {}) {
        return By(target, duration, property, byValue, configure);
    }

    // With a target of their own.

    TweenGroup& To(const TweenTarget& other, float duration, std::string_view property,
                   const TweenValue& toValue, const TweenConfigurator& configure = {});
    TweenGroup& From(const TweenTarget& other, float duration, std::string_view property,
                     const TweenValue& fromValue, const TweenConfigurator& configure = {});
    template <class Value>
    TweenGroup& FromTo(const TweenTarget& other, float duration, std::string_view property,
                       const Value& fromValue, const std::type_identity_t<Value>& toValue,
                       const TweenConfigurator& configure = {}) {
        return Add(TweenMethod::FromTo, other, duration, property, fromValue, toValue, configure);
    }
    TweenGroup& By(const TweenTarget& other, float duration, std::string_view property,
                   const TweenValue& byValue, const TweenConfigurator& configure = {});

    // These affect the group's tweens that haven't ended. `{}` means all targets, and no property all
    // properties.

    bool Has(const TweenTarget& whose = {}, std::string_view property = {}) const;
    void Stop(const TweenTarget& whose = {}, std::string_view property = {});    // they stay where they are
    void Finish(const TweenTarget& whose = {}, std::string_view property = {});  // they go to their ends
    void Cancel(const TweenTarget& whose = {}, std::string_view property = {});  // they go back
    /// Checks now whether all of them can work; see Tween.
    bool Validate(bool forceRender = false);
    /// Waits until all have ended, however they did.
    Routine WaitForEndOfGroup() const;

private:
    TweenGroup& Add(TweenMethod method, std::string_view property, const TweenValue& start,
                    const TweenValue& end, const TweenConfigurator& configure);
    TweenGroup& Add(TweenMethod method, const TweenTarget& other, std::optional<float> duration,
                    std::string_view property, const TweenValue& start, const TweenValue& end,
                    const TweenConfigurator& configure);
    std::vector<Tween> Find(const TweenTarget& whose, std::string_view property) const;

    TweenTarget target;
};

}  // namespace quib
