#pragma once

#include <boost/describe/class.hpp>
#include <charconv>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Object.h"

namespace engine {

/// Something that a file wants done when a button is pressed or the like:
///
///     "onClick": [{"target": "Menu/Book", "call": "TurnPage", "with": "2"}]
///
/// The first component of the target that knows the call makes it. "SetActive" works on every object.
struct AuthoredCall {
    Ref<Object> target;
    std::string call;
    std::string with;  // the argument, if it takes one

    BOOST_DESCRIBE_CLASS(AuthoredCall, (), (target, call, with), (), ())
};

/// Makes the calls one after the other. Those that fail are logged with the place that asked for them.
void MakeCalls(const std::vector<AuthoredCall>& calls, const Component& where);

/// Lets files call a function of a component. It takes nothing, or a bool, a number or a text. In the
/// component's .cpp:
///
///     REGISTER_CALL(Book, TurnPage)
#define REGISTER_CALL(Class, Method)                                   \
    [[maybe_unused]] static const bool is##Class##Method##Registered = \
        engine::AddCall(#Method, &engine::CallIfFitting<&Class::Method>);

/// False if the component is of another class.
using CallFunction = bool (*)(Component& component, const std::string& with);
bool AddCall(std::string_view name, CallFunction function);

template <class T>
T ArgumentFrom(const std::string& text) {
    if constexpr (std::is_same_v<T, bool>) {
        return text == "true";
    } else if constexpr (std::is_arithmetic_v<T>) {
        T value{};
        std::from_chars(text.data(), text.data() + text.size(), value);
        return value;
    } else {
        return text;
    }
}

template <class Class>
void CallWith(Class& target, void (Class::*method)(), const std::string&) {
    (target.*method)();
}

template <class Class, class Argument>
void CallWith(Class& target, void (Class::*method)(Argument), const std::string& with) {
    (target.*method)(ArgumentFrom<std::decay_t<Argument>>(with));
}

template <class Class, class Method>
Class* FindTarget(Component& component, Method Class::*) {
    return dynamic_cast<Class*>(&component);
}

template <auto method>
bool CallIfFitting(Component& component, const std::string& with) {
    auto* target = FindTarget(component, method);
    if (target) CallWith(*target, method, with);
    return target;
}

}  // namespace engine
