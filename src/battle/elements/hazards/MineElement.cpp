/*
 * Runs a mine as a state machine. Sleeping and Alerted can alternate as the heroes' plans and
 * visibility change, but from Triggered on there is no way back. The Hazards phase triggers an
 * alerted mine, and a hit that damages it triggers it from either state. The enemy queue or its
 * own death then starts Explode, which sends its signals, strikes the cells and destroys the
 * object. The numeric order of the states matters, as many checks compare with Triggered.
 */
#include "battle/elements/hazards/MineElement.h"

#include <algorithm>

#include "battle/elements/hazards/Hazard.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/field/BlockingCache.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/traversal/GridAreas.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(MineElement)

void MineElement::OnEnabled() {
    DyingElement::OnEnabled();
    exclamation = Owner().GetInChildren<AlertMark>(Include::All);
}

void MineElement::OnAddedToGrid() {
    DyingElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnPhaseChanged, &MineElement::PhaseChanged);
    WhileOnGrid(Battle().OnEnemyQueueTurn, &MineElement::QueueForTurn);
    // A mine added later in the level has missed the change to LevelStart that would begin the
    // watch.
    if (Battle().CurrentPhase() > Phase::LevelStart)
        heroes.Begin(this, &MineElement::PlanChanged, &MineElement::VisibilityChanged);
    ShowState();
}

void MineElement::OnWillRemoveFromGrid() {
    DyingElement::OnWillRemoveFromGrid();
    // The watch has its own subscriptions, which must be ended here and not only at LevelEnd.
    heroes.End();
}

void MineElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelStart)
        heroes.Begin(this, &MineElement::PlanChanged, &MineElement::VisibilityChanged);
    if (to == Phase::LevelEnd) heroes.End();
    // Only the state at this moment counts. If the heroes have moved out of range before,
    // LookForHeroes has already put the mine back to sleep.
    if (to == Phase::Hazards && state == State::Alerted) ChangeState(State::Triggered);
}

void MineElement::QueueForTurn() {
    // The queue leads to EnemyTurn, and so to an explosion that isn't caused by death.
    if (MainCell() && state == State::Triggered) Battle().QueueForEnemyTurn(*this);
}

void MineElement::LookForHeroes() {
    if (!MainCell() || state >= State::Triggered) return;
    const Battleground& battle = Battleground::Current();
    const bool isAnyNear = IsInRange(battle.QuibPlayer()) || IsInRange(battle.ZendriPlayer());
    ChangeState(isAnyNear ? State::Alerted : State::Sleeping);
}

bool MineElement::IsInRange(PlayerElement* hero) {
    // Measures from the hero's ghost if he has one, so a mere plan can wake the mine. With an
    // activationDistance of 2, a hero one column and one row away is in range (1 + 1), but two
    // columns and one row away he isn't (2 + 1).
    Cell* cell = hero && hero->IsGhostOrSelfVisible() ? hero->GhostOrOwnCell() : nullptr;
    return cell && GridTraversal::ManhattanDistance(MainCell()->coords, cell->coords) <= activationDistance &&
           !IsEffectBlocked(BlockingRaycast(*MainCell(), *cell, activationBlocking, explosionDamageType));
}

/// Shows its blast while the heroes plan to set it off.
void MineElement::OnFrame() {
    // Once the mine is triggered its marks belong to ShowState, and the forecast must not clear
    // them.
    if (!MainCell() || state >= State::Triggered) return;
    const bool isPlanning = Battle().CurrentPhase() == Phase::PlayerPlanification;
    const ElementOutcome* outcome = isPlanning ? Foresight::Of(*this) : nullptr;
    const bool isForeseen = outcome && outcome->lost > 0;
    // Goes on only when the forecast flips, so the marks aren't rebuilt every frame. Outside the
    // planning phase the forecast counts as false, which clears them.
    if (std::exchange(isBlastForeseen, isForeseen) == isForeseen) return;
    if (isForeseen)
        Hazard::MarkCells(*this, BlastedCells(), explosionDamage, explosionDamageType);
    else
        marks.ClearMarks(MarkTag::Attack);
}

void MineElement::ChangeState(State newState) {
    if (std::exchange(state, newState) != newState) ShowState();
}

void MineElement::ShowState() {
    if (stateSleeping) stateSleeping->SetActive(state == State::Sleeping);
    if (stateAlerted) stateAlerted->SetActive(state == State::Alerted);
    if (stateTriggered) stateTriggered->SetActive(state >= State::Triggered);
    if (exclamation) exclamation->SetShouldBeVisible(state == State::Alerted);
    if (state >= State::Triggered && MainCell())
        Hazard::MarkCells(*this, BlastedCells(), explosionDamage, explosionDamageType);
}

// Needs a MainCell, which the callers check. The cache is shared by the rays of this one call and
// then dropped, as what blocks can change between calls.
PooledList<Cell*> MineElement::BlastedCells() {
    BlockingCache cache;
    PooledList<Cell*> cells;
    for (Cell* cell : GridTraversal::IterateCellsWithinRange(*MainCell(), explosionDistance))
        if (!IsEffectBlocked(BlockingRaycast(*MainCell(), *cell, explosionBlocking, explosionDamageType,
                                             DisabledCells::BlockNothing, &cache)))
            cells.push_back(cell);
    return cells;
}

DamageResult MineElement::ReceiveAttack(ElementAttack attack) {
    // Ends chains that lead back. If mine A breaks mine B and B's blast reaches A, A is already
    // exploding and ignores it.
    if (isExploding) return DamageResult::Ignored;
    const DamageResult result = DyingElement::ReceiveAttack(attack);
    // A probe only asks for the result, so it must not trigger the mine or set it off.
    if (attack.isProbe) return result;
    if (HasDied(result)) {
        // Runs on the level, as the mine may be taken off the grid meanwhile.
        const RoutineHandle explosion = Battleground::Current().Run()->Start(Explode(true));
        // Lets the attacker wait until this blast, and whatever it sets off in turn, is over.
        if (attack.waitOnCoroutines) attack.waitOnCoroutines->Add(explosion);
    } else if (HasAny(result, DamageResult::Damaged)) {
        ChangeState(State::Triggered);
    }
    return result;
}

Routine MineElement::Explode(bool fromDeath) {
    // The first call wins. A queued enemy turn that comes after the mine was broken ends here.
    if (std::exchange(isExploding, true)) co_return;
    // A hero who ran into it and fell doesn't die before the blast.
    auto lock = DeathLock::Current().HoldIfOn();
    co_await AwaitIfAny(SendTrigger());
    // The mine can leave the grid during any wait, so its cell is checked again after each.
    // Returning early also releases the lock.
    if (!MainCell()) co_return;
    ChangeState(State::Exploded);
    if (fromDeath && deathExplosionDelay > 0) co_await Wait::ForSeconds(deathExplosionDelay);
    if (!MainCell()) co_return;
    // A killed mine has already reported its death, unless the heroes' turn still holds back all deaths.
    DeathSignal death{{.sender = this}};
    Signals::SendSignal(*this, death);
    // With the recipients disconnected, they can't get a second death signal from this mine.
    Signals::DisconnectAllRecipients<DeathSignal>(*this);
    co_await Blast(std::move(lock));
}

// This is a plain function, not a coroutine: the signal goes out at the call, and only the
// recipients' routines are left to wait for.
Routine MineElement::SendTrigger() {
    TriggerSignal signal{{.sender = this}, true};
    signal.canWaitOnCoroutines = true;
    Signals::SendSignal(*this, signal);
    Signals::DisconnectAllRecipients<TriggerSignal>(*this);
    return signal.SenderWaitCoroutine();
}

/// Also waits for everything it sets off, such as other mines.
Routine MineElement::Blast(std::unique_ptr<DeathLock::Hold> lock) {
    if (explosionFx) CurrentGrid()->InstantiateInCell(*explosionFx, MainCell()->coords);
    AttackReactions reactions;
    for (Cell* cell : BlastedCells()) {
        // Must come before the strike, so that deaths it causes are already attributed to the
        // mine.
        DeathLock::Current().AttributeDeathsIn(*cell, *this);
        Hazard::StrikeCell(*this, *cell, explosionDamage, explosionDamageType, &reactions);
    }
    // Released only after all cells are hit, so held deaths don't interfere with the strikes.
    lock.reset();
    // Frees the cell before the waits below, while the object itself lives on until the reactions
    // are over.
    if (MainCell()) MainCell()->RemoveElement(*this);
    if (stateTriggered) stateTriggered->SetActive(false);
    if (explosionDuration > 0) co_await Wait::ForSeconds(explosionDuration);
    co_await AwaitIfAny(reactions.AttackerWaitCoroutine());
    DestroyWithWarning(Owner());
}

}  // namespace quib
