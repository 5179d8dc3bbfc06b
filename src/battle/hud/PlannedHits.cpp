/*
 * Answers what the planned attacks will do, for displays to preview. The damage figures are read
 * from Foresight and are 0 without an outcome, while IsIneffective tries a probe blow on the
 * target. The blinking helpers depend only on the clock.
 */
#include "battle/hud/PlannedHits.h"

#include <cmath>

#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/view/CellMark.h"
#include "engine/basics/Time.h"
#include "engine/frame/World.h"

namespace quib {

int PlannedDamage(CellElement& target) {
    const ElementOutcome* outcome = Foresight::Of(target);
    return outcome ? outcome->lost : 0;
}

int PlannedShieldDamage(CellElement& target) {
    const ElementOutcome* outcome = Foresight::Of(target);
    return outcome ? outcome->absorbed : 0;
}

bool IsIneffective(CellElement& target, const CellMark& mark) {
    const ElementAttack blow{.damage = 10,
                             .damageType = mark.damageType,
                             .origin = mark.element,
                             .attacker = mark.element,
                             .isProbe = true};
    const auto* boss = dynamic_cast<const BossElement*>(&target);  // not all of them answer probes
    // A boss that ignores the blow settles the answer, and ReceiveAttack isn't called.
    return (boss && boss->Ignores(blow)) || WasIgnored(target.ReceiveAttack(blow));
}

int PlannedHeroDamage() {
    const MovingElement* hero = Battle().MainPlayer();
    const ElementOutcome* outcome = hero ? Foresight::Of(*hero) : nullptr;
    return outcome ? outcome->harm : 0;
}

float BlinkOpacity() {
    // Swings between 0.1 and 1 about once every 0.9 seconds, on unscaled time.
    return 0.55f + 0.45f * std::cos(World::Current().time.Now(Clock::Unscaled) * 7);
}

Color GlowColor(const Color& color) {
    // Squeezes the blinking into 0.415 to 1; only green and blue are dimmed, so the color pulses
    // towards red.
    const float glow = 0.35f + 0.65f * BlinkOpacity();
    return color * Color(1, glow, glow);
}

}  // namespace quib
