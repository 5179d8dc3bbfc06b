/*
 * Measures in each frame how long the guest has been in view without a break, and sends a trigger
 * when that is long enough. After that it rests, unless the first true trigger arrives later and
 * starts the search over. That same trigger starts the wait for the icon. Both waits use the
 * scaled clock.
 */
#include "battle/elements/tutorials/TobbrinTutorialElement.h"

#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/ui/ScreenSizes.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Screen.h"

namespace quib {

REGISTER_COMPONENT(TobbrinTutorialElement)

static double Now() {
    return World::Current().time.Exact(Clock::Scaled);
}

void TobbrinTutorialElement::Receive(TriggerSignal& signal) {
    // Without this test a repeating trigger would keep setting the start back, and neither the
    // detection nor the icon would ever be due.
    if (!signal.value || activationTime) return;  // some triggers repeat in every frame
    activationTime = Now();
    hasBeenSeen = false;  // being in view before the lesson began doesn't count
    detectionStart.reset();
}

bool TobbrinTutorialElement::IsOnScreen() const {
    const Camera* camera = Camera::Main();
    if (!camera) return false;
    constexpr float fallbackDotsPerInch = 72;
    // Converted from millimetres, so the margin keeps its real size on dense screens: at 72 dots
    // per inch, 25.4 mm are 72 pixels.
    const float border = MillimetersToPixels(detectionBorderMm, fallbackDotsPerInch);
    const glm::vec2 place = camera->WorldToScreen(Owner().transform.WorldPosition());
    const glm::vec2 end = glm::vec2(World::Current().Part<Screen>().Pixels()) - border;
    return place.x > border && place.y > border && place.x < end.x && place.y < end.y;
}

void TobbrinTutorialElement::OnFrame() {
    if (hasBeenSeen || !MainCell()) return;
    if (!IsOnScreen()) {
        // Leaving the view starts the count over: with a delay of 2, two visits of 1.5 seconds
        // aren't enough.
        detectionStart.reset();
    } else if (!detectionStart) {
        detectionStart = Now();
    }
    if (detectionStart && Now() - *detectionStart >= detectionDelay) {
        hasBeenSeen = true;
        TriggerSignal signal{{.sender = this}, true};
        Signals::SendSignal(*this, signal);
    } else if (activationTime && outScreenIcon == UIOutScreenIconType::None &&
               Now() - *activationTime > outScreenIconDelay) {
        // No longer None, so the branch isn't taken again in the next frame.
        outScreenIcon = UIOutScreenIconType::Tobbrin;
        OutScreenTargets::Current().RegisterTarget(*this);
    }
}

void TobbrinTutorialElement::OnWillRemoveFromGrid() {
    MovingElement::OnWillRemoveFromGrid();
    outScreenIcon = UIOutScreenIconType::None;
}

void TobbrinTutorialElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Recipient<TriggerSignal>(*this);
}

}  // namespace quib
