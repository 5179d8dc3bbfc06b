#pragma once

#include <memory>
#include <optional>

#include "story/script/Script.h"

namespace quib {

class VariableStorage;

/// Where a dialogue is in its script.
class ScriptRun {
public:
    struct Option {
        int line;
        bool isAvailable;
        int answer;  // the step with which it begins
    };

    void Enter(std::shared_ptr<const Script> script, const ScriptNode& node);
    void Leave() { node = nullptr; }

    /// None if it is nowhere.
    const ScriptNode* Node() const { return node; }
    const std::shared_ptr<const Script>& CurrentScript() const { return script; }

    /// Does what concerns only the script and its variables. The rest is up to the caller, who gets the step.
    const ScriptStep& TakeStep(VariableStorage& variables);

    /// The options of the current choice.
    const std::vector<Option>& Options() const { return options; }
    void Choose(int option);
    /// Goes on behind the choice.
    void ChooseNone() { options.clear(); }

    /// Nothing, and a logged mistake, if it can't be done.
    std::optional<ScriptValue> Evaluate(const Expression& expression, const VariableStorage& variables) const;
    /// The line, which also keeps its script.
    std::shared_ptr<const ScriptLine> Line(int index) const { return {script, &script->lines[index]}; }

private:
    bool IsTrue(int expression, const VariableStorage& variables) const;

    std::shared_ptr<const Script> script;
    const ScriptNode* node = nullptr;
    int next = 0;  // step
    std::vector<Option> options;
};

}  // namespace quib
