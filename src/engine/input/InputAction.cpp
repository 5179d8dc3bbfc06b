/*
 * Turns changes of controls into the phases of an action. ControlChanged reads all bindings on all
 * devices, picks the strongest and passes the result to Process; ControlsRead calls Process again
 * when time alone may have changed something. Process leaves the decision to the interaction if
 * there is one, and otherwise starts, performs and cancels by itself. Start, Perform and Cancel
 * move the phase on, and Notify tells the listeners of the action and then those of its map.
 */
#include "engine/input/InputAction.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <tuple>

#include "engine/basics/Time.h"
#include "engine/frame/Raise.h"
#include "engine/input/ActionMap.h"
#include "engine/input/Devices.h"

namespace engine {

int InputAction::FindBinding(std::string_view scheme) const {
    auto found = std::ranges::find_if(record.bindings, [&](const Binding& one) { return one.IsFor(scheme); });
    return found == record.bindings.end() ? -1 : int(found - record.bindings.begin());
}

void InputAction::SetEnabled(bool isWanted) {
    if (IsEnabled() == isWanted) return;
    auto& devices = World::Current().Part<Devices>();
    if (isWanted) {
        devices.OnControlChanged.Subscribe(this, &InputAction::ControlChanged);
        devices.OnControlsRead.Subscribe(this, &InputAction::ControlsRead);
        // Set before the controls are read, because IsActuated depends on the phase.
        phase = ActionPhase::Waiting;
        // A stick that is already tilted sends no change, so the next ControlsRead processes the
        // action once in any case.
        isNew = true;
        ReadControls(nullptr, {});
        awaitsRelease = (record.kind == ActionKind::Button || record.interaction) && IsActuated();
    } else {
        devices.OnControlChanged.Unsubscribe(this, &InputAction::ControlChanged);
        devices.OnControlsRead.Unsubscribe(this, &InputAction::ControlsRead);
        // Cleared before Cancel, so that the listeners to it are told a value of 0.
        value = {0, 0};
        Cancel();
        // Comes last, since Cancel does nothing in a disabled action and leaves an active one
        // waiting.
        phase = ActionPhase::Disabled;
    }
}

void InputAction::ControlChanged(Device* changed, Control changedControl) {
    // An earlier listener to this change may have disabled it.
    if (!IsEnabled()) return;
    if (std::ranges::none_of(record.bindings, [&](const Binding& one) { return one.Uses(changedControl); }))
        return;
    glm::vec2 before = value;
    ReadControls(changed, changedControl);
    // Two equal motions in a row leave the value as it was, but are still two movements.
    Process(value != before || changedControl.Type() == ControlType::Motion);
}

void InputAction::ControlsRead() {
    if (!IsEnabled() || (!isNew && !IsTimedOut())) return;
    isNew = false;
    Process(false);
}

/// If several controls are held, the one pressed hardest counts, then the latest.
void InputAction::ReadControls(const Device* changed, Control changedControl) {
    // Compared from left to right: strength, whether it has just changed, whether it was chosen
    // before. With one key held at 1, a second key at 1 wins as the changed one, and stays chosen
    // when something else changes.
    std::tuple<float, bool, bool> strongest{0, false, false};
    value = {0, 0};
    Ref<Device> previous = device;
    int previousBinding = binding;
    for (const auto& one : World::Current().Part<Devices>().Connected()) {
        for (size_t i = 0; i < record.bindings.size(); ++i) {
            const Binding& candidate = record.bindings[i];
            glm::vec2 read = candidate.Read(*one);
            // Capped at 1, so that a mouse movement of 20 doesn't outweigh a key that is fully
            // pressed.
            std::tuple strength(std::min(1.0f, glm::length(read)),
                                one.get() == changed && candidate.Uses(changedControl),
                                previous == one.get() && previousBinding == int(i));
            // If nothing is held, device, control and binding keep their last values. The canceled
            // event thus names the control that was let go.
            if (read == glm::vec2(0) || strength <= strongest) continue;
            strongest = strength;
            value = read;
            device = one.get();
            control = candidate.HeldControl(*one);
            binding = int(i);
        }
    }
}

void InputAction::Process(bool hasChanged) {
    // Once the control has been let go, this stays false until the action is enabled again.
    if (awaitsRelease) awaitsRelease = IsActuated();
    if (awaitsRelease) return;
    if (record.interaction) return record.interaction->Process(*this);

    bool isButton = record.kind == ActionKind::Button;
    bool isHeld = isButton ? IsActuated() : value != glm::vec2(0);
    if (phase == ActionPhase::Waiting && isHeld) {
        Start();
        Perform();
    } else if (phase == ActionPhase::Performed && !isHeld) {
        Cancel();
    } else if (phase == ActionPhase::Performed && !isButton && hasChanged) {
        Perform();
    }
}

bool InputAction::IsActuated(float pressPoint) const {
    // The default press point is 0.5, and an active action then holds on down to 0.375. An
    // interaction that passes 0 gets the default.
    if (pressPoint <= 0) pressPoint = 0.5f;
    // A trigger that trembles at the press point doesn't fire in bursts.
    if (phase != ActionPhase::Waiting) pressPoint *= 0.75f;
    return glm::length(value) >= pressPoint;
}

double InputAction::Time() const {
    return World::Current().time.Exact(Clock::Unscaled);
}

// Any listener may disable the action, so each step checks the phase.

void InputAction::Start() {
    if (phase == ActionPhase::Waiting) Notify(ActionPhase::Started, OnStarted);
}

void InputAction::Perform() {
    if (phase == ActionPhase::Started || phase == ActionPhase::Performed)
        Notify(ActionPhase::Performed, OnPerformed);
}

void InputAction::Cancel() {
    if (phase != ActionPhase::Started && phase != ActionPhase::Performed) return;
    timeout = never;
    if (record.interaction) record.interaction->Reset();
    Notify(ActionPhase::Canceled, OnCanceled);
    // A listener may have disabled the action meanwhile, and then it has to stay disabled.
    if (phase == ActionPhase::Canceled) phase = ActionPhase::Waiting;
}

void InputAction::Notify(ActionPhase next, const Multicast<ActionEvent>& event) {
    phase = next;
    // Made once, so that the map's listeners get the same event even if an earlier listener has
    // changed the action.
    ActionEvent said{*this, next, device, control, binding, Time(), value};
    Raise(event, Name(), said);
    Raise(map.OnTriggered, Name(), said);
}

void InputAction::SetTimeout(double seconds) {
    // Checked because a listener to OnStarted may have ended the action, and a timeout set now
    // would outlive it.
    if (phase == ActionPhase::Started || phase == ActionPhase::Performed) timeout = Time() + seconds;
}

bool InputAction::IsTimedOut() const {
    // Without a timeout this compares with infinity and is false.
    return Time() >= timeout - Time::tolerance;
}

}  // namespace engine
