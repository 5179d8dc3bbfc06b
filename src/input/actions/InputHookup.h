#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/events/Subscriptions.h"
#include "engine/input/ActionMap.h"
#include "engine/input/ActionReference.h"

namespace quib {

/// A component's subscriptions to actions, which can all be ended with one call:
///
///     hookup.Connect(combo, battleMap, "combo").ToPerformed(this, &BattleInputManager::ToggleCombo);
///     ...
///     hookup.Clear();
///
/// Invalid references in files are logged, and the component works without those actions.
class InputHookup {
public:
    /// The subscriptions to one action.
    class InputActionHookup {
    public:
        template <class Target, class Class>
        InputActionHookup& ToStarted(Target* object, void (Class::*callback)(const ActionEvent&)) {
            return To(&InputAction::OnStarted, object, callback);
        }
        template <class Target, class Class>
        InputActionHookup& ToPerformed(Target* object, void (Class::*callback)(const ActionEvent&)) {
            return To(&InputAction::OnPerformed, object, callback);
        }
        template <class Target, class Class>
        InputActionHookup& ToCanceled(Target* object, void (Class::*callback)(const ActionEvent&)) {
            return To(&InputAction::OnCanceled, object, callback);
        }

    private:
        friend class InputHookup;

        template <class Target, class Class>
        InputActionHookup& To(Multicast<ActionEvent> InputAction::* event, Target* object,
                              void (Class::*callback)(const ActionEvent&)) {
            if (action) subscriptions.Add((*action).*event, object, callback);
            return *this;
        }
        Ref<InputAction> action;  // null: ignores all subscriptions
        Subscriptions subscriptions;
    };

    InputHookup() = default;
    InputHookup(const InputHookup&) = delete;
    ~InputHookup() { Clear(); }

    /// For actions that are enabled together: the first one sets `map`, and any action from another map is
    /// logged. `propertyName` is the name of the field, for the log.
    InputActionHookup& Connect(const ActionReference& reference, Ref<ActionMap>& map,
                               std::string_view propertyName);
    /// For actions whose map doesn't matter.
    InputActionHookup& Connect(const ActionReference& reference, std::string_view propertyName);
    void Clear();

    /// Resolves the action, or logs why it can't and returns null.
    static InputAction* Check(const ActionReference& reference, Ref<ActionMap>& map,
                              std::string_view propertyName);

private:
    struct Connected {
        ActionReference reference;
        std::unique_ptr<InputActionHookup> hookup;  // on the heap, because callers keep references
    };
    std::vector<Connected> connected;
};

}  // namespace quib
