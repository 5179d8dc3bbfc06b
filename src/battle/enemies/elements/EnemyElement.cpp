/*
 * Plans and carries out a monster's turn, with `profileCtx` as the plan that its methods share.
 * QueueForTurn signs it up, and PrepareMove gets a plan from the profile and fixes how far along
 * the path it can walk. CheckNextMove and MoveOne then take it there cell by cell, and EnemyTurn
 * lets the profile act where it stands. PrepareMove has to come before the walk, since the walk
 * relies on `reachablePathIndex`. Attacks, pushes and kicks from outside can change or end the
 * plan in between.
 */
#include "battle/enemies/elements/EnemyElement.h"

#include <algorithm>
#include <cmath>

#include "battle/enemies/elements/EnemyBehaviour.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/StunBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/PathProxyElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(EnemyElement)

void EnemyElement::OnAddedToGrid() {
    MovingElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnEnemyQueueTurn, &EnemyElement::QueueForTurn);
}

void EnemyElement::OnAddedToCell() {
    MovingElement::OnAddedToCell();
    if (!startCell) startCell = MainCell();
}

void EnemyElement::OnDisabled() {
    MovingElement::OnDisabled();
    profileCtx = {};
}

// The empty plan has no path, so the next CheckNextMove reports the walk as finished.
void EnemyElement::OnPathAborted() {
    MovingElement::OnPathAborted();
    profileCtx = {};
}

// A monster without a proximity module counts as awake. Listeners of OnBeforeQueueTurn can still
// make it skip the turn.
void EnemyElement::QueueForTurn() {
    if (Proximity() && !Proximity()->IsAlerted()) return;
    EnemyQueueTurnEventArgs turn{*this};
    OnBeforeQueueTurn(turn);
    if (turn.skipTurn) return;
    // Set before queueing, because the queue can read it through EnemyTurnPriority.
    enemyTurnPriority = DetermineEnemyTurnPriority();
    Battle().QueueForEnemyTurn(*this);
}

// The profile is shared, so the change goes into a private copy that `ownProfile` keeps alive. A
// second call copies the first copy, and `enemyProfile` moves on to the new one before the old one
// is released. Just the name, patterns and behaviours are carried over.
void EnemyElement::InjectBehaviour(EnemyBehaviour& behaviour, const std::string& reason) {
    if (!enemyProfile) return;
    auto changed = std::make_shared<EnemyProfile>();
    changed->name = enemyProfile->name + " (" + reason + ")";
    changed->actionPatterns = enemyProfile->actionPatterns;
    changed->behaviours = enemyProfile->behaviours;
    changed->behaviours.insert(changed->behaviours.begin(), &behaviour);
    enemyProfile = changed.get();
    ownProfile = std::move(changed);
}

void EnemyElement::MultiplyLife(float factor, const Ref<Sprite>& sign) {
    if (!Hitpoints() || factor <= 0 || factor == 1) return;
    const int before = Hitpoints()->MaxHitpoints();
    LifeBuffConfig life;
    life.sign = sign;
    // The buff holds the difference, which may be negative. 10 hitpoints with a factor of 1.5
    // become 15, so it adds 5; 4 with a factor of 0.1 round to 0, are raised to 1, and it takes
    // away 3.
    life.hitpoints = std::max(1, int(std::nearbyint(factor * float(before)))) - before;
    life.AddBuff(*this);
}

// The distance is capped at 100, so that a higher `movementPriority` outweighs nearness: priority
// 1 far from all heroes gives 100, priority 0 right beside one gives 99.
int EnemyElement::DetermineEnemyTurnPriority() const {
    int nearest = 100;
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && hero->MainCell() && MainCell())
            nearest = std::min(
                nearest, GridTraversal::ManhattanDistance(hero->MainCell()->coords, MainCell()->coords));
    return movementPriority * 100 - nearest + 100;
}

Routine EnemyElement::RolloverEnemyTurn() {
    if (enemyProfile) co_await AwaitIfAny(enemyProfile->DoRolloverTurn(this, profileCtx));
    profileCtx.ResetAfterRolloverTurn();
}

// Hands the old plan to the profile, which returns the next one. The proxy marks the cell where
// the walk will end until OnPathsDecided removes it; `reachablePathIndex` must be set first,
// because GetPathTarget reads it.
bool EnemyElement::PrepareMove() {
    profileCtx =
        enemyProfile ? enemyProfile->PrepareTurn(*this, std::move(profileCtx)) : EnemyPatternContext();
    if (!profileCtx.HasMovement()) return false;
    reachablePathIndex = FindReachablePathIndex();
    CurrentGrid()->CellAt(*GetPathTarget()).AddElement(PathProxyElement::CreateFor(*this));
    return true;
}

// The cost of passing through, not of stopping. A cell missing from the grid counts as impassable.
int EnemyElement::StepCost(int node) {
    Cell* cell = CurrentGrid()->TryCellAt(profileCtx.path[node]);
    return cell ? CostForTraversingCell(*cell, false).step : GridTraversal::ImpassableCost.step;
}

/// As far as its steps take it, and then back to a cell where it can stop.
int EnemyElement::FindReachablePathIndex() {
    // Index 0 is where the walk starts, so it means staying. With 3 steps per turn and costs of 1,
    // 1 and 2, the sums are 1, 2 and 4, and the walk ends at index 2.
    int reachable = 0;
    // Wide enough that adding a huge impassable cost can't overflow.
    int64_t steps = 0;
    for (int node = 1; node < int(profileCtx.path.size()); ++node) {
        steps += StepCost(node);
        if (steps > stepsPerTurn) break;
        reachable = node;
    }
    // The path may lead through cells where it can't stop, such as those of monsters with
    // `othersCanCrossWhileMoving`.
    while (reachable > 0 && !CanTraverseCell(CurrentGrid()->CellAt(profileCtx.path[reachable])))
        --reachable;
    return reachable;
}

std::optional<glm::ivec2> EnemyElement::GetPathTarget() const {
    return profileCtx.HasMovement() ? std::optional(profileCtx.path[reachablePathIndex]) : std::nullopt;
}

void EnemyElement::OnPathsDecided() {
    if (Proxy()) Proxy()->RemoveProxy();
}

void EnemyElement::OnStartMove() {
    if (Proximity()) Proximity()->ActivateAlertMark(false);
    isMoving = true;
}

// Looks up the cost again before each step, since others may have moved after the path was
// planned. If Blocked, `isMoving` and the path stay as they are, so the caller can ask again later
// or give up with OnEnemyWasBlocked.
EnemyElement::NextMove EnemyElement::CheckNextMove() {
    if (!MainCell()) return NextMove::Finished;
    const int next = profileCtx.currentPathIndex + 1;
    const bool isThere = next > reachablePathIndex || next >= int(profileCtx.path.size());
    const int cost = isThere ? 0 : StepCost(next);
    if (cost == GridTraversal::ImpassableCost.step) {
        StopMove();
        return NextMove::Blocked;  // perhaps not for long
    }
    // The cost may have risen since planning: with 3 of 4 steps used and a next cell that now
    // costs 2, the walk ends here.
    if (!isThere && profileCtx.currentPathSteps + int64_t(cost) <= stepsPerTurn) return NextMove::Step;
    StopMove();
    OnMovementStop(*this, false);
    isMoving = false;
    return NextMove::Finished;
}

/// Occupies the next cell from the beginning of the step, so that nobody else takes it.
Routine EnemyElement::MoveOne() {
    // Relies on CheckNextMove having just returned Step, because it reads the next path node
    // without checking the range.
    const float timePerCell = StartMove();
    const int node = ++profileCtx.currentPathIndex;
    profileCtx.currentPathSteps += StepCost(node);
    const Ref<Cell> start = MainCell(), target = &CurrentGrid()->CellAt(profileCtx.path[node]);
    SetDirection(target->coords - MainCell()->coords);
    Animate::To(Owner(), timePerCell, "localPosition", CurrentGrid()->LocalPointForCell(*target))
        .Ease(Easing::Linear);
    co_await AwaitIfAny(target->WaitBeforeAddElement(*this));
    // While it waited, it may have been moved or removed. Going on would pull it into the target
    // cell from elsewhere.
    if (MainCell() != start) co_return;  // also if its step has closed the door on it
    target->AddElement(*this);
    // Entering a cell can take it off the grid.
    if (!MainCell()) co_return;
    co_await AwaitIfAny(target->WaitAfterAddElement(*this));
    co_await Wait::ForSeconds(timePerCell);
}

/// Starts the walking animation. Returns the seconds per cell.
float EnemyElement::StartMove() {
    const float speed =
        Check(moveSpeed > 0, "{0} can't move with the speed {1}", Owner().Name(), moveSpeed) ? moveSpeed : 1;
    // Starts the animation once for the whole walk, not once per cell. It plays faster the faster
    // the monster is: a speed of 4 with 2 `moveUnitsPerSecond` doubles the rate. The lower bound
    // avoids dividing by zero.
    if (Animation() && !std::exchange(isPlayingMoveAnimation, true))
        Animation()->PlayAnimation(AnimationType::Move, true, speed / std::max(moveUnitsPerSecond, 0.01f));
    return CurrentGrid()->cellSize / speed;
}

void EnemyElement::StopMove() {
    // The flag is set just when there was an animation to play, so Animation() needs no check of
    // its own here.
    if (std::exchange(isPlayingMoveAnimation, false)) Animation()->StopAnimation(AnimationType::Move);
}

// Ends a walk that CheckNextMove reported as Blocked; the animation has already stopped there.
void EnemyElement::OnEnemyWasBlocked() {
    OnMovementStop(*this, true);
    isMoving = false;
}

Routine EnemyElement::EnemyTurn() {
    OnPathsDecided();  // not called yet if it acts out of turn
    if (enemyProfile && MainCell()) co_await AwaitIfAny(enemyProfile->DoTurn(this, profileCtx));
    profileCtx.ResetAfterTurn();
}

CellElement* EnemyElement::TargetPlayer() const {
    const auto& target = profileCtx.target;
    return target && target->Is(ElementKind::Player) ? target.Get() : nullptr;
}

// Meant for the time between PrepareMove and OnPathsDecided, while the proxy is on the grid.
// Otherwise it warns and falls back to its own cell, or to (0, 0) without one.
glm::ivec2 EnemyElement::MovementTargetCoords() const {
    if (Proxy() && Proxy()->MainCell()) return Proxy()->MainCell()->coords;
    LogWarning("MovementTargetCoords on {0}: Element has no Proxy set, using own coords", Owner().Name());
    return MainCell() ? MainCell()->coords : glm::ivec2(0);
}

// `traverser` is the one who wants to enter this monster's cell. With `othersCanCrossWhileMoving`
// other monsters may pass but not stop, which is why FindReachablePathIndex may have to step back.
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

// None lets the attack go on, Ignored ends it in ReceiveAttack. The cap is written into the
// caller's attack: with a limit of 5, a light attack of 8 does 5 and one of 3 still does 3. A
// limit of 0 ignores light attacks.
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

// Tests the same damage flags as HandleFriendlyFire, so the two have to change together.
bool EnemyElement::ShouldShowTargetMark(const CellMark& mark) const {
    const bool isFromMonster = mark.element && mark.element->Is(ElementKind::Enemy);
    return !isFromMonster ||
           HasAny(mark.damageType, DamageType::FriendlyFire | DamageType::FriendlyFireLight);
}

void EnemyElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    MovingElement::OnStruck(attack, result);
    // A dead or removed monster gets neither a stun nor a wake-up.
    if (HasDied(result) || !MainCell()) return;
    if (canBeStunned && HasAny(attack.damageType, DamageType::Stun)) {
        StunBuffConfig stun;
        stun.turns = 1;
        stun.AddBuff(*this);
    }
    if (Proximity()) Proximity()->Activate();
}

// Takes the announced marks away while it is being pushed; OnEndPush sets them again. If the plan
// is dropped meanwhile, HasAttack keeps OnEndPush from using a missing pattern.
void EnemyElement::OnStartPush() {
    if (profileCtx.HasAttack()) marks.ClearMarks();
}

void EnemyElement::OnEndPush() {
    if (profileCtx.HasAttack()) profileCtx.patternCtx->Mark();
}

void EnemyElement::KickOut(CellElement& kicker) {
    // Comes before the base class moves it, or the running animation would go on dragging it
    // towards the old target.
    EndWalk();
    MovingElement::KickOut(kicker);
}

void EnemyElement::EndWalk() {
    Animate::Stop(Owner(), "localPosition");
    // Makes the current node the last one, so CheckNextMove finishes instead of walking on along a
    // path that starts elsewhere.
    reachablePathIndex = profileCtx.currentPathIndex;
}

}  // namespace quib
