/*
 * Binds the element to a neighbouring enemy, hides it off the grid and brings it back once that
 * host loses hitpoints or shield. FindTarget must set the target before Strengthen and Hide, which
 * use it unchecked. While it is hidden, subscriptions to the host wait for a loss; WaitAndSeparate
 * then ends them and puts the element back into a cell. From then on targetOffset tells
 * ShadowBehaviour which side to keep to. The depletion of either one is passed on to the other as
 * a deadly attack.
 */
#include "battle/enemies/shadows/ShadowElement.h"

#include <cmath>

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/signals/Signals.h"
#include "battle/grid/traversal/GridAreas.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(ShadowElement)

static constexpr int deadly = 1'000'000;

void ShadowElement::OnEnabled() {
    EnemyElement::OnEnabled();
    if (Hitpoints()) WhileEnabled(Hitpoints()->Container().OnHitpointsDepleted, &ShadowElement::OwnDepleted);
    GridBattle* battle = GridBattle::Main();
    if (!battle) return;
    WhileEnabled(battle->OnPhaseChanged, &ShadowElement::PhaseChanged);
    WhileEnabled(battle->OnBeforeEnemyTurns, &ShadowElement::FollowInTurn);
}

// Slipping into somebody.

void ShadowElement::OnAddToFirstCell() {
    EnemyElement::OnAddToFirstCell();
    const Phase phase = Battle().CurrentPhase();
    // Relies on the order of the Phase values. Outside this range the search is put off until
    // LevelStart.
    if (Phase::PlayerPlanification <= phase && phase <= Phase::Hazards)
        FindTarget();
    else
        isWaitingForStart = true;
}

void ShadowElement::PhaseChanged(Phase, Phase to) {
    // The exchange clears the flag, so a later LevelStart doesn't search again. In other phases it
    // isn't evaluated and the flag stays.
    if (to == Phase::LevelStart && std::exchange(isWaitingForStart, false)) FindTarget();
}

void ShadowElement::FindTarget() {
    target = FindNeighborEnemy();
    // Without a host it stays visible in its cell, and ShadowBehaviour refuses to plan for it.
    if (!Check(bool(target), "ShadowElement: Could not find a neighboring enemy to attach to")) return;
    if (injectBehaviour) target->InjectBehaviour(*injectBehaviour, "Shadow");
    if (target->Hitpoints()) {
        WhileEnabled(target->Hitpoints()->Container().OnHitpointsDepleted, &ShadowElement::TargetDepleted);
        // Comes before Hide, so that the changes made here aren't heard by the subscriptions that
        // drive it out.
        Strengthen();
    }
    Hide();
}

EnemyElement* ShadowElement::FindNeighborEnemy() const {
    // The first enemy found wins, so the order of the directions decides between several
    // neighbours.
    for (glm::ivec2 direction : GridTraversal::CardinalDirections)
        for (const Cell* cell : GridTraversal::IterateNeighborCells(*this, direction))
            for (const Ref<CellElement>& element : cell->Elements())
                if (auto* enemy = dynamic_cast<EnemyElement*>(element.Get()); enemy && enemy != this)
                    return enemy;
    return nullptr;
}

void ShadowElement::Strengthen() {
    target->MultiplyLife(healthMultiplier);
    auto* shield = target->GetBuff<ShieldBuff>();
    if (!shield || healthMultiplier <= 0) return;
    // Both values rise by the same amount, so damage already taken stays the same in points. With
    // a multiplier of 20, a shield at 2 of 3 gets 57 more and stands at 59 of 60.
    const int more =
        int(std::nearbyint(healthMultiplier * float(shield->MaxHitpoints()))) - shield->MaxHitpoints();
    shield->SetMaxHitpoints(shield->MaxHitpoints() + more);
    shield->SetHitpoints(shield->Hitpoints() + more);
}

void ShadowElement::Hide() {
    if (!MainCell()) return;
    if (target->Hitpoints())
        hiddenSubscriptions.Add(target->Hitpoints()->Container().OnHitpointsChanged, this,
                                &ShadowElement::TargetHitpointsChanged);
    if (auto* shield = target->GetBuff<ShieldBuff>())
        hiddenSubscriptions.Add(shield->OnShieldHitpointsChanged, this, &ShadowElement::TargetShieldChanged);
    SetVisible(false);
    // Having no cell is what marks it as hidden from here on: Separate and FollowInTurn both test
    // for it.
    MainCell()->RemoveElement(*this);
}

void ShadowElement::SetVisible(bool value) {
    SetUIVisible(value);
    if (Animation() && Animation()->visualRoot) Animation()->visualRoot->SetActive(value);
}

// Stepping out.

void ShadowElement::TargetHitpointsChanged(const HitpointsEventArgs& change) {
    // Healing doesn't drive it out, only a loss does.
    if (change.hitpointsDelta < 0) Start(WaitAndSeparate());
}

void ShadowElement::TargetShieldChanged(ShieldBuff&, int delta) {
    if (delta < 0) Start(WaitAndSeparate());
}

/// Waits a frame, as the blow that drives it out may still kill its host.
Routine ShadowElement::WaitAndSeparate() {
    // Ended before the wait, so that further blows during this frame don't start another
    // separation.
    hiddenSubscriptions.EndAll();
    co_await NextFrame();
    Separate();
}

void ShadowElement::Separate() {
    if (MainCell()) return;
    // It is shown even if the host is gone or it is depleted itself; in those cases it just
    // doesn't return to a cell.
    SetVisible(true);
    if (!target || !target->MainCell() || IsDepleted()) return;
    FindNewOffset();
    Cell& own = *target->MainCell();
    Cell* beside = own.HomeGrid().TryCellAt(own.coords + targetOffset);
    // It shares the host's own cell if the offset leads off the grid, or if it is still zero
    // because no free cell was found.
    Cell& cell = beside ? *beside : own;
    cell.AddElement(*this);
    Owner().transform.SetLocalPosition(cell.HomeGrid().LocalPointForCell(cell));
    if (Animation()) Animation()->PlayAnimation(AnimationType::Spawn);
    Battle().QueueCoroutine(SendStepOutSignal());
}

/// Gives a dialogue time to say something about it.
Routine ShadowElement::SendStepOutSignal() {
    if (!IsAlive()) co_return;
    TriggerSignal signal{{.sender = this}, true};
    signal.stateless = signal.canWaitOnCoroutines = true;
    Signals::SendSignal<TriggerSignal>(*this, signal);
    co_await AwaitIfAny(signal.SenderWaitCoroutine());
}

/// Without room beside its host, it steps out two cells away.
void ShadowElement::FindNewOffset() {
    if (!target || !target->MainCell()) return;
    std::vector<Cell*> free;
    auto addIfFree = [&](Cell* cell) {
        // Leaving out its own cell makes a dodge pick a different one. While it is hidden it has
        // no cell, and this test excludes nothing.
        if (cell != MainCell() && CanTraverseCell(*cell) && !Holds(*cell, ElementKind::Enemy))
            free.push_back(cell);
    };
    for (glm::ivec2 direction : GridTraversal::CardinalDirections)
        for (Cell* cell : GridTraversal::IterateNeighborCells(*target, direction))
            addIfFree(cell);
    // The wider search is for a shadow that has no side yet. One that already has an offset keeps
    // it when nothing is free.
    if (free.empty() && targetOffset == glm::ivec2(0))
        for (Cell* cell : GridTraversal::IterateCellsWithinRange(*target->MainCell(), 2, 2))
            addIfFree(cell);
    Shuffle(free);
    // With the host at (4, 2) and (5, 2) picked, the offset is (1, 0). If the host then heads for
    // (7, 2), ShadowBehaviour aims for (8, 2).
    if (!free.empty()) targetOffset = free.front()->coords - target->MainCell()->coords;
}

/// It dodges to another side, if it survives.
void ShadowElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    EnemyElement::OnStruck(attack, result);
    // This changes just the offset; the shadow moves there when ShadowBehaviour next plans a path.
    if (!HasDied(result)) FindNewOffset();
}

// Following.

Routine ShadowElement::FollowInTurn() {
    // Taken anew before the enemy turns, as the host's priority may have changed: 5 for the host
    // gives 4 here.
    if (MainCell() && target && target->MainCell()) enemyTurnPriority = target->EnemyTurnPriority() - 1;
    return {};
}

void ShadowElement::TargetDepleted(const HitpointsDepletedEventArgs& depletion) {
    // The origin of the first fatal blow is kept, while the host is named as the attacker.
    ReceiveAttack({.damage = deadly, .origin = depletion.attack.OriginOrAttacker(), .attacker = target});
}

void ShadowElement::OwnDepleted(const HitpointsDepletedEventArgs& depletion) {
    if (target)
        target->ReceiveAttack(
            {.damage = deadly, .origin = depletion.attack.OriginOrAttacker(), .attacker = this});
}

}  // namespace quib
