/*
 * Picks a wanted opacity from the shield the element has or is foreseen to have, and moves the
 * bubble's opacity towards it a bit each frame, so that it fades in and out.
 */
#include "battle/hud/monsters/ShieldBubble.h"

#include <algorithm>

#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/hud/PlannedHits.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(ShieldBubble)

float ShieldBubble::WantedStrength() const {
    if (!element || !element->MainCell() || !element->UIVisible()) return 0;
    if (ShieldBuff::Of(*element)) return 0.85f;
    const bool isPlanning = Battle().CurrentPhase() == Phase::PlayerPlanification;
    const ElementOutcome* outcome = isPlanning ? Foresight::Of(*element) : nullptr;
    return outcome && outcome->shieldAfterTurn > 0 ? 0.15f + 0.3f * BlinkOpacity() : 0;
}

void ShieldBubble::OnFrame() {
    // Changes by at most 4 per second, so reaching 0.85 from 0 takes about 0.2 seconds. The clamp
    // below also prevents overshooting.
    const float step = World::Current().time.Delta(Clock::Unscaled) * 4;
    strength += std::clamp(WantedStrength() - strength, -step, step);
    bubble->Owner().SetActive(strength > 0);
    bubble->color.a = strength;
}

}  // namespace quib
