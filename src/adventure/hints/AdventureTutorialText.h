#pragma once

#include <boost/describe/enum.hpp>
#include <string>

#include "engine/objects/Component.h"
#include "input/InputManager.h"

namespace quib {

class GameSave;
class IInteractive;

/// A hint on what the player can do here with the controls in hand. It goes for good once that is done, or
/// there was time to read it. Stands beside a CanvasGroup.
class AdventureTutorialText : public Component {
public:
    enum class ActionType { Undefined = 0, Run = 1, Interact = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(ActionType, Undefined, Run, Interact)

    static constexpr auto IdentifierPrefix = "Tuto_";  // of its flag in the saved game

protected:
    void OnEnabled() override;
    void OnFrame() override;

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
    float minimumTime = 0;  // seconds of running that count as done
    float longestTime = 0;  // seconds in which it can be read; 0: until it is done
    float fadeOutTime = 3;

    bool triggered = false;
    float shownTime = 0;

    BOOST_DESCRIBE_CLASS(AdventureTutorialText, (Component), (), (),
                         (action, identifier, showForInputs, minimumTime, longestTime, fadeOutTime))
};

}  // namespace quib
