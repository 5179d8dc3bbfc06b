#pragma once

#include <map>
#include <set>

#include "engine/objects/Component.h"
#include "story/script/VariableStorage.h"

namespace quib {

class GameSave;

/// The variables of the dialogues. They are in the saved game as soon as they are set, except those that a
/// script doesn't want to keep.
class QuibVariableStorage : public engine::Component, public VariableStorage {
public:
    const ScriptValue* Find(std::string_view name) const override { return memory.Find(name); }
    void Set(std::string_view name, ScriptValue value) override;

    /// Lasts until another game is loaded.
    void DoNotSaveVariable(const std::string& name) { volatileVariables.insert(name); }

protected:
    void OnEnabled() override;

private:
    void Read(GameSave& save);

    VariablesInMemory memory;
    std::set<std::string, std::less<>> volatileVariables;

    BOOST_DESCRIBE_CLASS(QuibVariableStorage, (engine::Component), (), (), ())
};

}  // namespace quib
