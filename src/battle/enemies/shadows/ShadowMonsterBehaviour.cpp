/*
 * Sends an enemy to the monster with the most company nearby, and puts it to sleep on arrival.
 * FindGroups ranks the monsters, Use plans a path to the best one it can reach, and DoTurn
 * deactivates the proximity module. Without a group to join, the enemy sleeps where it is, unless
 * a hero is too close.
 */
#include "battle/enemies/shadows/ShadowMonsterBehaviour.h"

#include <algorithm>

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(ShadowMonsterBehaviour)

using GridTraversal::ManhattanDistance;

float ShadowMonsterBehaviour::GetClassWeight(WeightClass weightClass) const {
    const float* found = groupingWeights.Find(weightClass);
    // A class missing from the table weighs nothing and so doesn't count as company.
    return found ? *found : 0;
}

/// All monsters, those with the most company first. `element` itself doesn't count.
std::vector<ShadowMonsterBehaviour::Candidate> ShadowMonsterBehaviour::FindGroups(
    const EnemyElement& element) const {
    std::vector<Candidate> all;
    for (const Ref<CellElement>& other : Battle().AllElements())
        if (auto* enemy = dynamic_cast<EnemyElement*>(other.Get()); enemy && enemy->MainCell())
            all.push_back({enemy, enemy == &element ? 0 : GetClassWeight(enemy->weight)});
    for (auto one = all.begin(); one != all.end(); ++one)
        for (auto other = std::next(one); other != all.end(); ++other) {
            // Only direct neighbours add up, not chains. If weights 1, 2 and 3 stand in a row and
            // just the adjacent ones are near enough, they get 2, 4 and 2. A monster without
            // weight gets nothing either.
            if (one->own == 0 || other->own == 0 ||
                float(ManhattanDistance(*one->enemy, *other->enemy)) > groupingDistance)
                continue;
            one->around += other->own;
            other->around += one->own;
        }
    // Being stable, the sort leaves equals in the order of AllElements.
    std::ranges::stable_sort(all, std::greater(), &Candidate::around);
    return all;
}

bool ShadowMonsterBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
    if (element.weight > WeightClass::Heavy) return false;
    constexpr size_t mostTries = 5;
    const auto groups = FindGroups(element);
    // As the list is sorted, the first group below the minimum ends the search. The cap limits how
    // many paths are searched for.
    for (size_t i = 0; i < std::min(groups.size(), mostTries) && groups[i].around >= minimumWeight; ++i) {
        const auto path = GridTraversal::FindPath(element, *element.MainCell(), groups[i].enemy->MainCell(),
                                                  GridTraversal::ReachCellOverlapNeighbor);
        if (path.empty()) continue;
        SetPath(context, path);
        return true;
    }
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && hero->MainCell() && ManhattanDistance(element, *hero) < minDeactivationDistance)
            return false;
    // Accepting without a path makes DoTurn put it to sleep on the spot. With a minimum distance
    // of 4, a hero 3 steps away prevents this and one 4 steps away doesn't.
    return true;
}

Routine ShadowMonsterBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext context) {
    // An enemy that was stopped on its way stays awake.
    const bool isThere =
        !context.HasMovement() || (element->MainCell() && element->MainCell()->coords == context.path.back());
    if (isThere && element->Proximity()) element->Proximity()->Deactivate();
    return {};
}

}  // namespace quib
