#include "battle/enemies/elements/EnemyElement.h"

#include <algorithm>

#include "battle/enemies/behaviours/EnemyBehaviour.h"
#include "battle/grid/BattleDriver.h"
#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/elements/PathProxyElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/modules/EnemyProximityDetectionModule.h"
#include "core/routines/Wait.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(EnemyElement)

void EnemyElement::OnAddedToGrid() {
    MovingElement::OnAddedToGrid();
    Battle().OnEnemyQueueTurn.Subscribe(this, &EnemyElement::QueueForTurn);
}

void EnemyElement::OnWillRemoveFromGrid() {
    MovingElement::OnWillRemoveFromGrid();
    if (BattleDriver* battle = BattleDriver::Main())
        battle->OnEnemyQueueTurn.Unsubscribe(this, &EnemyElement::QueueForTurn);
}

void EnemyElement::OnAddedToCell() {
    MovingElement::OnAddedToCell();
    if (!startCell) startCell = MainCell();
}

void EnemyElement::OnDisabled() {
    MovingElement::OnDisabled();
    plan = {};
}

void EnemyElement::OnPathAborted() {
    MovingElement::OnPathAborted();
    plan = {};
}

void EnemyElement::QueueForTurn() {
    if (Proximity() && !Proximity()->IsAlerted()) return;
    EnemyQueueTurnEventArgs turn{*this};
    OnBeforeQueueTurn(turn);
    if (turn.skipTurn) return;
    turnPriority = DetermineEnemyTurnPriority();
    Battle().QueueForEnemyTurn(*this);
}

int EnemyElement::DetermineEnemyTurnPriority() const {
    int nearest = 100;
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && hero->MainCell() && MainCell())
            nearest = std::min(
                nearest, GridTraversal::ManhattanDistance(hero->MainCell()->coords, MainCell()->coords));
    return movementPriority * 100 - nearest + 100;
}

Routine EnemyElement::RolloverEnemyTurn() {
    if (enemyProfile) co_await AwaitIfAny(enemyProfile->DoRolloverTurn(this, plan));
    plan.EndRollover();
}

bool EnemyElement::PrepareMove() {
    plan = enemyProfile ? enemyProfile->PrepareTurn(*this, std::move(plan)) : EnemyPlan();
    if (!plan.HasMovement()) return false;
    reachableNode = FindReachableNode();
    CurrentGrid()->CellAt(plan.path[reachableNode]).AddElement(PathProxyElement::CreateFor(*this));
    return true;
}

int EnemyElement::StepCost(int node) {
    Cell* cell = CurrentGrid()->TryCellAt(plan.path[node]);
    return cell ? CostForTraversingCell(*cell, false).step : GridTraversal::ImpassableCost.step;
}

/// As far as its steps take it, and back to where it can stop.
int EnemyElement::FindReachableNode() {
    int reachable = 0;
    int64_t steps = 0;
    for (int node = 1; node < int(plan.path.size()); ++node) {
        steps += StepCost(node);
        if (steps > stepsPerTurn) break;
        reachable = node;
    }
    while (reachable > 0 && !CanTraverseCell(CurrentGrid()->CellAt(plan.path[reachable])))
        --reachable;
    return reachable;
}

void EnemyElement::OnPathsDecided() {
    if (Proxy()) Proxy()->RemoveProxy();
}

void EnemyElement::OnStartMove() {
    if (Proximity()) Proximity()->ActivateAlertMark(false);
    isMoving = true;
}

EnemyElement::NextMove EnemyElement::CheckNextMove() {
    const int next = plan.pathIndex + 1;
    const bool isThere = !MainCell() || next > reachableNode || next >= int(plan.path.size());
    const int cost = isThere ? 0 : StepCost(next);
    if (cost == GridTraversal::ImpassableCost.step) {
        StopWalking();
        return NextMove::Blocked;  // perhaps not for long
    }
    if (!isThere && plan.stepsTaken + int64_t(cost) <= stepsPerTurn) return NextMove::Step;
    StopWalking();
    if (std::exchange(isMoving, false)) OnMovementStop(*this, false);
    return NextMove::Finished;
}

/// It stands in the next cell from the beginning of the step, so that nobody else takes it.
Routine EnemyElement::MoveOne() {
    const float speed = std::max(moveSpeed, 0.01f);
    const float seconds = CurrentGrid()->cellSize / speed;
    if (Animation() && !std::exchange(isWalkShown, true))
        Animation()->PlayAnimation(AnimationType::Move, true, speed / std::max(moveUnitsPerSecond, 0.01f));
    const int node = ++plan.pathIndex;
    plan.stepsTaken += StepCost(node);
    const Ref<Cell> target = &CurrentGrid()->CellAt(plan.path[node]);
    SetDirection(target->coords - MainCell()->coords);
    Animate::To(Owner(), seconds, "localPosition", CurrentGrid()->LocalPointForCell(*target))
        .Ease(Easing::Linear);
    co_await AwaitIfAny(target->WaitBeforeAddElement(*this));
    if (!MainCell()) co_return;
    target->AddElement(*this);
    if (!MainCell()) co_return;
    co_await AwaitIfAny(target->WaitAfterAddElement(*this));
    co_await Wait::ForSeconds(seconds);
}

void EnemyElement::StopWalking() {
    if (std::exchange(isWalkShown, false)) Animation()->StopAnimation(AnimationType::Move);
}

void EnemyElement::OnEnemyWasBlocked() {
    isMoving = false;
    OnMovementStop(*this, true);
}

Routine EnemyElement::EnemyTurn() {
    if (enemyProfile && MainCell()) co_await AwaitIfAny(enemyProfile->DoTurn(this, plan));
    plan.EndTurn();
}

CellElement* EnemyElement::TargetPlayer() const {
    return plan.target && plan.target->Is(ElementKind::Player) ? plan.target.Get() : nullptr;
}

glm::ivec2 EnemyElement::MovementTargetCoords() const {
    const Cell* target = Proxy() && Proxy()->MainCell() ? Proxy()->MainCell() : MainCell();
    return target ? target->coords : glm::ivec2(0);
}

GridTraversal::Cost EnemyElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                  bool willStopInCell) {
    if (overtowerSmallEnemies && traverser.Is(ElementKind::Minion)) return DefaultCostButAvoidFire();
    if (traverser.Is(ElementKind::Goo | ElementKind::Vegetation | ElementKind::Shadow) ||
        (othersCanCrossWhileMoving && !willStopInCell && traverser.Is(ElementKind::Enemy)))
        return GridTraversal::DefaultCost;
    return MovingElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

Blocking EnemyElement::IsTarget(CellElement& element, Blocking) {
    return element.Is(ElementKind::Player | ElementKind::SpikeCube) ? Blocking::Target : Blocking::None;
}

DamageResult EnemyElement::HandleFriendlyFire(ElementAttack& attack, int friendlyFireLightDamage) {
    if (!attack.origin || !attack.origin->Is(ElementKind::Enemy) ||
        HasAny(attack.damageType, DamageType::FriendlyFire))
        return DamageResult::None;
    if (friendlyFireLightDamage <= 0 || !HasAny(attack.damageType, DamageType::FriendlyFireLight))
        return DamageResult::Ignored;
    attack.damage = std::min(attack.damage, friendlyFireLightDamage);
    return DamageResult::None;
}

DamageResult EnemyElement::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = HandleFriendlyFire(attack, friendlyFireLight);
    return WasIgnored(result) ? result : MovingElement::ReceiveAttack(attack);
}

void EnemyElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    MovingElement::OnStruck(attack, result);
    if (HasDied(result) || !MainCell()) return;
    if (canBeStunned && HasAny(attack.damageType, DamageType::Stun)) {
        StunBuffConfig stun;
        stun.turns = 1;
        stun.AddBuff(*this);
    }
    if (Proximity()) Proximity()->Activate();
}

void EnemyElement::OnStartPush() {
    if (plan.HasAttack()) marks.ClearMarks();
}

void EnemyElement::OnEndPush() {
    if (plan.HasAttack()) plan.attack->Mark();
}

}  // namespace quib
