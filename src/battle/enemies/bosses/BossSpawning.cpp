// The monsters a boss calls.
#include <algorithm>

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossActions.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/enemies/elements/SpawnAwake.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/markers/RegionMarkerElement.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"

namespace quib {

Routine BaseBossBehaviour::Spawn(Ref<BossElement> boss, int spawnCount,
                                 std::vector<Ref<Tracked>> spawnElements) {
    // Holds the context for the whole call, so it survives the waits even if the level restarts
    // and he drops it.
    const std::shared_ptr<BaseBossContext> context = boss->bossContext;
    if (spawnCount <= 0 || spawnElements.empty() || !context) co_return;
    OnBeforeSpawn(*boss, *context);
    const EffectTiming timing = BossActions::Perform(*boss, spawnAnimation);
    co_await UntilImpact(timing);
    if (!boss || !boss->MainCell()) co_return;
    OnSpawn(*boss, *context);
    // Done once per call and before the first limit is checked, so a cooldown counts calls, not
    // monsters, and places that have become free can be filled now.
    context->CleanSpawnLimits(true);
    // The index lives on in the context. With three entries and a count of 2, one call takes
    // entries 0 and 1, the next 2 and 0. An entry that can't be spawned still uses up its turn.
    for (int i = 0; i < spawnCount; ++i)
        SpawnOne(*boss, *context, spawnElements[context->spawnIndex++ % spawnElements.size()]);
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

void BaseBossBehaviour::SpawnOne(BossElement& boss, BaseBossContext& context, const Ref<Tracked>& entry) {
    CellElement* original = entry ? CellElement::ToCellElement(entry.Get()) : nullptr;
    const SpawnLimit* limit = FindSpawnLimit(entry.Get());
    if (!original || (limit && context.IsExhausted(*limit))) return;
    if (Cell* cell = FindSpawnCell(boss, context, *original))
        OnSpawnedElement(boss, context, Place(boss, context, *cell, *original, entry));
    else
        LogWarning("{0}: Exhausted max tries trying to spawn monster.", boss.Owner().Name());
}

Cell* BaseBossBehaviour::FindSpawnCell(BossElement& boss, BaseBossContext& context, CellElement& original) {
    constexpr int maxTries = 100;
    // A hero who is missing or off the grid keeps nothing away. With a minimum distance of 3, a
    // cell 2 steps away is refused and one 3 steps away is allowed.
    auto isTooClose = [&](const MovingElement* hero, glm::ivec2 coords) {
        return hero && hero->MainCell() &&
               GridTraversal::ManhattanDistance(hero->MainCell()->coords, coords) < spawnPlayerMinDistance;
    };
    // Picks at random instead of listing the free cells, so on a crowded field it can give up
    // though one is left.
    for (int i = 0; i < maxTries; ++i) {
        const glm::ivec2 coords = GetRandomSpawnCoords(boss, context);
        if (isTooClose(Battle().QuibPlayer(), coords) || isTooClose(Battle().ZendriPlayer(), coords))
            continue;
        Cell* cell = boss.CurrentGrid()->TryCellAt(coords);
        if (cell && ValidateSpawnCell(boss, context, *cell, original)) return cell;
    }
    return nullptr;
}

CellElement& BaseBossBehaviour::Place(BossElement& boss, BaseBossContext& context, Cell& cell,
                                      CellElement& original, const Ref<Tracked>& entry) {
    CellElement& spawned = SpawnAwake(original, cell, boss, entry.Get());
    // Tracked under the entry of the list, not the template placed, so all monsters of a group
    // share its limit.
    if (const SpawnLimit* limit = FindSpawnLimit(entry.Get())) context.Track(*limit, spawned);
    return spawned;
}

const SpawnLimit* BaseBossBehaviour::FindSpawnLimit(const Tracked* entry) const {
    const auto found = std::ranges::find(
        spawnLimits, entry, [](const SpawnLimit& limit) -> const Tracked* { return limit.element.Get(); });
    return found == spawnLimits.end() ? nullptr : &*found;
}

void BaseBossBehaviour::OnBeforeSpawn(BossElement& boss, BaseBossContext& context) {
    // Both corners belong to the region, hence the 1 taken off: a field of 8 by 8 goes from 0 to
    // 7.
    const GridTraversal::Bounds everywhere{glm::ivec2(0), boss.CurrentGrid()->Size() - glm::ivec2(1)};
    context.spawnRegion = RegionMarkerElement::GetRegion("Spawn", false).value_or(everywhere);
}

glm::ivec2 BaseBossBehaviour::GetRandomSpawnCoords(BossElement&, BaseBossContext& context) {
    Random& random = World::Current().random;
    const auto& [min, max] = context.spawnRegion;
    // Range leaves out its upper end, so 1 is added to reach the last column and row.
    const int x = random.Range(min.x, max.x + 1);
    return {x, random.Range(min.y, max.y + 1)};
}

bool BaseBossBehaviour::ValidateSpawnCell(BossElement&, BaseBossContext&, Cell& cell, CellElement& original) {
    return original.CanTraverseCell(cell);
}

}  // namespace quib
