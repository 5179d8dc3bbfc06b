#pragma once

#include <cstdint>
#include <vector>

#include "story/script/ScriptValue.h"

namespace quib {

class VariableStorage;

/// A compiled expression of a script, such as $coins > 3 and not $met_dog. The steps are in postfix order: 2
/// + 3 is "2, 3, add".
struct Expression {
    enum class Operation : uint8_t {
        Constant,
        Variable,
        Not,
        Negate,
        Or,
        And,
        Equal,
        Unequal,
        Less,
        LessOrEqual,
        Greater,
        GreaterOrEqual,
        Add,
        Subtract,
        Multiply,
        Divide,
        Remainder,
    };
    struct Step {
        Operation operation;
        ScriptValue value;  // the constant, or the name of a variable
    };

    /// Size of the evaluation stack.
    static constexpr int maxStackSize = 16;
    /// Maximum length of any text a script builds.
    static constexpr size_t maxTextLength = 10'000;

    /// A variable that was never set counts as false, 0 or an empty text. On an error, sets `mistake` and
    /// returns an empty value.
    ScriptValue Evaluate(const VariableStorage& variables, std::string& mistake) const;

    std::vector<Step> steps;
    int line = 0, column = 0;  // in the file
};

}  // namespace quib
