#pragma once

#include <memory>
#include <optional>

#include "story/script/Script.h"

namespace quib {

class VariableStorage;

/// The current position in a script.
class ScriptRun {
public:
    struct Option {
        int line;
        bool isAvailable;
        int answer;  // its first step
    };

    void Enter(std::shared_ptr<const Script> script, const ScriptNode& node);
    void Leave() { node = nullptr; }

    /// Null if no node is running.
    const ScriptNode* Node() const { return node; }
    const std::shared_ptr<const Script>& CurrentScript() const { return script; }

    /// Executes the next step as far as only the script and its variables are concerned. Returns the step, so
    /// that the caller can do the rest.
    const ScriptStep& TakeStep(VariableStorage& variables);

    /// The options of the current choice.
    const std::vector<Option>& Options() const { return options; }
    void Choose(int option);
    /// Continues after the choice.
    void ChooseNone() { options.clear(); }

    /// Logs an error and returns null if the evaluation fails.
    std::optional<ScriptValue> Evaluate(const Expression& expression, const VariableStorage& variables) const;
    /// Also keeps the script alive.
    std::shared_ptr<const ScriptLine> Line(int index) const { return {script, &script->lines[index]}; }

private:
    bool IsTrue(int expression, const VariableStorage& variables) const;

    std::shared_ptr<const Script> script;
    const ScriptNode* node = nullptr;
    int next = 0;  // index of the next step
    std::vector<Option> options;
};

}  // namespace quib
