#pragma once

#include <cstdint>
#include <vector>

#include "story/script/ScriptValue.h"

namespace quib {

class VariableStorage;

/// Something a script wants to know, such as $coins > 3 and not $met_dog. Its steps stand in the order in
/// which they are taken: 2 + 3 is "2, 3, add".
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
        ScriptValue value;  // of a constant; a variable has its name there
    };

    /// No more values than this are at hand at a time.
    static constexpr int mostValues = 16;
    /// No text of a script gets longer, whatever it adds to what.
    static constexpr size_t longestText = 10'000;

    /// A variable that was never set is false, 0 or an empty text, as needed. If anything is wrong, says
    /// what; the answer is then none.
    ScriptValue Evaluate(const VariableStorage& variables, std::string& mistake) const;

    std::vector<Step> steps;
    int line = 0, column = 0;  // in the file
};

}  // namespace quib
