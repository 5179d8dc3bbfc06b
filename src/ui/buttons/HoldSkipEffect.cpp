/*
 * Follows the skip hold that InputManager announces: the begin event stores start and length,
 * OnFrame draws the progress from them, and the end event resets the length to 0, which stops the
 * drawing.
 */
#include "ui/buttons/HoldSkipEffect.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiImage.h"
#include "input/InputManager.h"

namespace quib {

REGISTER_COMPONENT(HoldSkipEffect)

void HoldSkipEffect::OnEnabled() {
    OnSkipHoldEnd(false);
    InputManager* input = InputManager::Main();
    if (!input) return;
    WhileEnabled(input->OnSkipHoldBegin, &HoldSkipEffect::OnSkipHoldBegin);
    WhileEnabled(input->OnSkipHoldEnd, &HoldSkipEffect::OnSkipHoldEnd);
}

void HoldSkipEffect::OnSkipHoldBegin(float holdDuration) {
    since = World::Current().time.Exact(Clock::Unscaled);
    duration = holdDuration;
}

void HoldSkipEffect::OnSkipHoldEnd(bool) {
    duration = 0;
    shown->Owner().SetActive(false);
}

void HoldSkipEffect::OnFrame() {
    if (duration <= 0) return;
    const float held = float(World::Current().time.Exact(Clock::Unscaled) - since);
    shown->Owner().SetActive(held >= delay);
    // Fades in over 0.2 s once the delay is over: with a delay of 0.3, alpha is 0.5 after 0.4 s.
    shown->SetAlpha(std::clamp((held - delay) / 0.2f, 0.0f, 1.0f));
    // Counts the delay as well, so a 1 s hold appears already 0.3 full.
    fill->SetFillAmount(std::min(held / duration, 1.0f));
}

}  // namespace quib
