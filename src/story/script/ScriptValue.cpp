#include "story/script/ScriptValue.h"

#include <charconv>

namespace quib {

std::string ToText(const ScriptValue& value) {
    switch (value.kind) {
        case ScriptValue::Kind::None: return "";
        case ScriptValue::Kind::Boolean: return value.number ? "true" : "false";
        case ScriptValue::Kind::Text: return value.text;
        case ScriptValue::Kind::Number: break;
    }
    const float number = value.number + 0;  // turns -0 into 0: nobody has -0 coins
    char digits[64];
    // No exponent for ordinary numbers: a player has 1000000 coins, not 1e+06.
    const bool isPlain = number > -1e9f && number < 1e9f;
    auto end = isPlain ? std::to_chars(digits, std::end(digits), number, std::chars_format::fixed)
                       : std::to_chars(digits, std::end(digits), number);
    return std::string(digits, end.ptr);
}

}  // namespace quib
