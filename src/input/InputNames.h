#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/frame/World.h"
#include "game/catalog/InputType.h"
#include "input/UIInputLabelsLibrary.h"

namespace engine {
class InputAction;
class Locale;
}  // namespace engine

namespace quib {

/// Fills in the names of controls in texts: %ActionBattlereset% becomes whatever the player presses for the
/// action `reset` of the map `Battle`, on the current device and in the current language.
///
///     text = World::Current().Part<InputNames>().ReplaceSubstitutions("%ActionBattlereset%: take it back.");
///
/// If there are pictures of these buttons, the text only gets a gap of this name, and the display puts them
/// in: see `labels/TextGlyphs.h`.
class InputNames : public WorldPart {
public:
    InputNames();

    /// Escapes the inserted names, for texts in which characters such as [ have a meaning.
    using Escape = std::string (*)(std::string_view name);
    std::string ReplaceSubstitutions(std::string_view text, Escape escape = nullptr) const;
    /// For placeholders other than actions. An empty value removes the placeholder.
    void SetSubstitution(const std::string& name, std::string value);

    /// The translated name of an action's controls, from the text table "InputNames": "<Gamepad>/south" is
    /// "south" there. The keys of a direction share one name.
    static std::string NameOf(const InputAction& action, InputType type);

    /// The name of a single control, such as "Space". Keys are named after what is printed on them.
    static std::string NameOfControl(std::string_view path);

    /// The pictures for the gap of this name: one button, or each key of a direction.
    static std::vector<UIInputLabelsLibrary::Label> LabelsFor(std::string_view name);

    /// Raised when the same texts may have to be filled in differently.
    Multicast<> OnInputNamesUpdated;

private:
    const std::string* Find(const std::string& name, std::string& found) const;
    void LocaleSelected(Locale*) { OnInputNamesUpdated(); }
    void KeysChanged() { OnInputNamesUpdated(); }

    StoredDictionary<std::string, std::string> substitutions;
};

}  // namespace quib
