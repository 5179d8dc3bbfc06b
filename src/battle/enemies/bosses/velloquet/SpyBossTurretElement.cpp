/*
 * Turns button presses into charges and, at the last one needed, a shot. Receive counts the press
 * and starts SpyBossTrigger, which moves the camera, plays the charging effect and updates the
 * sign; Shoot then shows the beam, triggers the main boss and signals the linked recipients. The
 * button's sender can wait for the whole sequence.
 */
#include "battle/enemies/bosses/velloquet/SpyBossTurretElement.h"

#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/bosses/SendPulse.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "battle/grid/traversal/LineOfFire.h"
#include "core/objects/ObjectExtensions.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"
#include "presentation/effects/VisualRandom.h"

namespace quib {

REGISTER_COMPONENT(SpyBossTurretElement)

glm::ivec2 SpyBossTurretElement::EffectDirection() const {
    return GridTraversal::Down;
}

/// If two buttons are pressed at once, only the last one makes it shoot.
void SpyBossTurretElement::Receive(TriggerSignal& signal) {
    if (signal.initial) return;
    // With maxReception 2, the first press makes 1 and only charges; the second makes 2, shoots
    // and sets the count back to 0. This is settled before any waiting, so a press during the shot
    // already counts towards the next.
    const bool isEnough = ++currentReception >= maxReception;
    if (isEnough) currentReception = 0;
    signal.WaitOnCoroutine(Start(SpyBossTrigger(signal.sender, isEnough)));
}

static void LookAt(glm::ivec2 coords, float zoom, float seconds) {
    if (CameraMovementManagerXZ* camera = CameraMovementManagerXZ::Instance())
        camera->MoveToCoords(coords, {.zoom = zoom, .duration = seconds, .playerCannotInterrupt = true});
}

Routine SpyBossTurretElement::SpyBossTrigger(Ref<CellElement> button, bool isEnough) {
    co_await Wait::ForSeconds(delayBeforeCameraFocus);
    LookAt(cameraFocusOnReception, cameraFocusZoom, cameraFocusMoveDuration);
    // Without an animation module, the effect is performed on the turret itself.
    Component& shown = Animation() ? static_cast<Component&>(*Animation()) : *this;
    co_await UntilImpact(Dovarozuv::Perform(charging, shown));
    if (Animation()) Animation()->ChangeIdle(chargedIdle);
    // Removes the sign of the press before; when it is about to shoot, no new one follows.
    if (shownSign) DestroyWithWarning(*shownSign);
    // The button is checked only now, as it may have left the grid during the waits.
    if (!isEnough && waitingSign && button && button->MainCell())
        shownSign = &CurrentGrid()->InstantiateInCell(*waitingSign, button->MainCell()->coords);
    co_await Wait::ForSeconds(cameraFocusDuration);
    if (isEnough) co_await Shoot(button);
}

Routine SpyBossTurretElement::Shoot(Ref<CellElement> button) {
    if (Animation()) {
        Animation()->PlayAnimation(AnimationType::Attack);
        Animation()->ResetIdle();
    }
    ShowBeam();
    LookAt(cameraFocusOnAttack, attackCameraFocusZoom, attackCameraFocusDuration);
    co_await Wait::ForSeconds(delayBeforeHitBoss);
    // The button is passed on as the sender, so the boss can tell who caused the hit.
    if (BossElement* boss = BossElement::Main()) co_await AwaitIfAny(boss->ReceiveTrigger(true, button));
    co_await Wait::ForSeconds(delayAfterHitBoss);
    co_await AwaitIfAny(SendOn(*this));
}

void SpyBossTurretElement::ShowBeam() {
    if (atkFX.empty() || !MainCell()) return;
    const glm::ivec2 direction = EffectDirection();
    bool isOdd = false;
    for (auto row = LineOfFire::FirstRow(*this, direction); row;
         row = LineOfFire::NextRow(*this, direction, *row), isOdd = !isOdd) {
        // Skips the first row and then every other one: of five rows, the second and the fourth
        // get a piece.
        const Ref<Object> piece = isOdd ? RandomElement(atkFX, VisualRandom::Get()) : nullptr;
        if (!piece) continue;
        // Only the width is overridden: a template scaled (2, 3, 1) appears as (1, 3, 1).
        const glm::vec3 scale = piece->transform.LocalScale();
        CurrentGrid()
            ->InstantiateInCell(*piece, row->back()->coords)
            .transform.SetLocalScale({1, scale.y, scale.z});
    }
}

void SpyBossTurretElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
}

}  // namespace quib
