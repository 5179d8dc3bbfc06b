/*
 * Keeps the order in which heroes with a plan will act. Queueing and undoing both change
 * attackingPlayers first and tell their listeners last.
 */
#include "battle/flow/heroes/HeroBattle.h"

#include <algorithm>
#include <ranges>

#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/log/Log.h"

namespace quib {

HeroBattle* HeroBattle::Main() {
    return dynamic_cast<HeroBattle*>(GridBattle::Main());
}

// The cast to a reference throws if the battle is of another kind, whereas Main returns null.
HeroBattle& HeroBattle::Current() {
    return dynamic_cast<HeroBattle&>(Battle());
}

void HeroBattle::QueuePlayerAttack(PlayerElement& hero) {
    Check(CurrentPhase() == Phase::PlayerPlanification, "{0} can't be queued now", hero.Owner().Name());
    // A hero who is planned again moves to the end: from A, B, queueing A makes B, A.
    std::erase(attackingPlayers, Ref(&hero));
    attackingPlayers.push_back(&hero);
    OnPlayerAttackQueued(hero);
}

bool HeroBattle::IsPlayerAttackQueued(const PlayerElement& hero) const {
    return std::ranges::find(attackingPlayers, &hero, &Ref<PlayerElement>::Get) != attackingPlayers.end();
}

bool HeroBattle::ActsBefore(const PlayerElement& hero, const PlayerElement& other) const {
    // A hero without a plan gets the index past the end, and the order in heroes.All() breaks
    // ties. If All() is A, B and only B is queued, B has (0, 1) and A has (1, 0), so B comes
    // first.
    auto turnOf = [&](const PlayerElement& one) {
        const auto planned = std::ranges::find(attackingPlayers, &one, &Ref<PlayerElement>::Get);
        const auto listed = std::ranges::find(heroes.All(), &one, &Ref<PlayerElement>::Get);
        return std::pair(planned - attackingPlayers.begin(), listed - heroes.All().begin());
    };
    return turnOf(hero) < turnOf(other);
}

PlayerElement* HeroBattle::NextPlayerToReset() const {
    for (const Ref<PlayerElement>& hero : attackingPlayers | std::views::reverse)
        if (hero && !HasAny(hero->Lock(), PlayerLocking::Controls)) return hero.Get();
    return nullptr;
}

void HeroBattle::ResetPlayerMovement() {
    PlayerElement* hero = NextPlayerToReset();
    if (!hero) return;
    std::erase(attackingPlayers, Ref(hero));
    hero->ResetMovement();
    EnemyProximityDetectionModule::UpdateEnemiesToAlert();
    OnPlayerAttackReset(*hero);
}

}  // namespace quib
