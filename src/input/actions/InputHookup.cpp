/*
 * Connects a component's callbacks to input actions and remembers the connections so one call can
 * end them. Connect looks for an earlier entry with the same reference, otherwise resolves the
 * action through Check and stores a new entry. Callbacks are then added through the returned
 * object, which ignores them if its action is null.
 */
#include "input/actions/InputHookup.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace quib {

InputAction* InputHookup::Check(const ActionReference& reference, Ref<ActionMap>& map,
                                std::string_view propertyName) {
    if (!engine::Check(reference.IsAssigned(), "Input action reference '{0}' not assigned", propertyName))
        return nullptr;
    InputAction* action = reference.Resolve();
    if (!engine::Check(action, "Input action reference '{0}' does not point to a valid action", propertyName))
        return nullptr;
    if (!map) map = &action->Map();
    // A different map is only logged; the action is still returned and works.
    engine::Check(map == &action->Map(),
                  "Input action '{0}' is in a different action map ({1} instead of {2})", propertyName,
                  action->Map().Name(), map->Name());
    return action;
}

InputHookup::InputActionHookup& InputHookup::Connect(const ActionReference& reference, Ref<ActionMap>& map,
                                                     std::string_view propertyName) {
    const auto known = std::ranges::find(connected, reference, &Connected::reference);
    if (known != connected.end()) return *known->hookup;
    InputAction* action = Check(reference, map, propertyName);
    // An assigned reference that doesn't resolve still gets an entry, with a null action, so
    // connecting it again finds that entry and doesn't log again.
    if (!reference.IsAssigned()) {
        static InputActionHookup nullHookup;  // ignores everything
        return nullHookup;
    }
    auto& added = connected.emplace_back(reference, std::make_unique<InputActionHookup>());
    added.hookup->action = action;
    return *added.hookup;
}

InputHookup::InputActionHookup& InputHookup::Connect(const ActionReference& reference,
                                                     std::string_view propertyName) {
    Ref<ActionMap> any;
    return Connect(reference, any, propertyName);
}

void InputHookup::Clear() {
    // The list is emptied first, and the hookups are destroyed after the loop, so references
    // returned by Connect end here.
    for (const auto& [reference, hookup] : std::exchange(connected, {}))
        hookup->subscriptions.EndAll();
}

}  // namespace quib
