/*
 * Walks a compiled script by index. Enter picks a node, then the caller calls TakeStep again and
 * again: each call advances `next`, does the jumps, conditions, assignments and gathering of
 * options itself, and returns the step for the caller to finish. Options pile up until Choose or
 * ChooseNone clears them. A failed evaluation is logged with its place in the file, and the run
 * goes on.
 */
#include "story/script/ScriptRun.h"

#include "engine/log/Log.h"
#include "story/script/VariableStorage.h"

namespace quib {

void ScriptRun::Enter(std::shared_ptr<const Script> newScript, const ScriptNode& newNode) {
    // The node must belong to this script, since `node` points into it and steps are looked up by
    // index. Holding the script keeps both alive.
    script = std::move(newScript);
    node = &newNode;
    next = newNode.firstStep;
    options.clear();
}

const ScriptStep& ScriptRun::TakeStep(VariableStorage& variables) {
    const ScriptStep& step = script->steps[next++];
    // An option overwrites `next` but must remember where its answer begins. For an option at step
    // 4 with target 9, the answer is 5 and the run goes on at 9.
    const int following = next;
    switch (step.kind) {
        case ScriptStep::Kind::GoTo: next = step.target; break;
        case ScriptStep::Kind::Unless:
            next = step.target;
            if (IsTrue(step.index, variables)) next = following;
            break;
        case ScriptStep::Kind::Option:
            next = step.target;
            // A negative condition makes the option available here, whereas IsTrue takes a
            // negative index as false.
            options.push_back(
                {step.index, step.condition < 0 || IsTrue(step.condition, variables), following});
            break;
        case ScriptStep::Kind::Set: {
            std::optional<ScriptValue> value = Evaluate(script->expressions[step.index], variables);
            // After a failed evaluation the variable keeps its old value.
            if (!value) break;
            if (value->kind == ScriptValue::Kind::None) value = false;  // an unset variable counts as false
            variables.Set(script->variables[step.target], std::move(*value));
            break;
        }
        case ScriptStep::Kind::Jump:
            if (step.index < 0) break;
            node = &script->nodes[step.index];
            next = node->firstStep;
            break;
        default: break;
    }
    return step;
}

void ScriptRun::Choose(int option) {
    // `option` must be a valid index into Options(). The answer is read before the list is
    // cleared.
    next = options[option].answer;
    options.clear();
}

std::optional<ScriptValue> ScriptRun::Evaluate(const Expression& expression,
                                               const VariableStorage& variables) const {
    std::string mistake;
    ScriptValue value = expression.Evaluate(variables, mistake);
    if (mistake.empty()) return value;
    engine::LogError("{0}:{1}:{2}: {3}", script->file, expression.line, expression.column, mistake);
    return std::nullopt;
}

bool ScriptRun::IsTrue(int expression, const VariableStorage& variables) const {
    if (expression < 0) return false;  // the expression had a mistake
    const Expression& condition = script->expressions[expression];
    const std::optional<ScriptValue> value = Evaluate(condition, variables);
    if (!value || value->kind == ScriptValue::Kind::None) return false;
    if (value->kind == ScriptValue::Kind::Boolean) return value->number;
    engine::LogError("{0}:{1}:{2}: expected true or false, got {3}", script->file, condition.line,
                     condition.column, ToText(*value));
    return false;
}

}  // namespace quib
