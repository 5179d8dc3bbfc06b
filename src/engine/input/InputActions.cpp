/*
 * Builds the action maps from the loaded records and looks them up by name. When the asset is
 * loaded, the bindings of each map are connected to their controls before its ActionMap is made.
 */
#include "engine/input/InputActions.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace engine {

BOOST_DESCRIBE_ENUM(ActionKind, Button, Value)
REGISTER_ASSET(InputActions)

ActionMap* InputActions::FindMap(std::string_view name) const {
    // If two maps share a name, the first one is found.
    for (const auto& map : actionMaps)
        if (map->Name() == name) return map.get();
    return nullptr;
}

void InputActions::OnLoaded() {
    for (ActionMapRecord& map : maps) {
        for (ActionRecord& action : map.actions)
            for (Binding& binding : action.bindings)
                Connect(binding, Path() + ": " + map.name + "/" + action.name);
        actionMaps.push_back(std::make_unique<ActionMap>(map));
    }
}

void InputActions::Connect(Binding& binding, const std::string& place) const {
    // Each path that can't be connected is logged with its place, such as "Battle/endTurn" after
    // the asset's path, and loading goes on.
    for (const std::string& path : binding.Connect())
        LogError("{0}: there is no control \"{1}\"", place, path);
    for (std::string_view group : SplitGroups(binding.groups))
        Check(std::ranges::count(schemes, group) > 0, "{0}: there is no control scheme \"{1}\"", place,
              group);
}

}  // namespace engine
