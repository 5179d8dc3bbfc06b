#pragma once

#include "battle/flow/heroes/HeroPair.h"
#include "battle/flow/heroes/HeroSelection.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/GridBattle.h"

namespace quib {

/// The battle as heroes see it: the two of them, and the order in which they will act. It adds to GridBattle,
/// which all elements know; the battle itself, a Battleground, is built on top.
class HeroBattle : public GridBattle {
public:
    /// Null outside of battles.
    static HeroBattle* Main();
    static HeroBattle& Current();

    HeroPair heroes;
    PlayerElement* QuibPlayer() const override { return heroes.Quib(); }
    PlayerElement* ZendriPlayer() const override { return heroes.Zendri(); }
    PlayerElement* MainPlayer() const { return QuibPlayer() ? QuibPlayer() : ZendriPlayer(); }
    /// Which hero the player has selected. Null before a level has started.
    virtual HeroSelection* Selection() const = 0;

    // The heroes' planned turns, in the order in which the player planned them.

    void QueuePlayerAttack(PlayerElement& hero);
    bool IsPlayerAttackQueued(const PlayerElement& hero) const;
    /// A hero with a plan acts before one without. Between two plans, the earlier one comes first.
    bool ActsBefore(const PlayerElement& hero, const PlayerElement& other) const;
    const std::vector<Ref<PlayerElement>>& AttackingPlayers() const { return attackingPlayers; }
    void ClearAttackingPlayers() { attackingPlayers.clear(); }
    Multicast<PlayerElement&> OnPlayerAttackQueued;
    /// The hero whose plan ResetPlayerMovement undoes: the last one planned who isn't locked. May be null.
    PlayerElement* NextPlayerToReset() const;
    bool CanResetPlayerMovement() const { return NextPlayerToReset(); }
    void ResetPlayerMovement();
    Multicast<PlayerElement&> OnPlayerAttackReset;

private:
    std::vector<Ref<PlayerElement>> attackingPlayers;
};

}  // namespace quib
