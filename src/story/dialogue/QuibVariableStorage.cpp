#include "story/play/SavedVariables.h"

#include "engine/data/Describe.h"
#include "engine/data/ReadNumber.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(SavedVariables)

// Saved games hold the kind before the name.
static constexpr std::pair<ScriptValue::Kind, std::string_view> kinds[] = {
    {ScriptValue::Kind::Truth, "System.Boolean/"},
    {ScriptValue::Kind::Number, "System.Single/"},
    {ScriptValue::Kind::Text, "System.String/"}};

static ScriptValue Read(ScriptValue::Kind kind, const std::string& text) {
    if (kind == ScriptValue::Kind::Truth) return text == "True";
    if (kind == ScriptValue::Kind::Number) return engine::ReadNumber<float>(text).value_or(0);
    return text;
}

const ScriptValue* SavedVariables::Find(std::string_view name) const {
    const GameSave* save = SaveKeeper::Current().Save();
    for (const auto& [kind, prefix] : kinds) {
        const std::string* text =
            save ? save->DialogVariables().Find(std::string(prefix) + std::string(name)) : nullptr;
        if (text) return &(asked[std::string(name)] = Read(kind, *text));
    }
    return nullptr;
}

void SavedVariables::Set(std::string_view name, ScriptValue value) {
    GameSave* save = SaveKeeper::Current().Save();
    if (!save) return;
    GameSave::Variables all = save->DialogVariables();
    for (const auto& [kind, prefix] : kinds) {
        const std::string key = std::string(prefix) + std::string(name);
        if (kind != value.kind)
            all.Remove(key);
        else
            all[key] = kind == ScriptValue::Kind::Truth ? (value.number ? "True" : "False") : ToText(value);
    }
    save->SetDialogVariables(std::move(all));
}

}  // namespace quib
