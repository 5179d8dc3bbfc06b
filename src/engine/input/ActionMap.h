#pragma once

#include <memory>

#include "engine/input/InputAction.h"

namespace engine {

struct ActionMapRecord {
    std::string name;
    std::vector<ActionRecord> actions;

    BOOST_DESCRIBE_CLASS(ActionMapRecord, (), (name, actions), (), ())
};

/// The actions that belong to one situation, such as a battle or the menus.
class ActionMap : public Tracked {
public:
    explicit ActionMap(ActionMapRecord& record);

    const std::string& Name() const { return name; }
    const std::vector<std::unique_ptr<InputAction>>& Actions() const { return actions; }
    InputAction* Find(std::string_view name) const;

    /// Enables or disables all its actions. Each can also be enabled alone.
    void SetEnabled(bool value);
    bool IsEnabled() const;

    /// Fires for any phase of any of its actions, after the action's own event.
    Multicast<ActionEvent> OnTriggered;

private:
    std::string name;
    std::vector<std::unique_ptr<InputAction>> actions;
};

}  // namespace engine
