#pragma once

#include <map>
#include <set>

#include "engine/objects/Component.h"
#include "story/script/VariableStorage.h"

namespace quib {

class GameSave;

/// The variables of dialogues. Writes each to the saved game as soon as it is set, except those marked as
/// volatile.
class QuibVariableStorage : public engine::Component, public VariableStorage {
public:
    const ScriptValue* Find(std::string_view name) const override { return memory.Find(name); }
    void Set(std::string_view name, ScriptValue value) override;

    bool Contains(std::string_view name) const { return Find(name); }
    void Clear();

    /// Keeps the variable out of the saved game. Its value lasts until another game is loaded.
    void DoNotSaveVariable(const std::string& name, bool doNotSave = true);

    // For copying a whole state of the story.

    struct Variables {
        std::map<std::string, float> floats;
        std::map<std::string, std::string> strings;
        std::map<std::string, bool> bools;
    };
    Variables GetAllVariables() const;
    /// Without `clear`, variables that aren't mentioned keep their values.
    void SetAllVariables(const Variables& values, bool clear);

protected:
    void OnEnabled() override;

private:
    void Read(GameSave& save);

    InMemoryVariableStorage memory;
    std::set<std::string, std::less<>> volatileVariables;

    BOOST_DESCRIBE_CLASS(QuibVariableStorage, (engine::Component), (), (), ())
};

}  // namespace quib
