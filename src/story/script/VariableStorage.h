#pragma once

#include <functional>
#include <map>
#include <string_view>

#include "story/script/ScriptValue.h"

namespace quib {

/// Stores the variables of scripts. Names begin with "$". Implement it to keep them in a saved game.
class VariableStorage {
public:
    virtual ~VariableStorage() = default;

    /// Null if the variable was never set.
    virtual const ScriptValue* Find(std::string_view name) const = 0;
    virtual void Set(std::string_view name, ScriptValue value) = 0;
};

/// Keeps variables only during its own lifetime.
class InMemoryVariableStorage : public VariableStorage {
public:
    using Variables = std::map<std::string, ScriptValue, std::less<>>;

    const Variables& All() const { return variables; }
    const ScriptValue* Find(std::string_view name) const override {
        auto variable = variables.find(name);
        return variable == variables.end() ? nullptr : &variable->second;
    }
    void Set(std::string_view name, ScriptValue value) override {
        auto variable = variables.find(name);
        if (variable == variables.end())
            variables.emplace(name, std::move(value));
        else
            variable->second = std::move(value);
    }

private:
    Variables variables;
};

}  // namespace quib
