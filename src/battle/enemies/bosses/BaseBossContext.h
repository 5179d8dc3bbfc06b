#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "battle/grid/field/GridTraversal.h"
#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class CellElement;

/// Limits how many monsters of a kind are on the field at once.
struct SpawnLimit {
    Ref<Tracked> element;  // template or group, as listed in `spawnElements`
    int spawnLimit = 0;
    int cooldown = 0;  // for how many more calls a dead one still counts

    BOOST_DESCRIBE_CLASS(SpawnLimit, (), (element, spawnLimit, cooldown), (), ())
};

/// A boss's state during one battle, as his behaviour keeps none. Each boss derives his own.
class BaseBossContext {
public:
    virtual ~BaseBossContext() = default;

    // The monsters he has called.

    /// Forgets dead monsters whose cooldown is over.
    void CleanSpawnLimits(bool decrementCooldown);
    /// Never true for the first monster of a kind.
    bool IsExhausted(const SpawnLimit& limit) const;
    void Track(const SpawnLimit& limit, CellElement& spawned);

    GridTraversal::Bounds spawnRegion{};  // where monsters may appear
    int spawnIndex = 0;                   // next entry of the list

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
