#pragma once

#include <memory>

#include "battle/elements/hazards/HeroWatch.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/signals/TriggerSignal.h"
#include "battle/grid/sleep/AlertMark.h"

namespace quib {

/// Wakes when a hero plans to stop near it. If he is still there at the end of the turn, it marks the cells
/// of its blast, and explodes in the monsters' next turn. A blow that breaks it sets it off at once, any
/// other one as if somebody had stayed. Its blast is also marked while the player plans to set it off.
class MineElement : public DyingElement, public ISignalSender<TriggerSignal> {
public:
    enum class State { Sleeping = 0, Alerted = 1, Triggered = 2, Exploded = 3 };

    State CurrentState() const { return state; }
    bool WillAttackPlayer() const override { return state == State::Triggered; }
    Routine EnemyTurn() override { return Explode(false); }
    DamageResult ReceiveAttack(ElementAttack attack) override;

    int activationDistance = 0;  // in steps, like the next one
    int explosionDistance = 0;
    int explosionDamage = 0;
    DamageType explosionDamageType = DamageType::Regular;
    Blocking activationBlocking = Blocking::None;  // what hides a hero from it
    Blocking explosionBlocking = Blocking::None;   // what shields others from the blast
    Ref<Object> stateSleeping, stateAlerted, stateTriggered;
    Ref<Object> explosionFx;
    float deathExplosionDelay = 0;  // seconds
    float explosionDuration = 0;

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;
    void OnFrame() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void QueueForTurn();
    void PlanChanged(PlayerElement&) { LookForHeroes(); }
    void VisibilityChanged(MovingElement&) { LookForHeroes(); }
    void LookForHeroes();
    bool IsInRange(PlayerElement* hero);
    void ChangeState(State newState);
    void ShowState();
    PooledList<Cell*> BlastedCells();
    Routine Explode(bool fromDeath);
    Routine SendTrigger();
    Routine Blast(std::unique_ptr<DeathLock::Hold> lock);

    State state = State::Sleeping;
    bool isExploding = false;
    bool isBlastForeseen = false;
    HeroWatch heroes;
    Ref<AlertMark> exclamation;

    BOOST_DESCRIBE_CLASS(MineElement, (DyingElement),
                         (activationDistance, explosionDistance, explosionDamage, explosionDamageType,
                          activationBlocking, explosionBlocking, stateSleeping, stateAlerted, stateTriggered,
                          explosionFx, deathExplosionDelay, explosionDuration),
                         (), ())
};

}  // namespace quib
