#include "app/scenes/PauseButton.h"

#include "core/time/TimeManager.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/LocalizedText.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(PauseButton)
REGISTER_CALL(PauseButton, TogglePause)

void PauseButton::TogglePause() {
    if (TimeManager::ResetTimeScale(*this)) {
        blinking.Stop();
        Animate::Stop(sign);  // otherwise the old fade would continue after the new one
        Animate::To(sign, 0.3f, "alpha", 0.f).Timing(TweenTiming::Menu);
        ShowNext("pause");
    } else {
        TimeManager::SetTimeScale(*this, 0, TimeManager::pause);
        Start(Blink(), blinking);
        ShowNext("goOn");
    }
}

Routine PauseButton::Blink() {
    for (float alpha = 1;; alpha = 1.3f - alpha)
        co_await Animate::To(sign, 0.7f, "alpha", alpha)
            .Ease(Easing::SinusoidalInOut)
            .Timing(TweenTiming::Menu)
            .WaitForTweenDuration();
}

void PauseButton::ShowNext(const char* key) {
    if (auto* text = Owner().GetInChildren<LocalizedText>()) text->SetKey(key);
}

void PauseButton::OnDisabled() {
    TimeManager::ResetTimeScale(*this);
}

}  // namespace quib
