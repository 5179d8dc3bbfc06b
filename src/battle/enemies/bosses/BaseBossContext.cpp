/*
 * Counts the monsters he has called for each kind, so that a spawn can be refused while too many
 * of them still count.
 */
#include "battle/enemies/bosses/BaseBossContext.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"

namespace quib {

void BaseBossContext::CleanSpawnLimits(bool decrementCooldown) {
    for (Kind& kind : trackedSpawns)
        std::erase_if(kind.spawns, [&](TrackedSpawn& spawn) {
            if (spawn.instance && spawn.instance->MainCell()) return false;
            // Reached only for monsters off the grid. With a cooldown of 2, two counting calls
            // lower it to 0 and the third forgets the monster; until then it takes up a place.
            if (spawn.cooldown <= 0) return true;
            if (decrementCooldown) --spawn.cooldown;
            return false;
        });
}

bool BaseBossContext::IsExhausted(const SpawnLimit& limit) const {
    const auto kind = std::ranges::find(trackedSpawns, limit.element, &Kind::element);
    return kind != trackedSpawns.end() && int(kind->spawns.size()) >= limit.spawnLimit;
}

void BaseBossContext::Track(const SpawnLimit& limit, CellElement& spawned) {
    auto kind = std::ranges::find(trackedSpawns, limit.element, &Kind::element);
    if (kind == trackedSpawns.end()) kind = trackedSpawns.insert(kind, Kind{limit.element});
    kind->spawns.push_back({&spawned, limit.cooldown});
}

}  // namespace quib
