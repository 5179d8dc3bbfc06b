#pragma once

#include "engine/objects/Component.h"
#include "engine/ui/SelectionRim.h"
#include "game/catalog/GameFlags.h"
#include "game/flow/GameInput.h"
#include "input/SelectionRoots.h"
#include "input/UIInputLabelsLibrary.h"
#include "input/actions/InputHookup.h"
#include "input/haptics/RumbleDevices.h"
#include "input/haptics/RumbleLibrary.h"

namespace engine {
class Device;
class InputActions;
struct Finger;
}  // namespace engine

namespace quib {

class AndroidRumbler;
class GameUserSettings;
class GamepadRumbler;
class MenuStack;

/// Follows what the player has in hand, and tells when that changes. It belongs to the global scene.
///
///     WhileEnabled(InputManager::Main()->OnCurrentInputTypeChanged, &Hint::InputTypeChanged);
///
/// It also hears the keys that mean the same everywhere: those for the menu, for going back and for cheats.
class InputManager : public Component, public GameInput {
public:
    InputManager();
    ~InputManager() override;

    static constexpr int order = -50;

    static constexpr std::string_view ControlSchemeTouch = "Touch";
    static constexpr std::string_view ControlSchemeGamepad = "Gamepad";
    static constexpr std::string_view ControlSchemeKeyboard = "MouseAndKeyboard";
    /// By this name bindings say what they are for.
    static std::string_view ControlSchemeForInputType(InputType type);

    /// The one of the game, or none.
    static InputManager* Main();

    /// Undefined until a device is used or the player's settings are there.
    InputType CurrentInputType() const { return currentInputType; }
    bool UsingGamepad() const { return currentInputType == InputType::Gamepad; }
    bool UsingTouch() const { return currentInputType == InputType::Touch; }
    bool UsingKeyboard() const { return currentInputType == InputType::MouseAndKeyboard; }
    /// The one last used, or none.
    Device* CurrentDevice() const { return currentDevice.Get(); }

    /// The player presses keys for what others do with the mouse. Merely going on in a talk with one doesn't
    /// count if the mouse was used before.
    bool SteersWithKeys() const { return steersWithKeys; }

    Multicast<InputType, InputType> OnCurrentInputTypeChanged;  // from, to
    Multicast<Device*, Device*> OnCurrentDeviceChanged;         // likewise
    /// For displays that depend on more than the type: makes all listeners look again.
    void ForceTriggerInputTypeChange();

    /// Everything that the player can do; or none.
    const InputActions* Controls() const { return controls.Get(); }

    void SetMenus(MenuStack* value);

    IInputSubManager* SubManager() const override { return subManager.Get(); }
    void SetSubManager(IInputSubManager* value) override { subManager = value; }

    InputTypeMask GetAvailableTutorials() const override;
    /// For which controls the game explains itself. Undefined as long as the player has not chosen any.
    InputType TutorialInputType() const;

    // Each menu names itself while it is open, and the controls that may be selected first. Gamepads and keys
    // find their selection in the topmost one.

    void PushSelectionRoot(Object& root, SelectionRoots::Controls defaultSelection = {},
                           bool confirmsFirst = false);
    void SetDefaultSelection(const Object& root, SelectionRoots::Controls defaultSelection);
    void PopSelectionRoot(const Object& root) { selectionRoots.Pop(root); }
    void RestoreSelection();

    /// For a control that does something of its own when the player goes back. Otherwise the top menu closes
    /// after the UI events of this frame.
    void SetCancelHandled() { cancelButtonState = CancelButtonState::Handled; }

    /// A button is held to skip something: how long that takes, and whether it was held to the end.
    Multicast<float> OnSkipHoldBegin;
    Multicast<bool> OnSkipHoldEnd;
    void TriggerSkipHoldBegin(float holdDuration) { OnSkipHoldBegin(holdDuration); }
    void TriggerSkipHoldEnd(bool success) { OnSkipHoldEnd(success); }

    /// Lets the player feel one of the usual things, if the game runs with its input manager.
    static void Rumble(RumbleLibrary::Preset preset, float strengthFactor = 1);
    /// The devices that can rumble, and those that do now.
    RumbleDevices& Rumblers() { return rumblers; }

    Ref<RumbleLibrary> rumbles;
    Ref<UIInputLabelsLibrary> labels;  // what the player's buttons look like

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    enum class CancelButtonState { None, Performed, Handled };

    void ConnectActions();
    void UserSettingsLoaded(const GameUserSettings& settings);
    void SetCurrentInputType(InputType value);
    void SetCurrentDevice(Device* value);

    void AnyActionTriggered(const ActionEvent& event);
    void PointerMoved(const ActionEvent& event);
    void FingerDown(const Finger& finger);

    void NavigatePerformed(const ActionEvent&) { needsSelection = true; }
    void SubmitPerformed(const ActionEvent&);
    void MenuPerformed(const ActionEvent&);
    void CancelStarted(const ActionEvent&) { cancelButtonState = CancelButtonState::None; }
    void CancelPerformed(const ActionEvent&);
    void DebugMenuPerformed(const ActionEvent&);

    void AddRumblers();

    void UpdateSelection();
    void CloseMenuOnCancel();
    void UpdateDragThreshold();

    Ref<InputActions> controls;  // all that the player can do: any of it tells what is in hand
    ActionReference menu, cancel, debugMenu, navigate, submit, pointerDelta;
    float pointerActivationSpeed = 10;  // pixels a second; a mouse that is only touched isn't in hand
    float dragThresholdInches = 0.13f;
    std::vector<SelectionRim::Ring> selectionRim;  // what keys and gamepads have selected
    GameMode selectOpensDebugInModes = GameMode::None;
    InputTypeMask availableTutorials = InputTypeMask::All;  // that the game has
    InputType fallbackTutorial = InputType::Gamepad;

    InputHookup hookup;
    Ref<ActionMap> uiActionMap;
    Ref<MenuStack> menus;
    Ref<IInputSubManager> subManager;

    InputType currentInputType = InputType::Undefined;
    Ref<Device> currentDevice;
    bool steersWithKeys = false;
    bool hasUsedMouse = false;

    SelectionRoots selectionRoots;
    Ref<Object> lastSelection;    // in the frame before
    bool needsSelection = false;  // a gamepad or keys are in hand; pointers use what they lie on

    RumbleDevices rumblers;
    Ref<GamepadRumbler> gamepadRumbler;
    std::unique_ptr<AndroidRumbler> phoneRumbler;

    CancelButtonState cancelButtonState = CancelButtonState::None;
    Identity canceledMenu;  // that was on top when the button was pressed

    BOOST_DESCRIBE_CLASS(InputManager, (Component), (rumbles, labels), (),
                         (controls, menu, cancel, debugMenu, navigate, submit, pointerDelta,
                          pointerActivationSpeed, dragThresholdInches, selectionRim, selectOpensDebugInModes,
                          availableTutorials, fallbackTutorial))
};

}  // namespace quib
