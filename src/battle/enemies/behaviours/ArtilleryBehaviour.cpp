/*
 * Plans a shot at the nearest visible hero, without walking. Use gives the plan the Solo attack,
 * picks the target by Manhattan distance and stores the way to him as an offset from the monster's
 * own cell. The offset may be scattered, so it needn't point at him.
 */
#include "battle/enemies/behaviours/ArtilleryBehaviour.h"

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/elements/EnemyProfile.h"
#include "battle/enemies/planning/EnemyActionPattern.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(ArtilleryBehaviour)

bool ArtilleryBehaviour::Use(EnemyElement& element, const EnemyProfile& profile,
                             EnemyPatternContext& context) {
    context.SetAttack(profile.PatternForType(ActionPatternType::Solo));
    context.rotateToTarget = true;
    const GridTraversal::RangedAttack range = EnemyActionPattern::RangeOf(context.actionPattern.Get());
    int best = std::numeric_limits<int>::max();
    for (PlayerElement* hero : VisiblePlayers(element)) {
        const int distance = GridTraversal::ManhattanDistance(element, *hero);
        // With a range of 3 to 6 and an offset of 1, heroes 2 to 7 cells away qualify.
        if (distance < range.minRange - randomTargetOffset ||
            distance > range.maxRange + randomTargetOffset || distance >= best)
            continue;
        context.target = hero;
        best = distance;
    }
    if (!context.target) {
        // Drops the attack set above, but the turn is still claimed.
        context = {};
        return true;
    }
    const glm::ivec2 aim = context.target->MainCell()->coords - element.MainCell()->coords;
    context.anchorOffset = GridTraversal::ClampToRange(aim, range.minRange, range.maxRange);
    // Added after the clamp, so the final offset can lie outside the range.
    if (randomTargetOffset > 0) context.anchorOffset += GridTraversal::RandomOffset(0, randomTargetOffset);
    return true;
}

}  // namespace quib
