/*
 * Builds a group of input actions from its record, finds them by name and switches them together.
 */
#include "engine/input/ActionMap.h"

#include <algorithm>

namespace engine {

ActionMap::ActionMap(ActionMapRecord& record) : name(record.name) {
    for (ActionRecord& action : record.actions)
        actions.push_back(std::make_unique<InputAction>(*this, action));
}

InputAction* ActionMap::Find(std::string_view name) const {
    for (const auto& action : actions)
        if (action->Name() == name) return action.get();
    return nullptr;
}

void ActionMap::SetEnabled(bool value) {
    for (const auto& action : actions)
        action->SetEnabled(value);
}

// One enabled action is enough, so this can be true after SetEnabled(false) if an action was
// enabled alone. A map without actions is never enabled.
bool ActionMap::IsEnabled() const {
    return std::ranges::any_of(actions, [](const auto& action) { return action->IsEnabled(); });
}

}  // namespace engine
