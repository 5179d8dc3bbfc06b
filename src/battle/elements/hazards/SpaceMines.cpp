#include "battle/elements/hazards/SpaceMines.h"

#include <algorithm>

#include "battle/elements/hazards/SpaceMineElement.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/catalog/BattleLevel.h"

namespace quib {

SpaceMines& SpaceMines::Current() {
    struct Part : WorldPart, SpaceMines {};
    return World::Current().Part<Part>();
}

void SpaceMines::Add(SpaceMineElement& mine) {
    activeMines.push_back(&mine);
    OnMineAppeared(mine);
}

void SpaceMines::Remove(SpaceMineElement& mine) {
    if (std::erase(activeMines, &mine) > 0) OnMineRemoved(mine);
}

int SpaceMines::PlayerDeathCount(const BattleLevel* inLevel) {
    if (level != inLevel) {
        LogInfo("PlayerDeathCount = 0 ({0} != {1})", inLevel ? inLevel->Name() : "",
                level ? level->Name() : "");
        level = inLevel;
        playerDeathCount = 0;
    }
    return playerDeathCount;
}

void SpaceMines::CountPlayerDeath(const BattleLevel* inLevel) {
    playerDeathCount = PlayerDeathCount(inLevel) + 1;
    LogInfo("PlayerDeathCount++ = {0}", playerDeathCount);
}

}  // namespace quib
