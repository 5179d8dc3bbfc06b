#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/CanvasGroup.h"

namespace quib {

/// Pauses and resumes the game. While it is paused, a sign pulses in unscaled time.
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
