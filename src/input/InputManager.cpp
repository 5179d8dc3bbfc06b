/*
 * Works out from actions, pointer movements and finger touches which input type and device the
 * player is using, and tells the rumblers and listeners when that changes. The same events decide
 * whether the UI needs a selection. Event handlers note this need and the cancel key, and OnFrame
 * acts on both after the UI events. The first instance becomes Main, and enabling it connects the
 * actions and takes over the player's settings, either at once or when they are loaded.
 */
#include "input/InputManager.h"

#include <cmath>
#include <glm/geometric.hpp>
#include <stdexcept>

#include "core/events/Invoke.h"
#include "core/objects/InstanceOf.h"
#include "core/ui/ScreenSizes.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "engine/input/Devices.h"
#include "engine/input/Fingers.h"
#include "engine/input/InputActions.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/UiInput.h"
#include "game/catalog/Catalog.h"
#include "game/save/SettingsKeeper.h"
#include "input/InputNames.h"
#include "input/MenuStack.h"
#include "input/haptics/AndroidRumbler.h"
#include "input/haptics/GamepadRumbler.h"

namespace quib {

REGISTER_COMPONENT(InputManager)

InputManager::InputManager() = default;
// Defined here, where AndroidRumbler is a complete type, because the unique_ptr in phoneRumbler
// has to be able to delete it.
InputManager::~InputManager() = default;

InputManager* InputManager::Main() {
    return InstanceOf<InputManager>().Get();
}

std::string_view InputManager::ControlSchemeForInputType(InputType type) {
    switch (type) {
        case InputType::Touch: return ControlSchemeTouch;
        case InputType::Gamepad: return ControlSchemeGamepad;
        case InputType::MouseAndKeyboard: return ControlSchemeKeyboard;
        case InputType::Undefined: break;
    }
    // Undefined ends up here too, so callers must pass a real input type.
    throw std::invalid_argument("ControlSchemeForInputType: Invalid input type: " +
                                std::to_string(int(type)));
}

void InputManager::OnCreated() {
    Ref<InputManager>& main = InstanceOf<InputManager>();
    // The instance that came first stays Main. A later one leaves before it can replace it.
    if (main) {
        LogWarning("Multiple InputManager instances. ('{0}' and '{1}'.)", Owner().Path(),
                   main->Owner().Path());
        SetEnabled(false);
        return Destroy();
    }
    main = this;
}

void InputManager::OnEnabled() {
    ConnectActions();
    if (controls)
        for (const auto& map : controls->Maps())
            WhileEnabled(map->OnTriggered, &InputManager::AnyActionTriggered);
    WhileEnabled(World::Current().Part<Fingers>().OnDown, &InputManager::FingerDown);
    WhileEnabled(World::Current().Part<Screen>().OnChanged, &InputManager::UpdateDragThreshold);
    // The event only reports later changes, so the threshold is also set once now.
    UpdateDragThreshold();
    if (!selectionRim.empty()) World::Current().Part<SelectionRim>().rings = selectionRim;
    AddRumblers();
    auto& keeper = SettingsKeeper::Current();
    WhileEnabled(keeper.OnLoaded, &InputManager::UserSettingsLoaded);
    // The settings may have been loaded before this was enabled, and then OnLoaded has already
    // been raised.
    if (const GameUserSettings* settings = keeper.UserSettings()) UserSettingsLoaded(*settings);
}

void InputManager::ConnectActions() {
    // The Connect calls fill this in. Clearing it first keeps a map from an earlier enabling from
    // being used again.
    uiActionMap = nullptr;
    hookup.Connect(menu, uiActionMap, "menu").ToPerformed(this, &InputManager::MenuPerformed);
    hookup.Connect(cancel, uiActionMap, "cancel")
        .ToStarted(this, &InputManager::CancelStarted)
        .ToPerformed(this, &InputManager::CancelPerformed);
    hookup.Connect(debugMenu, uiActionMap, "debugMenu").ToPerformed(this, &InputManager::DebugMenuPerformed);
    hookup.Connect(navigate, uiActionMap, "navigate").ToPerformed(this, &InputManager::NavigatePerformed);
    hookup.Connect(submit, uiActionMap, "submit").ToPerformed(this, &InputManager::SubmitPerformed);
    hookup.Connect(pointerDelta, uiActionMap, "pointerDelta").ToPerformed(this, &InputManager::PointerMoved);
    if (uiActionMap) uiActionMap->SetEnabled(true);
    World::Current().Part<UiInput>().SetActions(uiActionMap.Get());
}

void InputManager::OnDisabled() {
    hookup.Clear();
    World::Current().Part<UiInput>().SetActions(nullptr);
    if (uiActionMap) uiActionMap->SetEnabled(false);
}

// Input types

void InputManager::UserSettingsLoaded(const GameUserSettings& settings) {
    // Set before the check below, so that the strength also applies when settings are loaded while
    // a device is already in use.
    Rumbler::Current().strength = settings.RumbleStrength();
    // The player's preference counts until a device is used.
    if (currentInputType != InputType::Undefined) return;
    InputType preferred = settings.PreferredInputType();
    // Without a gamepad, keeping this preference would lock the cursor of a player who has only a
    // mouse.
    if (preferred == InputType::Gamepad && !World::Current().Part<Devices>().Has(DeviceKind::Gamepad))
        preferred = Rumbler::Current().IsOnPhone() ? InputType::Touch : InputType::MouseAndKeyboard;
    SetCurrentInputType(preferred);
}

void InputManager::SetCurrentInputType(InputType value) {
    // The handlers call this for every input, so listeners must hear only of real changes.
    if (currentInputType == value) return;
    const InputType before = std::exchange(currentInputType, value);
    // Keys share their input type with the mouse, so for them TakeKeys sets this instead.
    if (value == InputType::Gamepad) needsSelection = true;
    // An unused cursor would highlight whatever is under it.
    World::Current().Part<Devices>().SetCursorLocked(value != InputType::MouseAndKeyboard);
    rumblers.SetInputType(value);
    InvokeWithCatch(OnCurrentInputTypeChanged, before, value);
    InvokeWithCatch(World::Current().Part<InputNames>().OnInputNamesUpdated);
}

void InputManager::SetCurrentDevice(Device* value) {
    if (currentDevice == value) return;
    Device* before = std::exchange(currentDevice, value).Get();
    // Changing to a keyboard, a mouse or null leaves the last gamepad as the rumble target.
    if (value && value->Kind() == DeviceKind::Gamepad && gamepadRumbler)
        gamepadRumbler->SetRumbleTarget(value);
    InvokeWithCatch(OnCurrentDeviceChanged, before, value);
}

void InputManager::ForceTriggerInputTypeChange() {
    // Both arguments are the same here, so a listener must not skip its update because they are
    // equal.
    OnCurrentInputTypeChanged(currentInputType, currentInputType);
    OnCurrentDeviceChanged(CurrentDevice(), CurrentDevice());
}

void InputManager::AnyActionTriggered(const ActionEvent& event) {
    // An event without a binding can't tell which input type it belongs to.
    if (event.phase != ActionPhase::Performed || event.binding < 0) return;
    const Binding& binding = event.action.Bindings()[event.binding];
    // The order matters for a binding with several schemes: one for both touch and mouse counts as
    // touch.
    for (InputType type : {InputType::Touch, InputType::Gamepad, InputType::MouseAndKeyboard}) {
        if (!binding.IsFor(ControlSchemeForInputType(type))) continue;
        const bool isKey = event.device && event.device->Kind() == DeviceKind::Keyboard;
        // A key steers if its binding has directions or its action is outside the "Menus" map. A
        // plain key in "Menus" sets prefersKeys only while the mouse is unused. The exchange below
        // comes last in its condition, so it runs only for keys that count, and listeners are
        // notified only when the value turns true.
        const bool steers = !binding.up.empty() || event.action.Map().Name() != "Menus";
        SetCurrentInputType(type);
        SetCurrentDevice(event.device.Get());
        // Lessons depend on prefersKeys, too.
        if (isKey && (steers || !hasUsedMouse) && !std::exchange(prefersKeys, true))
            InvokeWithCatch(OnCurrentDeviceChanged, CurrentDevice(), CurrentDevice());
        return;
    }
}

void InputManager::PointerMoved(const ActionEvent& event) {
    // Dividing by the frame time makes the limit independent of the frame rate: 1 pixel in a frame
    // of 0.02 seconds is a speed of 50, above the default limit of 10.
    const float speed = glm::length(event.value) / World::Current().time.Delta();
    // The negated form also turns away NaN, which results from no movement in a frame of zero
    // length.
    if (!(speed > pointerActivationSpeed)) return;
    const bool isMouse = event.control.kind == DeviceKind::Mouse;
    if (!isMouse && event.control.kind != DeviceKind::Touchscreen) return;
    needsSelection = false;
    if (isMouse) {
        // This is never reset. From now on only keys that steer can set prefersKeys again.
        hasUsedMouse = true;
        prefersKeys = false;
    }
    SetCurrentInputType(isMouse ? InputType::MouseAndKeyboard : InputType::Touch);
    SetCurrentDevice(event.device.Get());
}

void InputManager::FingerDown(const Finger& finger) {
    needsSelection = false;
    // A negative index stands for the mouse, which also produces finger events.
    SetCurrentInputType(finger.index < 0 ? InputType::MouseAndKeyboard : InputType::Touch);
}

InputTypeMask InputManager::GetAvailableTutorials() const {
    const auto& devices = World::Current().Part<Devices>();
    InputTypeMask present = InputTypeMask::None;
    if (devices.Has(DeviceKind::Touchscreen)) present = present | InputTypeMask::Touch;
    if (devices.Has(DeviceKind::Gamepad)) present = present | InputTypeMask::Gamepad;
    // A phone doesn't count as having mouse and keyboard, even if both are connected.
    if (devices.Has(DeviceKind::Mouse) && devices.Has(DeviceKind::Keyboard) &&
        !Rumbler::Current().IsOnPhone())
        present = present | InputTypeMask::MouseAndKeyboard;
    const InputTypeMask available = availableTutorials & present;
    // The fallback may need a device that isn't there. If the game only has a gamepad tutorial and
    // the player only a touchscreen, nothing is in common, and the default fallback still gives
    // Gamepad.
    return available == InputTypeMask::None ? ToFlag(fallbackTutorial) : available;
}

InputType InputManager::TutorialInputType() const {
    const GameUserSettings* settings = SettingsKeeper::Current().UserSettings();
    const InputType preferred = settings ? settings->PreferredInputType() : InputType::Undefined;
    const InputTypeMask available = GetAvailableTutorials();
    // Undefined also covers settings that aren't loaded yet.
    if (preferred == InputType::Undefined || HasAny(available, ToFlag(preferred))) return preferred;
    // The mask alone doesn't prove that there is a gamepad, as it may hold just the fallback.
    // Therefore the devices are asked again.
    if (HasAny(available, InputTypeMask::Gamepad) &&
        World::Current().Part<Devices>().Has(DeviceKind::Gamepad))
        return InputType::Gamepad;
    if (HasAny(available, InputTypeMask::Touch) && Rumbler::Current().IsOnPhone()) return InputType::Touch;
    if (HasAny(available, InputTypeMask::MouseAndKeyboard)) return InputType::MouseAndKeyboard;
    return fallbackTutorial;
}

void InputManager::AddRumblers() {
    // Kept when disabled, so that enabling this again doesn't add a second component.
    if (!gamepadRumbler) gamepadRumbler = &Owner().Add<GamepadRumbler>();
    rumblers.AddRumbleDevice(*gamepadRumbler, InputTypeMask::Gamepad, 0);
    Vibrator* vibrator = Vibrator::Main();
    if (!vibrator) return;
    if (!phoneRumbler) phoneRumbler = std::make_unique<AndroidRumbler>(*vibrator);
    rumblers.AddRumbleDevice(*phoneRumbler, InputTypeMask::Touch, 0);
}

void InputManager::Rumble(RumbleLibrary::Preset preset, float strengthFactor) {
    const InputManager* main = Main();
    if (main && main->rumbles) main->rumbles->Play(preset, strengthFactor);
}

// Runs each frame, after the UI events.

void InputManager::OnFrame() {
    UpdateSelection();
    CloseMenuOnCancel();
}

void InputManager::UpdateDragThreshold() {
    // Rounded to whole pixels: at 96 pixels per inch, the default of 0.13 inches gives 12.48, so
    // 12.
    World::Current().Part<EventSystem>().dragThreshold =
        std::nearbyint(InchesToPixels(dragThresholdInches, 96));
}

// Selection. It only changes here, after the UI events. So a player who picks up a gamepad first sees what is
// selected, instead of pressing it unseen with the same button.

void InputManager::UpdateSelection() {
    auto& events = World::Current().Part<EventSystem>();
    // The UI events may have moved the selection since the last frame. It is remembered before the
    // code below can clear it, so that keys can later go on from there.
    if (Object* selected = events.Selected(); selected && lastSelection != selected)
        selectionRoots.Remember(*selected);
    if (!needsSelection)
        events.Select(nullptr);
    else if (!selectionRoots.IsEmpty() && !SelectionRoots::IsSelectionValid())
        selectionRoots.Restore();
    // Taken after our own changes, so that the next frame doesn't mistake them for the player's.
    lastSelection = events.Selected();
}

void InputManager::TakeKeys() {
    needsSelection = true;
    World::Current().Part<UiInput>().RestMouse();
}

/// On the title it is obvious what this press would activate.
void InputManager::SubmitPerformed(const ActionEvent&) {
    TakeKeys();
    if (!SelectionRoots::IsSelectionValid()) selectionRoots.SelectDefaultToConfirm();
}

void InputManager::PushSelectionRoot(Object& root, SelectionRoots::Controls defaultSelection,
                                     bool confirmActivatesDefault) {
    // Has to be checked before the controls are moved away in the next line.
    const bool hasDefault = !defaultSelection.empty();
    selectionRoots.Push(root, std::move(defaultSelection), confirmActivatesDefault);
    if (hasDefault && needsSelection) RestoreSelection();
}

void InputManager::SetDefaultSelection(const Object& root, SelectionRoots::Controls defaultSelection) {
    selectionRoots.SetDefault(root, std::move(defaultSelection));
    if (needsSelection) RestoreSelection();
}

void InputManager::RestoreSelection() {
    selectionRoots.Restore();
    // Otherwise UpdateSelection would treat the restored control as a new choice.
    lastSelection = World::Current().Part<EventSystem>().Selected();
}

// Keys that work everywhere

void InputManager::SetMenus(MenuStack* value) {
    // Null is allowed: the key handlers check for it and then open or close nothing.
    menus = value;
}

void InputManager::MenuPerformed(const ActionEvent&) {
    // The sub-manager comes first. If it uses the press, neither the selection nor the cancel
    // state changes.
    if (subManager && subManager->PerformMenuAction()) return;
    TakeKeys();
    // If the same press also triggers cancel, it must not close a further menu at the end of the
    // frame.
    SetCancelHandled();
    if (!menus) return;
    const auto top = menus->LookAtTop();
    // A closable top menu is closed. If the top can't be closed, the main menu opens over it
    // unless it is locking, and then the press does nothing.
    if (top && top->isClosable)
        menus->CloseTop();
    else if (!top || !top->isLocking)
        menus->OpenMain();
}

void InputManager::CancelPerformed(const ActionEvent&) {
    // The state goes from None to Performed to Handled, and CancelStarted resets it for the next
    // press. If a control has already called SetCancelHandled during this press, its claim stands.
    if (cancelButtonState != CancelButtonState::None) return;
    cancelButtonState = CancelButtonState::Performed;
    const auto top = menus ? menus->LookAtTop() : std::nullopt;
    // With no menu open this is an empty identity, so a menu that opens later in the same frame
    // doesn't match it and stays open.
    canceledMenu = top ? top->menu : Identity();
}

/// Closes the menu only if it was already on top when the button was pressed.
void InputManager::CloseMenuOnCancel() {
    if (cancelButtonState != CancelButtonState::Performed) return;
    // Uses up the press even if nothing can be closed. Otherwise it would stay pending and could
    // close the menu in a later frame.
    SetCancelHandled();
    const auto top = menus ? menus->LookAtTop() : std::nullopt;
    if (top && top->isClosable && top->menu == canceledMenu) menus->CloseTop();
}

void InputManager::DebugMenuPerformed(const ActionEvent&) {
    const auto top = menus ? menus->LookAtTop() : std::nullopt;
    // The cheats open only from another menu, so without one the key does nothing.
    if (!top) return;
    // Closing works in every game mode; only opening depends on selectOpensDebugInModes.
    if (top->isCheats)
        menus->CloseTop();
    else if (Catalog::Includes(selectOpensDebugInModes))
        menus->OpenCheats();
}

}  // namespace quib
