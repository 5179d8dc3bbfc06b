#pragma once

#include <limits>
#include <memory>

#include "engine/events/Multicast.h"
#include "engine/fields/Owned.h"
#include "engine/input/Binding.h"
#include "engine/input/Interaction.h"

namespace engine {

class ActionMap;
class Device;
class InputAction;

/// Buttons are performed when they are pressed. Values (a stick, the wheel, four keys) are performed on every
/// change until they are at rest.
enum class ActionKind { Button, Value };

/// An action as the file describes it.
struct ActionRecord {
    std::string name;
    ActionKind kind = ActionKind::Button;
    Owned<Interaction> interaction;
    std::vector<Binding> bindings;

    BOOST_DESCRIBE_CLASS(ActionRecord, (), (name, kind, interaction, bindings), (), ())
};

/// What an action tells its listeners.
struct ActionEvent {
    InputAction& action;
    ActionPhase phase;
    Ref<Device> device;  // null if it has just been disconnected
    Control control;     // that triggered the action
    int binding;         // the index of the control's binding
    double time;
    glm::vec2 value;

    float Float() const { return value.x; }
};

/// Something that the player can do, with whatever control.
class InputAction final : public Tracked, private InteractionContext {
public:
    InputAction(ActionMap& map, ActionRecord& record) : map(map), record(record) {}

    const std::string& Name() const { return record.name; }
    ActionMap& Map() const { return map; }
    const std::vector<Binding>& Bindings() const { return record.bindings; }
    /// The first binding for this control scheme, or -1.
    int FindBinding(std::string_view scheme) const;
    /// Null if the action has no interaction, or one of another class.
    template <class T>
    const T* GetInteraction() const {
        return dynamic_cast<const T*>(record.interaction.Get());
    }

    bool IsEnabled() const { return phase != ActionPhase::Disabled; }
    /// A button that is held when its action is enabled has to be pressed again. Disabling an action while
    /// its control is held cancels it at once.
    void SetEnabled(bool value);

    ActionPhase Phase() const override { return phase; }
    /// The current value; 0 while disabled.
    glm::vec2 Value() const { return value; }

    // Started comes first. A press is performed at once, a hold later or never; each ends by being canceled.
    Multicast<ActionEvent> OnStarted;
    Multicast<ActionEvent> OnPerformed;
    Multicast<ActionEvent> OnCanceled;

private:
    bool IsActuated(float pressPoint = 0) const override;
    double Time() const override;
    void Start() override;
    void Perform() override;
    void Cancel() override;
    void SetTimeout(double seconds) override;
    bool IsTimedOut() const override;

    void ControlChanged(Device* changed, Control control);
    void ControlsRead();
    void ReadControls(const Device* changed, Control changedControl);
    void Process(bool hasChanged);
    void Notify(ActionPhase next, const Multicast<ActionEvent>& event);

    static constexpr double never = std::numeric_limits<double>::infinity();

    ActionMap& map;
    ActionRecord& record;
    ActionPhase phase = ActionPhase::Disabled;
    glm::vec2 value{0};
    Ref<Device> device;  // that triggers the action
    Control control;
    int binding = -1;
    double timeout = never;
    bool isNew = false;          // enabled since the devices were read
    bool awaitsRelease = false;  // held since before it was enabled
};

}  // namespace engine
