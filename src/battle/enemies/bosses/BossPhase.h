#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "game/catalog/MusicType.h"

namespace quib {

/// A stage of the fight against a boss. Each boss adds what changes with his.
struct BossPhase {
    float maxHitpoints = 0;                 // 0 to 1: it begins when he has no more than this share of them
    MusicType musicType = MusicType::None;  // as before
    int monsterSpawnCount = 0;              // how many he calls at once
    std::vector<Ref<Tracked>> spawnElements{};  // templates or groups, in turn

    BOOST_DESCRIBE_CLASS(BossPhase, (), (maxHitpoints, musicType, monsterSpawnCount, spawnElements), (), ())
};

}  // namespace quib
