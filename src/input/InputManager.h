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

/// Keeps track of which device the player is using, and raises events when it changes. Part of the global
/// scene.
///
///     WhileEnabled(InputManager::Main()->OnCurrentInputTypeChanged, &Hint::InputTypeChanged);
///
/// Also handles the keys that work everywhere: menu, back and cheats.
class InputManager : public Component, public GameInput {
public:
    InputManager();
    ~InputManager() override;

    static constexpr int order = -50;

    static constexpr std::string_view ControlSchemeTouch = "Touch";
    static constexpr std::string_view ControlSchemeGamepad = "Gamepad";
    static constexpr std::string_view ControlSchemeKeyboard = "MouseAndKeyboard";
    /// The name by which bindings refer to an input type.
    static std::string_view ControlSchemeForInputType(InputType type);

    /// May be null.
    static InputManager* Main();

    /// Undefined until a device is used or the player's settings are loaded.
    InputType CurrentInputType() const { return currentInputType; }
    bool UsingGamepad() const { return currentInputType == InputType::Gamepad; }
    bool UsingTouch() const { return currentInputType == InputType::Touch; }
    bool UsingKeyboard() const { return currentInputType == InputType::MouseAndKeyboard; }
    /// The device used last, or null.
    Device* CurrentDevice() const { return currentDevice.Get(); }

    /// Whether the player uses keys for things that could be done with the mouse. If the mouse was used
    /// before, pressing a key to continue a dialogue doesn't count.
    bool PrefersKeys() const { return prefersKeys; }

    Multicast<InputType, InputType> OnCurrentInputTypeChanged;  // from, to
    Multicast<Device*, Device*> OnCurrentDeviceChanged;         // likewise
    /// Notifies all listeners as if the input type had changed, for displays that depend on more than the
    /// type.
    void ForceTriggerInputTypeChange();

    /// All of the player's actions; may be null.
    const InputActions* Controls() const { return controls.Get(); }

    void SetMenus(MenuStack* value);

    IInputSubManager* SubManager() const override { return subManager.Get(); }
    void SetSubManager(IInputSubManager* value) override { subManager = value; }

    InputTypeMask GetAvailableTutorials() const override;
    /// The input type the tutorial should explain. Undefined if the player hasn't chosen one.
    InputType TutorialInputType() const;

    // Each menu registers itself while open, with the controls that may be selected first. Keys and gamepads
    // select something in the topmost one.

    void PushSelectionRoot(Object& root, SelectionRoots::Controls defaultSelection = {},
                           bool confirmActivatesDefault = false);
    void SetDefaultSelection(const Object& root, SelectionRoots::Controls defaultSelection);
    void PopSelectionRoot(const Object& root) { selectionRoots.Pop(root); }
    void RestoreSelection();
    /// Lets keys and gamepads go on from this control, which the mouse has used.
    void RememberSelection(Object& selection) { selectionRoots.Remember(selection); }

    /// Call this from a control that handles the back button itself. Otherwise the top menu closes after this
    /// frame's UI events.
    void SetCancelHandled() { cancelButtonState = CancelButtonState::Handled; }

    /// Raised while a button is held to skip something: the time it takes, and whether it was held to the
    /// end.
    Multicast<float> OnSkipHoldBegin;
    Multicast<bool> OnSkipHoldEnd;
    void TriggerSkipHoldBegin(float holdDuration) { OnSkipHoldBegin(holdDuration); }
    void TriggerSkipHoldEnd(bool success) { OnSkipHoldEnd(success); }

    /// Plays one of the standard rumble patterns, if there is an input manager.
    static void Rumble(RumbleLibrary::Preset preset, float strengthFactor = 1);
    /// All devices that can rumble.
    RumbleDevices& Rumblers() { return rumblers; }

    Ref<RumbleLibrary> rumbles;
    Ref<UIInputLabelsLibrary> labels;  // pictures of the player's buttons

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

    void TakeKeys();
    void NavigatePerformed(const ActionEvent&) { TakeKeys(); }
    void SubmitPerformed(const ActionEvent&);
    void MenuPerformed(const ActionEvent&);
    void CancelStarted(const ActionEvent&) { cancelButtonState = CancelButtonState::None; }
    void CancelPerformed(const ActionEvent&);
    void DebugMenuPerformed(const ActionEvent&);

    void AddRumblers();

    void UpdateSelection();
    void CloseMenuOnCancel();
    void UpdateDragThreshold();

    Ref<InputActions> controls;  // all of the player's actions; any of them reveals the device in use
    ActionReference menu, cancel, debugMenu, navigate, submit, pointerDelta;
    float pointerActivationSpeed = 10;  // in pixels per second; ignores a mouse that is merely touched
    float dragThresholdInches = 0.13f;
    std::vector<SelectionRim::Ring> selectionRim;  // marks what keys and gamepads have selected
    GameMode selectOpensDebugInModes = GameMode::None;
    InputTypeMask availableTutorials = InputTypeMask::All;  // tutorials the game has
    InputType fallbackTutorial = InputType::Gamepad;

    InputHookup hookup;
    Ref<ActionMap> uiActionMap;
    Ref<MenuStack> menus;
    Ref<IInputSubManager> subManager;

    InputType currentInputType = InputType::Undefined;
    Ref<Device> currentDevice;
    bool prefersKeys = false;
    bool hasUsedMouse = false;

    SelectionRoots selectionRoots;
    Ref<Object> lastSelection;    // in the previous frame
    bool needsSelection = false;  // true for keys and gamepads; pointers need no selection

    RumbleDevices rumblers;
    Ref<GamepadRumbler> gamepadRumbler;
    std::unique_ptr<AndroidRumbler> phoneRumbler;

    CancelButtonState cancelButtonState = CancelButtonState::None;
    Identity canceledMenu;  // the top menu when the button was pressed

    BOOST_DESCRIBE_CLASS(InputManager, (Component), (rumbles, labels), (),
                         (controls, menu, cancel, debugMenu, navigate, submit, pointerDelta,
                          pointerActivationSpeed, dragThresholdInches, selectionRim, selectOpensDebugInModes,
                          availableTutorials, fallbackTutorial))
};

}  // namespace quib
