/*
 * Keeps the variables of dialogues in memory and mirrors them as text in the saved game, under
 * keys made of a type prefix and the name. Read fills the memory whenever a game is prepared, and
 * Set writes each change to both places. Lookups use the memory alone, so variables also work
 * without a saved game. Changes to the save are made on a copy of its variables, which is then
 * handed back whole.
 */
#include "story/dialogue/QuibVariableStorage.h"

#include <fmt/format.h>

#include <algorithm>
#include <boost/algorithm/string/predicate.hpp>
#include <stdexcept>

#include "engine/basics/ReadNumber.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(QuibVariableStorage)

namespace {

using Kind = ScriptValue::Kind;

/// Saved games store the type before the name: "System.Single/$coins". Values are written with the first
/// prefix of their kind.
struct SavedKind {
    Kind kind;
    std::string_view prefix;
};
// The order counts: Set takes the first entry of a kind, so "System.Single/" has to stay ahead of
// the other numbers. Each prefix ends with a slash, so none is the beginning of another.
constexpr SavedKind kinds[] = {
    {Kind::Boolean, "System.Boolean/"}, {Kind::Text, "System.String/"},   {Kind::Number, "System.Single/"},
    {Kind::Number, "System.Double/"},   {Kind::Number, "System.Int32/"},  {Kind::Number, "System.Int64/"},
    {Kind::Number, "System.Int16/"},    {Kind::Number, "System.UInt32/"}, {Kind::Number, "System.UInt64/"},
    {Kind::Number, "System.UInt16/"},   {Kind::Number, "System.Byte/"},   {Kind::Number, "System.SByte/"},
    {Kind::Number, "System.Decimal/"}};

/// Null if the text can't be parsed.
std::optional<ScriptValue> ReadValue(Kind kind, const std::string& text) {
    if (kind == Kind::Text) return text;
    if (kind == Kind::Boolean) {
        // Case is ignored, which accepts the "True" and "False" that WriteValue produces.
        if (boost::iequals(text, "true")) return true;
        if (boost::iequals(text, "false")) return false;
        return std::nullopt;
    }
    std::string plain = text;  // some locales write 1,5
    // ReadNumber gets a point as the decimal sign: "1,5" becomes "1.5".
    std::ranges::replace(plain, ',', '.');
    const std::optional<float> number = engine::ReadNumber<float>(plain);
    return number ? std::optional<ScriptValue>(*number) : std::nullopt;
}

std::string WriteValue(const ScriptValue& value) {
    if (value.kind == Kind::Boolean) return value.number ? "True" : "False";
    return ToText(value);
}

}  // namespace

void QuibVariableStorage::OnEnabled() {
    SaveKeeper& keeper = SaveKeeper::Current();
    // Covers games prepared later. One that is already there is read at once below.
    WhileEnabled(keeper.OnPrepare, &QuibVariableStorage::Read);
    if (GameSave* save = keeper.Save()) Read(*save);
}

void QuibVariableStorage::Read(GameSave& save) {
    // Starts from nothing, so that no variable of the previous game survives, volatile ones
    // included. The names marked as volatile stay marked.
    memory = {};
    for (const auto& [key, text] : save.DialogVariables()) {
        const auto kind =
            std::ranges::find_if(kinds, [&](const SavedKind& one) { return key.starts_with(one.prefix); });
        if (kind == std::end(kinds)) {
            // Skipped entries remain in the saved game, since reading doesn't change it.
            engine::LogWarning("Unsupported type {0}", key);
            continue;
        }
        const std::string_view name = std::string_view(key).substr(kind->prefix.size());
        if (const std::optional<ScriptValue> value = ReadValue(kind->kind, text))
            memory.Set(name, *value);
        else
            engine::LogWarning("Couldn't initialize default variable {0} with value {1} as {2}", name, text,
                               kind->kind == Kind::Boolean ? "Bool" : "Number (Float)");
    }
}

// Removes the name under every prefix, because its type may differ from the saved one. If $coins
// was saved as "System.Int32/$coins" and is set again, that entry would otherwise remain beside
// the new "System.Single/$coins", and Read would load both.
static void Remove(GameSave::Variables& saved, std::string_view name) {
    for (const SavedKind& kind : kinds)
        saved.Remove(std::string(kind.prefix) + std::string(name));
}

/// Values that can't be parsed stay in the saved game, because a newer version might understand them.
void QuibVariableStorage::Set(std::string_view name, ScriptValue value) {
    // Checked first, so a bad name changes neither the memory nor the save.
    if (!name.starts_with('$'))
        throw std::invalid_argument(
            fmt::format("{0} is not a valid variable name: Variable names must start "
                        "with a '$'. (Did you mean to use '${0}'?)",
                        name));
    memory.Set(name, value);
    GameSave* save = SaveKeeper::Current().Save();
    // Volatile variables and values without a kind stay in memory only. Kind::None has no entry in
    // the table, so the search below relies on this return.
    if (!save || value.kind == Kind::None || volatileVariables.contains(name)) return;
    GameSave::Variables all = save->DialogVariables();
    Remove(all, name);
    const auto* kind = std::ranges::find(kinds, value.kind, &SavedKind::kind);
    all[std::string(kind->prefix) + std::string(name)] = WriteValue(value);
    save->SetDialogVariables(std::move(all));
}

void QuibVariableStorage::Clear() {
    if (GameSave* save = SaveKeeper::Current().Save()) {
        GameSave::Variables all = save->DialogVariables();
        // The memory supplies the names to remove, so it must be emptied last. Saved entries that
        // Read couldn't parse aren't in it and are kept.
        for (const auto& [name, value] : memory.All())
            Remove(all, name);
        save->SetDialogVariables(std::move(all));
    }
    memory = {};
}

// Takes effect with the next Set; it neither removes nor writes an entry by itself.
void QuibVariableStorage::DoNotSaveVariable(const std::string& name, bool doNotSave) {
    if (doNotSave)
        volatileVariables.insert(name);
    else
        volatileVariables.erase(name);
}

QuibVariableStorage::Variables QuibVariableStorage::GetAllVariables() const {
    Variables all;
    // Sorts the values by kind; those of Kind::None are left out.
    for (const auto& [name, value] : memory.All()) {
        if (value.kind == Kind::Number) all.floats[name] = value.number;
        if (value.kind == Kind::Text) all.strings[name] = value.text;
        if (value.kind == Kind::Boolean) all.bools[name] = value.number != 0;
    }
    return all;
}

void QuibVariableStorage::SetAllVariables(const Variables& values, bool clear) {
    if (clear) Clear();
    // Goes through Set, so names are checked and values saved as usual. If a name is in several
    // maps, the last one wins: a bool replaces a string, and a string replaces a float.
    for (const auto& [name, value] : values.floats)
        Set(name, value);
    for (const auto& [name, value] : values.strings)
        Set(name, value);
    for (const auto& [name, value] : values.bools)
        Set(name, value);
    engine::LogInfo("bulk loaded {0} floats, {1} strings, {2} bools", values.floats.size(),
                    values.strings.size(), values.bools.size());
}

}  // namespace quib
