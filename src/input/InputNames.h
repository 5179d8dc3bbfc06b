#pragma once

#include <string>
#include <string_view>

#include "core/Engine.h"
#include "core/data/StoredDictionary.h"
#include "engine/events/Multicast.h"
#include "engine/frame/World.h"
#include "game/catalog/InputType.h"
#include "input/UIInputLabelsLibrary.h"

namespace engine {
class InputAction;
class Locale;
}  // namespace engine

namespace quib {

/// Fills in what texts leave open: %ActionBattlereset% is what the player presses for the action `reset` of
/// the map `Battle`, on the device in hand and in the game's language.
///
///     text = World::Current().Part<InputNames>().ReplaceSubstitutions("%ActionBattlereset%: take it back.");
///
/// If there are pictures of these buttons, the text only leaves a gap of this name, and the display puts them
/// there: see `labels/TextGlyphs.h`.
class InputNames : public WorldPart {
public:
    InputNames();

    /// Where a sign such as [ means something in the text, its names need another form.
    using Escape = std::string (*)(std::string_view name);
    std::string ReplaceSubstitutions(std::string_view text, Escape escape = nullptr) const;
    /// For other names than those of actions. An empty value removes it.
    void SetSubstitution(const std::string& name, std::string value);

    /// The name of a control, from the texts "InputNames": "<Gamepad>/south" is "south" there. The buttons of
    /// a direction have one name together.
    static std::string NameOf(const InputAction& action, InputType type);

    /// The name of a single control: "Space". Keys are called what is printed on them.
    static std::string NameOfControl(std::string_view path);

    /// What to show in the gap of this name: a button, or each key of a direction.
    static std::vector<UIInputLabelsLibrary::Label> LabelsFor(std::string_view name);

    /// The same texts may read differently now.
    Multicast<> OnInputNamesUpdated;

private:
    const std::string* Find(const std::string& name, std::string& found) const;
    void LocaleSelected(Locale*) { OnInputNamesUpdated(); }
    void KeysChanged() { OnInputNamesUpdated(); }

    StoredDictionary<std::string, std::string> substitutions;
};

}  // namespace quib
