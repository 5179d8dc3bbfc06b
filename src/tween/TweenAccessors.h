#pragma once

#include <deque>

#include "tween/TweenAccessor.h"

namespace quib {

/// The properties that can be tweened, by name, class and type.
class TweenAccessors {
public:
    /// Replaces an earlier one for the same property.
    void Enable(TweenAccessor accessor);
    const TweenAccessor* Find(std::string_view property, const std::type_info& target,
                              const std::type_info& value) const;

    /// For error messages: "alpha (float), color (Color)".
    std::string PropertiesOf(const std::type_info& target) const;

    static std::string NameOf(const std::type_info& type);

private:
    std::deque<TweenAccessor> accessors;  // running tweens point into it
};

}  // namespace quib
