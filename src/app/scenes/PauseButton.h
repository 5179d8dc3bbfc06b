#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace quib {

/// Stops the game's time and lets it go on. A sign fades in and out meanwhile, by the clock of the menus.
class PauseButton : public Component {
public:
    void TogglePause();

protected:
    void OnDisabled() override;

private:
    Routine Blink();
    void ShowNext(const char* key);

    Ref<CanvasGroup> sign;

    RoutineHandle blinking;

    BOOST_DESCRIBE_CLASS(PauseButton, (Component), (), (), (sign))
};

}  // namespace quib
