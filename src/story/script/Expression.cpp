#include "story/script/Expression.h"

#include <array>
#include <cmath>

#include "story/script/VariableStorage.h"

namespace quib {
namespace {

using Kind = ScriptValue::Kind;
using Operation = Expression::Operation;

const char* NameOf(Kind kind) {
    constexpr const char* names[] = {"nothing", "true or false", "a number", "a text"};
    return names[int(kind)];
}

void Expect(Kind kind, const ScriptValue& value, std::string& mistake) {
    if (value.kind == kind || value.kind == Kind::None || !mistake.empty()) return;
    mistake = std::string("expected ") + NameOf(kind) + ", got " + NameOf(value.kind);
}

ScriptValue AddTexts(const ScriptValue& left, const ScriptValue& right, std::string& mistake) {
    std::string text = ToText(left) + ToText(right);
    if (text.size() <= Expression::maxTextLength) return text;
    mistake = "expected a text that isn't endless";
    return {};
}

bool AreEqual(const ScriptValue& left, const ScriptValue& right, std::string& mistake) {
    if (left.kind != Kind::None && right.kind != Kind::None) Expect(left.kind, right, mistake);
    return left.number == right.number && left.text == right.text;
}

ScriptValue Calculate(Operation operation, float left, float right, std::string& mistake) {
    float result = 0;
    switch (operation) {
        case Operation::Less: return left < right;
        case Operation::LessOrEqual: return left <= right;
        case Operation::Greater: return left > right;
        case Operation::GreaterOrEqual: return left >= right;
        case Operation::Add: result = left + right; break;
        case Operation::Subtract: result = left - right; break;
        case Operation::Multiply: result = left * right; break;
        case Operation::Divide: result = right == 0 ? NAN : left / right; break;
        default: result = std::fmod(left, right); break;
    }
    if (std::isfinite(result)) return result;
    mistake = right == 0 ? "expected a number other than 0 to divide by" : "expected smaller numbers";
    return {};
}

ScriptValue Combine(Operation operation, const ScriptValue& left, const ScriptValue& right,
                    std::string& mistake) {
    switch (operation) {
        case Operation::Or:
        case Operation::And:
            Expect(Kind::Boolean, left, mistake);
            Expect(Kind::Boolean, right, mistake);
            return operation == Operation::Or ? left.number || right.number : left.number && right.number;
        case Operation::Equal: return AreEqual(left, right, mistake);
        case Operation::Unequal: return !AreEqual(left, right, mistake);
        case Operation::Add:
            if (left.kind == Kind::Text || right.kind == Kind::Text) return AddTexts(left, right, mistake);
            [[fallthrough]];
        default:
            Expect(Kind::Number, left, mistake);
            Expect(Kind::Number, right, mistake);
            return mistake.empty() ? Calculate(operation, left.number, right.number, mistake) : ScriptValue();
    }
}

}  // namespace

ScriptValue Expression::Evaluate(const VariableStorage& variables, std::string& mistake) const {
    std::array<ScriptValue, maxStackSize> values;
    size_t count = 0;
    for (const Step& step : steps) {
        switch (step.operation) {
            case Operation::Constant: values[count++] = step.value; break;
            case Operation::Variable: {
                const ScriptValue* value = variables.Find(step.value.text);
                values[count++] = value ? *value : ScriptValue();
                break;
            }
            case Operation::Not:
                Expect(Kind::Boolean, values[count - 1], mistake);
                values[count - 1] = !values[count - 1].number;
                break;
            case Operation::Negate:
                Expect(Kind::Number, values[count - 1], mistake);
                values[count - 1] = -values[count - 1].number;
                break;
            default:
                --count;
                values[count - 1] = Combine(step.operation, values[count - 1], values[count], mistake);
                break;
        }
        if (!mistake.empty()) return {};
    }
    return count == 0 ? ScriptValue() : values[0];
}

}  // namespace quib
