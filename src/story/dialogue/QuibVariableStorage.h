#pragma once

#include <map>

#include "engine/objects/Component.h"
#include "story/script/VariableStorage.h"

namespace quib {

/// The variables of the dialogues, in the saved game. It is asked each time, so another saved game counts at
/// once.
class SavedVariables : public engine::Component, public VariableStorage {
public:
    const ScriptValue* Find(std::string_view name) const override;
    void Set(std::string_view name, ScriptValue value) override;

private:
    mutable std::map<std::string, ScriptValue, std::less<>> asked;  // what Find has pointed at

    BOOST_DESCRIBE_CLASS(SavedVariables, (engine::Component), (), (), ())
};

}  // namespace quib
