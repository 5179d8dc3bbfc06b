#pragma once

#include "engine/data/Asset.h"
#include "engine/input/ActionMap.h"

namespace engine {

/// What the player can do, and with which controls:
///
///     {"class": "InputActions",
///      "schemes": ["Gamepad", "MouseAndKeyboard"],
///      "maps": [{"name": "Battle", "actions": [
///          {"name": "endTurn", "interaction": {"class": "HoldInteraction", "duration": 1},
///           "bindings": [{"path": "<Gamepad>/north", "groups": "Gamepad"},
///                        {"path": "<Keyboard>/enter", "groups": "MouseAndKeyboard"}]}]}]}
///
/// Actions do nothing until they, or their maps, are enabled.
class InputActions : public Asset {
public:
    const std::vector<std::unique_ptr<ActionMap>>& Maps() const { return actionMaps; }
    ActionMap* FindMap(std::string_view name) const;

protected:
    void OnLoaded() override;

private:
    void Connect(Binding& binding, const std::string& place) const;

    std::vector<std::string> schemes;
    std::vector<ActionMapRecord> maps;  // the data behind actionMaps
    std::vector<std::unique_ptr<ActionMap>> actionMaps;

    BOOST_DESCRIBE_CLASS(InputActions, (Asset), (), (), (schemes, maps))
};

}  // namespace engine
