#pragma once

#include <string>
#include <type_traits>

namespace quib {

/// The value of a script variable.
struct ScriptValue {
    enum class Kind { None, Boolean, Number, Text };

    ScriptValue() = default;
    template <class Number>
        requires std::is_arithmetic_v<Number>
    ScriptValue(Number number)
        : kind(std::is_same_v<Number, bool> ? Kind::Boolean : Kind::Number), number(float(number)) {}
    ScriptValue(std::string text) : kind(Kind::Text), text(std::move(text)) {}
    ScriptValue(const char* text) : kind(Kind::Text), text(text) {}

    bool operator==(const ScriptValue&) const = default;

    Kind kind = Kind::None;
    float number = 0;  // 1 for true
    std::string text;
};

/// Formatted for the player: "true", "2.5".
std::string ToText(const ScriptValue& value);

}  // namespace quib
