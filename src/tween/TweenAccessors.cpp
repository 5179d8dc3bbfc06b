/*
 * Stores the accessors of properties and the arithmetic of value types, and finds them by linear
 * search. Enabling an accessor enables its arithmetic too, then replaces the entry with the same
 * name, class and value type or appends a new one. Entries are never removed, and appending to a
 * deque doesn't move the others, so pointers from the lookups stay valid.
 */
#include "tween/TweenAccessors.h"

#include <glm/gtc/quaternion.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include "engine/log/TypeName.h"

namespace quib {

TweenAccessors::TweenAccessors() {
    Enable(ArithmeticOf<int>());
    Enable(ArithmeticOf<float>());
    Enable(ArithmeticOf<double>());
    Enable(ArithmeticOf<glm::vec2>());
    Enable(ArithmeticOf<glm::vec3>());
    Enable(ArithmeticOf<glm::vec4>());
    Enable(ArithmeticOf<Color>());
    Enable(ArithmeticOf<glm::quat>());
}

void TweenAccessors::Enable(const TweenArithmetic& arithmetic) {
    // The first arithmetic for a type stays and later ones are ignored, whereas accessors are
    // replaced.
    if (!FindArithmetic(*arithmetic.value)) arithmetics.push_back(arithmetic);
}

const TweenArithmetic* TweenAccessors::FindArithmetic(const std::type_info& value) const {
    for (const TweenArithmetic& arithmetic : arithmetics)
        if (*arithmetic.value == value) return &arithmetic;
    return nullptr;
}

void TweenAccessors::Enable(TweenAccessor accessor) {
    // Has to come before the accessor is moved from below.
    Enable(accessor.arithmetic);
    for (TweenAccessor& known : accessors) {
        if (!known.IsFor(accessor.property, *accessor.target, *accessor.value)) continue;
        // Assigned in place: pointers that Find gave out earlier now lead to the new functions.
        known = std::move(accessor);
        return;
    }
    accessors.push_back(std::move(accessor));
}

const TweenAccessor* TweenAccessors::Find(std::string_view property, const std::type_info& target,
                                          const std::type_info& value) const {
    for (const TweenAccessor& accessor : accessors)
        if (accessor.IsFor(property, target, value)) return &accessor;
    return nullptr;
}

std::string TweenAccessors::PropertiesOf(const std::type_info& target) const {
    std::string all;
    for (const TweenAccessor& accessor : accessors) {
        // Only the exact class matches, so properties registered for a base class aren't listed.
        if (*accessor.target != target) continue;
        if (!all.empty()) all += ", ";
        all += accessor.property + " (" + NameOf(*accessor.value) + ")";
    }
    return all.empty() ? "none" : all;
}

std::string TweenAccessors::NameOf(const std::type_info& type) {
    if (type == typeid(glm::vec2)) return "vec2";
    if (type == typeid(glm::vec3)) return "vec3";
    if (type == typeid(glm::vec4)) return "vec4";
    if (type == typeid(glm::quat)) return "quat";
    return TypeName(type);
}

}  // namespace quib
