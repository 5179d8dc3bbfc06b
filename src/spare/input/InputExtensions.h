#pragma once

#include <string_view>

#include "engine/log/Log.h"
#include "input/actions/InputHookup.h"

/// For components that connect single actions themselves, without an InputHookup:
///
///     InputAction* jump = InputExtensions::Check(reference, map, "jump");
///     InputExtensions::RegisterPerformed(jump, this, &Frog::Jump, true);
namespace quib::InputExtensions {

inline void SetEnabled(ActionMap* map, bool enabled) {
    if (engine::Check(map, "InputExtensions.SetEnabled: There is no action map")) map->SetEnabled(enabled);
}

/// Resolves the action, or logs why it can't and returns null. See InputHookup::Connect.
inline InputAction* Check(const ActionReference& reference, Ref<ActionMap>& map,
                          std::string_view propertyName) {
    return InputHookup::Check(reference, map, propertyName);
}

template <class Target, class Class>
void Register(Multicast<ActionEvent>& event, Target* object, void (Class::*callback)(const ActionEvent&),
              bool isRegistered) {
    if (isRegistered)
        event.Subscribe(object, callback);
    else
        event.Unsubscribe(object, callback);
}

// These add the callback, or remove it if the last argument is false. Null actions are ignored.

template <class Target, class Class>
void RegisterStarted(InputAction* action, Target* object, void (Class::*callback)(const ActionEvent&),
                     bool isRegistered) {
    if (action) Register(action->OnStarted, object, callback, isRegistered);
}
template <class Target, class Class>
void RegisterPerformed(InputAction* action, Target* object, void (Class::*callback)(const ActionEvent&),
                       bool isRegistered) {
    if (action) Register(action->OnPerformed, object, callback, isRegistered);
}
template <class Target, class Class>
void RegisterCanceled(InputAction* action, Target* object, void (Class::*callback)(const ActionEvent&),
                      bool isRegistered) {
    if (action) Register(action->OnCanceled, object, callback, isRegistered);
}

}  // namespace quib::InputExtensions
