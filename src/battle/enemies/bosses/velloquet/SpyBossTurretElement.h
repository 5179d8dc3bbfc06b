#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Counts the buttons of Velloquet that are pressed. When it has enough of them it shoots down the field and
/// hits him, and arms those buttons again to which it is linked.
class SpyBossTurretElement : public CellElement,
                             public ISignalRecipient<TriggerSignal>,
                             public ISignalSender<TriggerSignal>,
                             public IHasNeeds {
public:
    void Receive(TriggerSignal& signal) override;
    glm::ivec2 EffectDirection() const override;
    void TellNeeds(LevelNeeds& needs) const override;

    int currentReception = 0;  // since the last shot
    int maxReception = 2;      // enough for one

    // While it is charged.

    float delayBeforeCameraFocus = 0.5f;  // all times are in seconds
    glm::ivec2 cameraFocusOnReception{0};
    float cameraFocusZoom = 20;
    float cameraFocusMoveDuration = 1;
    AnimationEffect charging;
    AnimationPair chargedIdle;
    Ref<Object> waitingSign;  // a template, at the button that is pressed: one more is needed
    float cameraFocusDuration = 1;

    // While it shoots.

    std::vector<Ref<Object>> atkFX;  // in every second cell of its beam, by chance one of these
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
