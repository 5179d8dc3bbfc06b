#pragma once

#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/bosses/emberfell/HellRootElement.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

/// Emberfell on the grid: plants hang on him, and when a stage begins he sneezes.
class HellBossElement : public HellRootElement<BossElement> {
public:
    /// A probe tells nothing.
    DamageResult ReceiveAttack(ElementAttack attack) override;

    AnimationEffect pushPlayers;  // performed each time a trigger of his stage fires
    // Where the camera jumps when somebody strikes him, even without effect.
    glm::ivec2 hitCameraCoords{29, 45};
    float hitCameraZoom = 14;

protected:
    void OnPhaseTrigger() override;

private:
    BOOST_DESCRIBE_CLASS(HellBossElement, (HellRootElement), (pushPlayers, hitCameraCoords, hitCameraZoom),
                         (), ())
};

}  // namespace quib
