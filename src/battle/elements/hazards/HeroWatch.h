#pragma once

#include "battle/flow/heroes/HeroBattle.h"
#include "engine/events/Subscriptions.h"

namespace quib {

/// Tells a hazard when the planned place or the visibility of a hero changes, for the length of a level.
class HeroWatch {
public:
    template <class T>
    void Begin(T* hazard, void (T::*planned)(PlayerElement&), void (T::*seen)(MovingElement&)) {
        End();
        const HeroBattle& battle = HeroBattle::Current();
        for (PlayerElement* hero : {battle.QuibPlayer(), battle.ZendriPlayer()}) {
            if (!hero) continue;
            subscriptions.Add(hero->OnPlannedMoveChanged, hazard, planned);
            subscriptions.Add(hero->OnGhostOrSelfVisibilityChanged, hazard, seen);
        }
    }
    void End() { subscriptions.EndAll(); }

private:
    Subscriptions subscriptions;
};

}  // namespace quib
