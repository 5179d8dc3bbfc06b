/*
 * Keeps the list of mines that have landed and the number of deaths they caused, and announces
 * mines that come and go.
 */
#include "battle/elements/hazards/SpaceMines.h"

#include <algorithm>

#include "battle/elements/hazards/SpaceMineElement.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleLevel.h"

namespace quib {

SpaceMines& SpaceMines::Current() {
    // Joins this class to WorldPart, so that the current World can hold it.
    struct Part : WorldPart, SpaceMines {};
    return World::Current().Part<Part>();
}

void SpaceMines::Add(SpaceMineElement& mine) {
    activeMines.push_back(&mine);
    OnMineAppeared(mine);
}

void SpaceMines::Remove(SpaceMineElement& mine) {
    // Safe to repeat: a mine that isn't on the list is not announced again.
    if (std::erase(activeMines, &mine) > 0) OnMineRemoved(mine);
}

void SpaceMines::CountPlayerDeath() {
    ++playerDeathCount;
    LogInfo("PlayerDeathCount++ = {0}", playerDeathCount);
}

void SpaceMines::ForgetDeathsElsewhere(const BattleLevel* level, const BattleLevel* lastLevel) {
    // Playing the same level again keeps the count, which is how deaths add up to the extra turns.
    if (level == lastLevel) return;
    LogInfo("PlayerDeathCount = 0 ({0} != {1})", level ? level->Name() : "",
            lastLevel ? lastLevel->Name() : "");
    playerDeathCount = 0;
}

}  // namespace quib
