#pragma once

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/frame/World.h"

namespace quib {

/// With it a level is won, before anything of its end has been seen. What was won is the player's
/// from now on, whatever he closes meanwhile.
class LastBlow : public WorldPart {
public:
    static LastBlow& Current() { return World::Current().Part<LastBlow>(); }

    /// BattleDriver::ClaimLevelEnd for who ends the level because it is won, and shows something before he
    /// calls CompleteLevel.
    bool Claim() const;
    Multicast<> OnClaimed;
};

}  // namespace quib
