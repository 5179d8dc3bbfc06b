#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/references/Ref.h"

namespace quib {

class BattleLevel;
class SpaceMineElement;

/// What all space mines share, and what their countdown on the screen shows.
class SpaceMines {
public:
    static SpaceMines& Current();

    /// The mines that have landed and not gone off yet, in order of landing.
    const std::vector<Ref<SpaceMineElement>>& ActiveMines() const { return activeMines; }
    void Add(SpaceMineElement& mine);
    void Remove(SpaceMineElement& mine);

    /// How often a mine has gone off since the player came to this level. Restarts don't change it.
    int PlayerDeathCount() const { return playerDeathCount; }
    void CountPlayerDeath();
    /// Called for each mine of a new level.
    void ForgetDeathsElsewhere(const BattleLevel* level, const BattleLevel* lastLevel);

    Multicast<SpaceMineElement&> OnMineAppeared;
    Multicast<SpaceMineElement&> OnMineChanged;
    Multicast<SpaceMineElement&> OnMineRemoved;

private:
    std::vector<Ref<SpaceMineElement>> activeMines;
    int playerDeathCount = 0;
};

}  // namespace quib
