/*
 * Lets code that doesn't know a value's type read, write and calculate with it through plain
 * function pointers. AccessorOf fills these in for one class, getter and setter, and ArithmeticOf
 * for one value type. Their lambdas capture nothing: the object comes in as void*, and the values
 * as TweenValue, which As() unpacks. Callers must therefore match the stored type_info before they
 * pass a target or values.
 */
#pragma once

#include <string>
#include <string_view>

#include "tween/TweenMath.h"
#include "tween/TweenValue.h"

namespace quib {

/// How tweens calculate with one type of value.
struct TweenArithmetic {
    const std::type_info* value = nullptr;
    TweenValue (*sum)(const TweenValue& start, const TweenValue& difference) = nullptr;
    TweenValue (*difference)(const TweenValue& start, const TweenValue& end) = nullptr;
    TweenValue (*between)(const TweenValue& start, const TweenValue& end, float position) = nullptr;
};

template <class Value>
TweenArithmetic ArithmeticOf() {
    using Math = TweenMath<Value>;
    // The order must follow the fields. `sum` and `difference` have the same signature, so
    // swapping them would still compile.
    return {
        &typeid(Value),
        [](const TweenValue& start, const TweenValue& difference) {
            return TweenValue(Math::Sum(start.As<Value>(), difference.As<Value>()));
        },
        [](const TweenValue& start, const TweenValue& end) {
            return TweenValue(Math::Difference(start.As<Value>(), end.As<Value>()));
        },
        [](const TweenValue& start, const TweenValue& end, float position) {
            return TweenValue(Math::Between(start.As<Value>(), end.As<Value>(), position));
        },
    };
}

/// How tweens read and write one property of one class.
struct TweenAccessor {
    std::string property;
    // IsFor dereferences both types, so they must be set before an accessor is looked up.
    const std::type_info* target = nullptr;
    const std::type_info* value = nullptr;

    TweenValue (*read)(void* target) = nullptr;
    /// Sets the property to a value between these two, or beyond them.
    void (*move)(void* target, const TweenValue& start, const TweenValue& end, float position) = nullptr;
    TweenArithmetic arithmetic = {};

    bool IsFor(std::string_view name, const std::type_info& targetType,
               const std::type_info& valueType) const {
        // Compares the type_info objects and not their addresses, as one type may have more than
        // one such object.
        return property == name && *target == targetType && *value == valueType;
    }
};

// Left undefined, so that anything but a pointer to member fails to compile. For an inherited
// member, the result is the base class that declares it.
template <class Member>
struct ClassOfMember;
template <class Member, class Class>
struct ClassOfMember<Member Class::*> {
    using Type = Class;
};

/// `get` and `set` are members of the class, or functions that take it. A field serves as both.
template <class Target, auto get, auto set>
TweenAccessor AccessorOf(std::string_view property) {
    using Value = std::decay_t<std::invoke_result_t<decltype(get), Target&>>;
    TweenAccessor accessor{std::string(property), &typeid(Target), &typeid(Value)};
    accessor.read = [](void* object) {
        // A cast from void* adjusts nothing, so the pointer must have been made from a Target*,
        // not from a pointer to another base of the object.
        Target& target = *static_cast<Target*>(object);
        if constexpr (std::is_member_function_pointer_v<decltype(get)>)
            return TweenValue(Value((target.*get)()));
        else if constexpr (std::is_member_object_pointer_v<decltype(get)>)
            return TweenValue(target.*get);
        else
            return TweenValue(Value(get(target)));
    };
    accessor.move = [](void* object, const TweenValue& start, const TweenValue& end, float position) {
        Target& target = *static_cast<Target*>(object);
        const Value to = end.As<Value>();
        // Ends at exactly the given value, without rounding errors.
        const Value value = position == 1 ? to : TweenMath<Value>::Between(start.As<Value>(), to, position);
        // The setter's form is chosen separately from the getter's, so a property can be read from
        // a field and written through a method.
        if constexpr (std::is_member_function_pointer_v<decltype(set)>)
            (target.*set)(value);
        else if constexpr (std::is_member_object_pointer_v<decltype(set)>)
            target.*set = value;
        else
            set(target, value);
    };
    accessor.arithmetic = ArithmeticOf<Value>();
    return accessor;
}

}  // namespace quib
