/*
 * Fills texts with the names of controls. ReplaceSubstitutions cuts a text at its percent signs
 * and asks Find for each name, which tries the set substitutions, then StoreName, then the input
 * actions. For an action it yields a gap if LabelsFor has pictures, and otherwise the words of
 * NameOf, built from what is printed on the keys or from the text table. No result is kept, so a
 * text filled in again after OnInputNamesUpdated gets the current names.
 */
#include "input/InputNames.h"

#include <algorithm>

#include "engine/input/InputActions.h"
#include "engine/input/PrintedKeys.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "input/InputManager.h"

namespace quib {
namespace {

constexpr std::string_view Prefix = "Action";
constexpr std::string_view StoreName = "StoreName";

/// ASCII only, so that letters of other languages next to a percent sign don't count.
size_t CountNameLetters(std::string_view text) {
    size_t count = 0;
    // The cast matters: std::isalnum is undefined for negative values, which a char of a UTF-8
    // letter can have.
    while (count < text.size() &&
           (std::isalnum(uint8_t(text[count])) || text[count] == '_' || text[count] == '-'))
        ++count;
    return count;
}

// Takes "ActionBattlereset" apart: without "Action" it starts with the map name "Battle", which
// leaves "reset" to find in that map. The search goes on if a map fits but lacks the action,
// because one map's name can be the start of another's.
const InputAction* FindAction(std::string_view name) {
    const InputManager* input = InputManager::Main();
    if (!input || !input->Controls() || !name.starts_with(Prefix)) return nullptr;
    name.remove_prefix(Prefix.size());
    for (const auto& map : input->Controls()->Maps())
        if (name.starts_with(map->Name()))
            if (const InputAction* action = map->Find(name.substr(map->Name().size()))) return action;
    return nullptr;
}

/// Touch has no buttons to name, so this shows the keyboard's.
InputType TypeToShow() {
    // Main() needs no check here, as the callers come only after FindAction has found an action,
    // which takes a manager.
    return InputManager::Main()->UsingGamepad() ? InputType::Gamepad : InputType::MouseAndKeyboard;
}

/// The paths of all controls in a binding, in reading order: "wasd".
std::vector<std::string> PathsOf(const Binding& binding) {
    std::vector<std::string> paths;
    // This order makes the joined name that NameOf looks up, so another one would miss entries
    // such as "wasd".
    for (const std::string* path : {&binding.path, &binding.up, &binding.left, &binding.down, &binding.right,
                                    &binding.negative, &binding.positive})
        if (!path->empty()) paths.push_back(*path);
    return paths;
}

std::string LastPart(std::string_view path) {
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the whole path is kept.
    return std::string(path.substr(path.rfind('/') + 1));
}

/// The label on the player's keyboard; empty if it is the same as on a US keyboard.
const std::string& PrintedOn(const std::string& path) {
    static const std::string nothing;
    if (!path.starts_with("<Keyboard>/")) return nothing;
    const auto key = Control::Find(DeviceKind::Keyboard, LastPart(path));
    return key ? World::Current().Part<PrintedKeys>().On(*key) : nothing;
}

std::string Translate(const std::string& control) {
    const std::string* name = World::Current().Part<Locales>().FindText("InputNames", control);
    if (name) return *name;
    std::string plain = control;
    // Without an entry, "w" is shown as "W", but "space" stays as it is.
    if (plain.size() == 1) plain[0] = char(std::toupper(uint8_t(plain[0])));
    return plain;
}

}  // namespace

InputNames::InputNames() {
    World::Current().Part<Locales>().OnSelected.Subscribe(this, &InputNames::LocaleSelected);
    World::Current().Part<PrintedKeys>().OnChanged.Subscribe(this, &InputNames::KeysChanged);
}

std::string InputNames::NameOfControl(std::string_view path) {
    const std::string& printed = PrintedOn(std::string(path));
    return printed.empty() ? Translate(LastPart(path)) : printed;
}

std::string InputNames::NameOf(const InputAction& action, InputType type) {
    const int binding = action.FindBinding(InputManager::ControlSchemeForInputType(type));
    if (binding < 0) return "";
    const Binding& used = action.Bindings()[binding];
    if (!used.negative.empty()) return NameOfControl(used.negative) + " " + NameOfControl(used.positive);
    const std::vector<std::string> paths = PathsOf(used);
    // One key printed differently is enough to give up the shared name: each key is then named by
    // itself, and the results are joined without a second lookup.
    const bool isUsual =
        std::ranges::all_of(paths, [](const std::string& path) { return PrintedOn(path).empty(); });
    std::string all;  // such as "wasd" or "updownleftright", or "ZQSD" in France
    for (const std::string& path : paths)
        all += isUsual ? LastPart(path) : NameOfControl(path);
    return isUsual ? Translate(all) : all;
}

std::vector<UIInputLabelsLibrary::Label> InputNames::LabelsFor(std::string_view name) {
    std::vector<UIInputLabelsLibrary::Label> labels;
    const InputAction* action = FindAction(name);
    const UIInputLabelsLibrary* library = action ? InputManager::Main()->labels.Get() : nullptr;
    if (!library) return labels;
    const InputType type = TypeToShow();
    const int binding = action->FindBinding(InputManager::ControlSchemeForInputType(type));
    if (binding < 0) return labels;
    for (const std::string& path : PathsOf(action->Bindings()[binding]))
        if (auto label = library->GetLabel(path, type)) labels.push_back(std::move(*label));
    return labels;
}

const std::string* InputNames::Find(const std::string& name, std::string& found) const {
    // Checked first, so a set substitution can replace even an action's name. The other results
    // point to the caller's `found`, which has to outlive their use.
    if (const std::string* given = substitutions.Find(name)) return given;
    if (name == StoreName) {
        const GameSettings* settings = Catalog::Current().Settings();
        if (!settings) return nullptr;
        const std::string& label = settings->mainVersion.Label();
        const std::string* translated = World::Current().Part<Locales>().FindText("Menus", label);
        found = translated ? *translated : label;
        return &found;
    }
    const InputAction* action = FindAction(name);
    if (!action) return nullptr;
    found = LabelsFor(name).empty() ? NameOf(*action, TypeToShow()) : "<gap=150% " + name + ">";
    return found.empty() ? nullptr : &found;
}

std::string InputNames::ReplaceSubstitutions(std::string_view text, Escape escape) const {
    std::string filled;
    while (!text.empty()) {
        const size_t sign = std::min(text.find('%'), text.size());
        filled += text.substr(0, sign);
        text.remove_prefix(sign);
        if (text.empty()) break;
        const size_t length = CountNameLetters(text.substr(1));
        // A sign that opens no placeholder is kept, and only this one character is skipped. In
        // "50% of %StoreName%" the first is followed by a space, so the length is 0, and the
        // second is still found.
        if (length == 0 || text.substr(1 + length, 1) != "%") {
            filled += '%';
            text.remove_prefix(1);
            continue;
        }
        const std::string name(text.substr(1, length));
        std::string found;
        const std::string* value = Find(name, found);
        if (!value) LogWarning("DialogueSystem: No substitution registered with name '{0}'", name);
        // An unknown name is shown without its signs. Values go straight to `filled` and are not
        // searched, so a percent sign in one, as in the gap's "150%", starts no placeholder.
        const std::string& shown = value ? *value : name;
        filled += escape ? escape(shown) : shown;
        text.remove_prefix(length + 2);
    }
    return filled;
}

void InputNames::SetSubstitution(const std::string& name, std::string value) {
    if (value.empty())
        substitutions.Remove(name);
    else
        substitutions[name] = std::move(value);
    OnInputNamesUpdated();
}

}  // namespace quib
