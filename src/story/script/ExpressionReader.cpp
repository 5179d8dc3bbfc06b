#include "story/script/ExpressionReader.h"

#include "story/script/LineReader.h"

namespace quib {
namespace {

using Operation = Expression::Operation;

struct Operator {
    std::string_view sign;
    Operation operation;
    int strength;  // higher binds tighter
};

constexpr int strengthOfNot = 3;
// Longer operators come before their own prefixes.
constexpr Operator operators[] = {
    {"or", Operation::Or, 1},          {"||", Operation::Or, 1},
    {"and", Operation::And, 2},        {"&&", Operation::And, 2},
    {"==", Operation::Equal, 3},       {"!=", Operation::Unequal, 3},
    {"<=", Operation::LessOrEqual, 3}, {">=", Operation::GreaterOrEqual, 3},
    {"<", Operation::Less, 3},         {">", Operation::Greater, 3},
    {"+", Operation::Add, 4},          {"-", Operation::Subtract, 4},
    {"*", Operation::Multiply, 5},     {"/", Operation::Divide, 5},
    {"%", Operation::Remainder, 5},
};

class ExpressionReader {
public:
    ExpressionReader(LineReader& line, Expression& result) : line(line), result(result) {}

    void Read(int weakest) {
        constexpr int deepest = 50;
        if (++nesting > deepest) return line.Fail("fewer brackets");
        ReadValue();
        while (const Operator* next = TakeOperator(weakest)) {
            Read(next->strength + 1);
            Add(next->operation, {});
            --valuesAtHand;
        }
        --nesting;
    }

private:
    const Operator* TakeOperator(int weakest) {
        for (const Operator& one : operators)
            if (one.strength >= weakest && line.Take(one.sign)) return &one;
        return nullptr;
    }

    void ReadValue() {
        if (line.Take("not") || line.Take("!")) {
            Read(strengthOfNot);
            return Add(Operation::Not, {});
        }
        if (line.Take("-")) {
            Read(std::end(operators)[-1].strength + 1);
            return Add(Operation::Negate, {});
        }
        if (line.Take("(")) {
            Read(0);
            if (!line.Take(")")) line.Fail(")");
            return;
        }
        if (++valuesAtHand > Expression::maxStackSize) return line.Fail("a shorter expression");
        if (line.Take("true")) return Add(Operation::Constant, true);
        if (line.Take("false")) return Add(Operation::Constant, false);
        const char next = line.IsAtEnd() ? 0 : line.Rest()[0];
        if (next == '$') return Add(Operation::Variable, line.TakeVariable());
        if (next == '"') return Add(Operation::Constant, line.TakeQuoted());
        if (next >= '0' && next <= '9') return Add(Operation::Constant, line.TakeNumber());
        line.Fail("$name, a number, \"text\", true or false");
    }

    void Add(Operation operation, ScriptValue value) {
        result.steps.push_back({operation, std::move(value)});
    }

    LineReader& line;
    Expression& result;
    int nesting = 0;
    int valuesAtHand = 0;
};

}  // namespace

void ReadExpression(LineReader& line, Expression& result) {
    ExpressionReader(line, result).Read(0);
}

}  // namespace quib
