#pragma once

#include <deque>

#include "tween/TweenAccessor.h"

namespace quib {

/// The properties that can be tweened, by name, class and type.
class TweenAccessors {
public:
    TweenAccessors();

    /// Replaces an earlier one for the same property.
    void Enable(TweenAccessor accessor);
    const TweenAccessor* Find(std::string_view property, const std::type_info& target,
                              const std::type_info& value) const;

    /// Values of this type can be tweened by plugins. For registered properties, that is done already.
    void Enable(const TweenArithmetic& arithmetic);
    const TweenArithmetic* FindArithmetic(const std::type_info& value) const;

    /// For error messages: "alpha (float), color (Color)".
    std::string PropertiesOf(const std::type_info& target) const;

    static std::string NameOf(const std::type_info& type);

private:
    // Running tweens point into these.
    std::deque<TweenAccessor> accessors;
    std::deque<TweenArithmetic> arithmetics;
};

}  // namespace quib
