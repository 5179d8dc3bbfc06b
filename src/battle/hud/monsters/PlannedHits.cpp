/*
 * Works out the foreseen loss for a target and a pulsing value based on unscaled time.
 */
#include "battle/hud/monsters/PlannedHits.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/display/Foresight.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"

namespace quib {

/// Of those who share their hitpoints one knows what they lose.
int PlannedDamage(CellElement& target) {
    auto lostBy = [](const CellElement& one) {
        const Foresight::Fate* fate = Foresight::Of(one);
        return fate ? fate->lost : 0;
    };
    // Takes the largest loss and not the sum, so a shared loss counts once. If the target has 0
    // and another member 3, the result is 3.
    int damage = lostBy(target);
    if (target.Hitpoints())
        for (const Ref<CellElement>& member : target.Hitpoints()->Container().GroupElements())
            if (member) damage = std::max(damage, lostBy(*member));
    return damage;
}

float Blinking() {
    // Swings between 0.1 and 1, about once every 0.9 seconds.
    return 0.55f + 0.45f * std::cos(World::Current().time.Now(Clock::Unscaled) * 7);
}

}  // namespace quib
