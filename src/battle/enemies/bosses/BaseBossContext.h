#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "battle/grid/field/GridTraversal.h"
#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class CellElement;

/// No more than so many monsters of a kind at once.
struct SpawnLimit {
    Ref<Tracked> element;  // the template or group, as it stands in the list of those that are called
    int spawnLimit = 0;
    int cooldown = 0;  // for so many calls more one counts that has died

    BOOST_DESCRIBE_CLASS(SpawnLimit, (), (element, spawnLimit, cooldown), (), ())
};

/// What a boss remembers in one battle: his behaviour keeps nothing. Each derives one of his own.
class BaseBossContext {
public:
    virtual ~BaseBossContext() = default;

    // The monsters that he has called.

    /// Forgets those that are gone for long enough.
    void CleanSpawnLimits(bool decrementCooldown);
    /// The first one may always come.
    bool IsExhausted(const SpawnLimit& limit) const;
    void Track(const SpawnLimit& limit, CellElement& spawned);

    GridTraversal::Bounds spawnRegion{};  // where they come
    int spawnIndex = 0;                   // whose turn it is in the list

private:
    struct TrackedSpawn {
        Ref<CellElement> instance;
        int cooldown;
    };
    struct Kind {
        Ref<Tracked> element;
        std::vector<TrackedSpawn> spawns{};
    };
    std::vector<Kind> trackedSpawns;
};

}  // namespace quib
