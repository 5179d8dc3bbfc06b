#pragma once

#include <any>
#include <functional>
#include <glm/vec2.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "core/Engine.h"
#include "engine/fields/ComponentClass.h"
#include "engine/fields/Enums.h"
#include "engine/objects/Component.h"

/// Accesses components by name, for tools and consoles. Finds whatever files can set and call: described
/// fields, and functions with a REGISTER_CALL. If the name or type doesn't match, the result is null or
/// false. Functions with typed arguments or results are registered here:
///
///     REGISTER_FUNCTION(Clock, HoursUntil)  // in the .cpp
///
///     std::optional<int> hours = DirtyFingers::CallMethod<int>(clock, "HoursUntil", noon);
#define REGISTER_FUNCTION(Class, Method)                             \
    [[maybe_unused]] static const bool is##Class##Method##Callable = \
        quib::DirtyFingers::AddFunction(#Method, quib::DirtyFingers::FunctionOf(&Class::Method));

namespace quib::DirtyFingers {

/// Visits fields, but not their contents.
class FieldFinder : public FieldVisitor {
public:
    using FieldVisitor::Visit;
    void Visit(ListField&) override {}
    void Visit(MapField&) override {}
    void Visit(RecordField&) override {}
    void Visit(OwnedField&) override {}
};

template <class T>
struct FinderOf : FieldFinder {
    using FieldFinder::Visit;
    void Visit(T& field) override { found = &field; }
    T* found = nullptr;
};

template <int size, class Number>
struct FinderOf<glm::vec<size, Number>> : FieldFinder {
    void VisitNumbers(Number* numbers, int count) override {
        if (count == size) found = reinterpret_cast<glm::vec<size, Number>*>(numbers);
    }
    template <class Other>
    void VisitNumbers(Other*, int) {}
    glm::vec<size, Number>* found = nullptr;
};

inline const ComponentClass* GetType(std::string_view name) {
    return FindClass(name);
}

/// The type must match exactly: bool, int, float, double, text, colour or vector.
template <class T>
T* FindMember(Component& component, std::string_view name) {
    FinderOf<T> finder;
    for (const Field& field : component.Class().fields)
        if (field.name == name) field.visit(&component, finder);
    return finder.found;
}

/// Also returns false if the call throws.
bool CallMethod(Component& component, std::string_view name, const std::string& with = {});
/// Calls the function on all components of the object that have it. With `requireReceiver`, an error is
/// logged if none has.
void SendMessage(Object& object, std::string_view name, const std::string& with = {},
                 bool requireReceiver = false);
/// Throws std::bad_cast if the component or the arguments have other types.
using Function = std::function<std::any(Component& component, const std::vector<std::any>& arguments)>;
bool AddFunction(std::string name, Function function);
/// Empty if no function of this name fits, or if it throws.
std::any CallFunction(Component& component, std::string_view name, const std::vector<std::any>& arguments);

template <class Class, class... Arguments, class Method>
Function FunctionFrom(Method method) {
    return [method](Component& component, const std::vector<std::any>& given) {
        if (given.size() != sizeof...(Arguments)) throw std::bad_any_cast();
        return [&]<size_t... i>(std::index_sequence<i...>) {
            auto call = [&] {
                return (dynamic_cast<Class&>(component).*
                        method)(std::any_cast<std::decay_t<Arguments>>(given[i])...);
            };
            if constexpr (!std::is_void_v<decltype(call())>) return std::any(call());
            call();
            return std::any(std::monostate());
        }(std::index_sequence_for<Arguments...>());
    };
}
template <class Class, class Result, class... Arguments>
Function FunctionOf(Result (Class::*method)(Arguments...)) {
    return FunctionFrom<Class, Arguments...>(method);
}
template <class Class, class Result, class... Arguments>
Function FunctionOf(Result (Class::*method)(Arguments...) const) {
    return FunctionFrom<Class, Arguments...>(method);
}

/// The types must match exactly. Null if there is no such function, or if it throws.
template <class Result, class... Arguments>
std::optional<Result> CallMethod(Component& component, std::string_view name, const Arguments&... arguments) {
    const std::any result = CallFunction(component, name, {std::any(arguments)...});
    const auto* fitting = std::any_cast<Result>(&result);
    return fitting ? std::optional<Result>(*fitting) : std::nullopt;
}

/// From a field, or from a function without arguments.
template <class T>
bool GetValue(Component& component, std::string_view name, T& value) {
    const T* member = FindMember<T>(component, name);
    const std::optional<T> found = member ? std::optional<T>(*member) : CallMethod<T>(component, name);
    value = found.value_or(T());
    return found.has_value();
}
/// Into a field, or with a function that takes only the value.
template <class T>
bool SetValue(Component& component, std::string_view name, const T& value) {
    T* member = FindMember<T>(component, name);
    if (!member) return CallFunction(component, name, {std::any(value)}).has_value();
    *member = value;
    return true;
}

/// Wraps the call for later. Does nothing if the component has been destroyed by then.
std::function<bool()> CreateDelegate(Component& component, std::string name, std::string with = {});

template <class Enum>
std::optional<Enum> GetEnum(std::string_view name) {
    for (const EnumValue& one : ValuesOf<Enum>())
        if (one.name == name) return Enum(one.value);
    return std::nullopt;
}

}  // namespace quib::DirtyFingers
