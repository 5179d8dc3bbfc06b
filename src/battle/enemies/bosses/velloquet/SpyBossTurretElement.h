#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Counts how often Velloquet's buttons are pressed. After enough of them it shoots down the field, hits him,
/// and arms the buttons it is linked to again.
class SpyBossTurretElement : public CellElement,
                             public ISignalRecipient<TriggerSignal>,
                             public ISignalSender<TriggerSignal>,
                             public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    glm::ivec2 EffectDirection() const override;
    void ReportNeeds(LevelNeeds& needs) const override;

    int currentReception = 0;  // presses since the last shot
    int maxReception = 2;      // presses needed for a shot

    // Charging.

    float delayBeforeCameraFocus = 0.5f;  // all times are in seconds
    glm::ivec2 cameraFocusOnReception{0};
    float cameraFocusZoom = 20;
    float cameraFocusMoveDuration = 1;
    AnimationEffect charging;
    AnimationPair chargedIdle;
    Ref<Object> waitingSign;  // template, shown at the pressed button while another press is needed
    float cameraFocusDuration = 1;

    // Shooting.

    std::vector<Ref<Object>> atkFX;  // a random one in every second cell of its beam
    glm::ivec2 cameraFocusOnAttack{0};
    float attackCameraFocusZoom = 20;
    float attackCameraFocusDuration = 1;
    float delayBeforeHitBoss = 1;
    float delayAfterHitBoss = 0.5f;

private:
    Routine SpyBossTrigger(Ref<CellElement> button, bool isEnough);
    Routine Shoot(Ref<CellElement> button);
    void ShowBeam();

    Ref<Object> shownSign;

    BOOST_DESCRIBE_CLASS(SpyBossTurretElement, (CellElement),
                         (currentReception, maxReception, cameraFocusOnReception, delayBeforeCameraFocus,
                          cameraFocusZoom, cameraFocusMoveDuration, cameraFocusDuration, charging,
                          chargedIdle, waitingSign, delayBeforeHitBoss, delayAfterHitBoss, atkFX,
                          cameraFocusOnAttack, attackCameraFocusZoom, attackCameraFocusDuration),
                         (), ())
};

}  // namespace quib
