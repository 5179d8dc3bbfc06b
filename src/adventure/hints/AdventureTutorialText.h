#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "engine/objects/Component.h"
#include "input/InputManager.h"

namespace quib {

class GameSave;
class IInteractive;

/// A hint about the controls in use. Disappears for good once the player has done what it says. Attach it
/// beside a CanvasGroup.
class AdventureTutorialText : public Component {
public:
    enum class ActionType { Undefined = 0, Run = 1, Interact = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(ActionType, Undefined, Run, Interact)

    static constexpr auto IdentifierPrefix = "Tuto_";  // of the flag in the saved game

protected:
    void OnEnabled() override;

private:
    void SaveLoaded(GameSave& save);
    void InputTypeChanged(InputType, InputType) { Show(); }
    void DeviceChanged(Device*, Device*) { Show(); }
    void MenusCapture(bool) { Show(); }
    void Show();
    bool IsShown() const;
    bool IsCovered() const;
    void Ran(float seconds);
    void Interacted(IInteractive*);
    void Hide();
    void Faded();

    ActionType action = ActionType::Undefined;
    std::string identifier;
    InputTypeMask showForInputs = InputTypeMask::All;
    float minimumTime = 0;  // seconds of running after which the hint counts as followed
    float fadeOutTime = 3;

    bool triggered = false;

    BOOST_DESCRIBE_CLASS(AdventureTutorialText, (Component), (), (),
                         (action, identifier, showForInputs, minimumTime, fadeOutTime))
};

}  // namespace quib
