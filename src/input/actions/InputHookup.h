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

/// The actions to which a component listens, so that one call detaches them all:
///
///     hookup.Connect(combo, battleMap, "combo").ToPerformed(this, &BattleInputManager::ToggleCombo);
///     ...
///     hookup.Clear();
///
/// Wrong names in data are logged, and the component works without those actions.
class InputHookup {
public:
    /// What is attached to one action.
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
        Ref<InputAction> action;  // none: nothing is ever attached
        Subscriptions subscriptions;
    };

    InputHookup() = default;
    InputHookup(const InputHookup&) = delete;
    ~InputHookup() { Clear(); }

    /// For actions that are switched on and off together: the first one says in which map they are, and it is
    /// logged if another one is elsewhere. The name is that of the field, for the log.
    InputActionHookup& Connect(const ActionReference& reference, Ref<ActionMap>& map,
                               std::string_view propertyName);
    /// For actions whose map doesn't matter.
    InputActionHookup& Connect(const ActionReference& reference, std::string_view propertyName);
    void Clear();

    /// The action, or none. Says in the log what is wrong, as Connect does.
    static InputAction* Check(const ActionReference& reference, Ref<ActionMap>& map,
                              std::string_view propertyName);

private:
    struct Connected {
        ActionReference reference;
        std::unique_ptr<InputActionHookup> hookup;  // callers hold on to it
    };
    std::vector<Connected> connected;
};

}  // namespace quib
