#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/references/Ref.h"
#include "game/catalog/MusicType.h"

namespace quib {

/// A stage of a boss fight; comments call it that because a phase is a part of a turn. Each boss derives one
/// with his own settings.
struct BossPhase {
    float maxHitpoints = 0;                 // 0 to 1: begins when he is down to this share of his hitpoints
    MusicType musicType = MusicType::None;  // None keeps the current music
    int monsterSpawnCount = 0;              // how many he calls at once
    std::vector<Ref<Tracked>> spawnElements{};  // templates or groups, taken in turn

    BOOST_DESCRIBE_CLASS(BossPhase, (), (maxHitpoints, musicType, monsterSpawnCount, spawnElements), (), ())
};

}  // namespace quib
