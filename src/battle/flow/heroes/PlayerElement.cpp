/*
 * Takes a hero through a turn. Phase changes decide when he can be selected, queue his attack and
 * clear what is left over. Move walks the planned path, and CarryOutAttack runs the attack chosen
 * for him. His plan, his ghost and the attack context are shared by these steps: a ghost in a cell
 * means that he is going to leave his own, which changes how he blocks others. The attack context
 * normally goes when his turn ends, but is kept for a pattern with a second part, which
 * ActBeforeEnemyAttacks then runs.
 */
#include "battle/flow/heroes/PlayerElement.h"

#include <algorithm>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerActionPattern.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/elements/AttackCamera.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "battle/grid/traversal/FindPath.h"
#include "engine/data/Describe.h"
#include "input/InputManager.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(PlayerElement)

void PlayerElement::OnEnabled() {
    MovingElement::OnEnabled();
    HeroBattle& battle = HeroBattle::Current();
    WhileEnabled(battle.OnBeforePhaseChanged, &PlayerElement::PhaseWillChange);
    WhileEnabled(battle.OnPhaseChanged, &PlayerElement::PhaseChanged);
    WhileEnabled(OnGhostOrSelfVisibilityChanged, &PlayerElement::VisibilityMayHaveChanged);
}

void PlayerElement::OnDisabled() {
    MovingElement::OnDisabled();
    DropAttack();
}

void PlayerElement::OnAddedToGrid() {
    if (playerProfile) outScreenIcon = playerProfile->outOfScreenIcon;
    MovingElement::OnAddedToGrid();
    // The ghost is kept, so returning to a grid doesn't make a second one.
    if (!ghostInstance) MakeGhost();
}

void PlayerElement::OnWillRemoveFromGrid() {
    // Comes before the base call, while he still belongs to the grid in which the plan was made.
    if (HeroBattle::Main()) plan.Reset(true);  // the battle may already be gone
    MovingElement::OnWillRemoveFromGrid();
}

// Uses the ghost prefab if there is one, otherwise a bare object with just a CharacterGhost. The
// cell {0, 0} is only a place to start: RemoveGhost at the end takes the ghost away until a plan
// needs it.
void PlayerElement::MakeGhost() {
    if (ghost)
        ghostInstance = &CurrentGrid()->InstantiateElement(*ghost, {0, 0});
    else
        ghostInstance = &Object::Create(Owner().Name() + " (Ghost)", Owner().Parent()).Add<CharacterGhost>();
    ghostInstance->player = this;
    ghostInstance->LookLikePlayer();
    ghostInstance->OnVisibilityChanged.Subscribe(this, &PlayerElement::VisibilityMayHaveChanged);
    ghostInstance->RemoveGhost();
}

// Hears both the ghost and the hero himself. A change of the ghost refreshes the combined
// visibility, and enemies are updated when the event comes with this hero as its argument.
void PlayerElement::VisibilityMayHaveChanged(MovingElement& changed) {
    if (&changed != this)
        UpdateGhostOrSelfVisibility();
    else if (HeroBattle::Main())  // the battle may already be gone
        EnemyProximityDetectionModule::UpdateEnemiesToAlert();
}

// A planned direction of zero means that none is planned.
glm::ivec2 PlayerElement::GhostOrOwnDirection() {
    return plan.Direction() != glm::ivec2(0) ? plan.Direction() : Direction();
}

void PlayerElement::PhaseWillChange(Phase, Phase to) {
    // He is queued with or without a plan, but not twice if his attack was queued earlier. A hero
    // without a cell is left out.
    if (to == Phase::PlayerResolution && MainCell()) {
        plan.Stop();
        HeroBattle& battle = HeroBattle::Current();
        if (!battle.IsPlayerAttackQueued(*this)) battle.QueuePlayerAttack(*this);
    }
    SetCanBeSelectedInPhase(to == Phase::PlayerPlanification);
}

// When planning begins, the last turn's attack and combination are forgotten. From planning to
// PlayerResolution, only combo marks and the pairing go, as plan and attack are about to be used.
// From PlayerResolution to a later phase, the ghost, plan and marks go too, and so does the attack
// unless its pattern has a second part.
void PlayerElement::PhaseChanged(Phase from, Phase to) {
    HeroPair& heroes = HeroBattle::Current().heroes;
    if (to == Phase::PlayerPlanification) {
        DropAttack();
        // Locks without this flag last beyond the turn.
        if (HasAny(lock, PlayerLocking::ResetBeforePlayerTurn)) SetLock(PlayerLocking::None);
        hasBeenSelected = false;
        heroes.EndOverride(*this);
        ForgetCombination();
        OnPlannedMoveChanged(*this);
    } else {
        marks.ClearMarks(MarkTag::Combo);
        heroes.Separate();
        if (to != Phase::PlayerResolution) {  // the level may have ended before his turn
            if (Ghost()) Ghost()->RemoveGhost();
            plan.Reset(true);
            marks.ClearMarks();
        }
    }
    const auto* pattern = attack ? dynamic_cast<PlayerActionPattern*>(attack->pattern.Get()) : nullptr;
    // ActBeforeEnemyAttacks reads the attack member later, so dropping it here would cancel the
    // second part. The next planning phase drops it.
    if (from == Phase::PlayerResolution && !(pattern && pattern->ActsBeforeEnemyAttacks())) {
        DropAttack();
        OnPlannedMoveChanged(*this);
    }
}

void PlayerElement::SetCanBeSelectedInPhase(bool value) {
    // Tells listeners only of a real change. A lock may still prevent selection, so they have to
    // ask CanBeSelected.
    if (std::exchange(canBeSelectedInPhase, value) != value) OnCanBeSelectedChanged(*this);
}

void PlayerElement::SetLock(PlayerLocking value) {
    if (value == lock) return;
    // The answer also depends on the phase, the cell and the current selection, so it is compared
    // before and after instead of being derived from the flags.
    const bool couldBeSelected = CanBeSelected();
    lock = value;
    OnLockChanged(*this);
    if (CanBeSelected() != couldBeSelected) OnCanBeSelectedChanged(*this);
    // Planning stops if the lock forbids the very thing being planned. Locking Rotation doesn't
    // interrupt a path that is being drawn.
    if ((HasAny(value, PlayerLocking::Rotation) && plan.Mode() == PlanningMode::Direction) ||
        (HasAny(value, PlayerLocking::Movement) && plan.Mode() == PlanningMode::Movement))
        plan.Stop();
}

// A hero locked against selection still counts as selectable while he is the selected one, if the
// lock has NoAutomaticDeselect. This lets him stay selected, but not be chosen again afterwards.
bool PlayerElement::CanBeSelected() const {
    if (!canBeSelectedInPhase || !MainCell()) return false;
    if (!HasAny(lock, PlayerLocking::Selection)) return true;
    const HeroSelection* selection = HeroBattle::Current().Selection();
    return HasAny(lock, PlayerLocking::NoAutomaticDeselect) && selection && selection->Selected() == this;
}

void PlayerElement::OnSelected() {
    hasBeenSelected = true;
    HeroPair& heroes = HeroBattle::Current().heroes;
    heroes.GiveInitiativeToOtherIfApart(*this);
    heroes.ChooseAndMarkAttacksAgain();
    ShowSelection();
}

// The selection must already have moved on, since ShowSelection and CanBeSelected both compare it
// with this hero.
void PlayerElement::OnDeselected() {
    gamepad.OnMoveEnd();  // a key that is still held steers the other hero from now on
    gamepad.OnRotateEnd();
    if (plan.IsPlanningWith(gamepad)) plan.Stop();  // a key plans a little longer than it is pressed
    ShowSelection();
    // Losing the selection ends the exception made in CanBeSelected, so the answer may have
    // changed without any change of the lock.
    if (HasAny(lock, PlayerLocking::NoAutomaticDeselect)) OnCanBeSelectedChanged(*this);
}

void PlayerElement::ShowSelection() {
    const HeroSelection* selection = HeroBattle::Current().Selection();
    // Only one of the two is enlarged, and the other goes back to 1. This also corrects the size
    // when the ghost appears or goes between two calls.
    const MovingElement* enlarged = selection && selection->Selected() == this ? &GhostOrSelf() : nullptr;
    for (MovingElement* shown : {static_cast<MovingElement*>(this), static_cast<MovingElement*>(Ghost())})
        if (shown && shown->Animation())
            shown->Animation()->Enlarge(shown == enlarged ? selectedVisualScale : 1);
}

void PlayerElement::ResetMovement() {
    if (!plan.HasStartedPlanning()) return;
    plan.DiscardPlan();
    HeroBattle& battle = HeroBattle::Current();
    if (HeroSelection* selection = battle.Selection()) selection->SetSelected(this);
    const InputManager* input = InputManager::Main();
    // Without an InputManager the event is raised as well.
    if (!(input && input->UsingGamepad())) battle.heroes.OnShouldBeSeen(*this);
}

void PlayerElement::ShakeHead() {
    Sound::Play(*this, refusalSound.Get());
    InputManager::Rumble(RumbleLibrary::Preset::Error);
    if (const AnimationModule* seen = GhostOrSelf().Animation(); seen && seen->visualRoot)
        Animate::FromTo(*seen->visualRoot, 1.4f, "localEulerAngles", glm::vec3(0, 0, 28), glm::vec3(0))
            .Ease(EasingType::Elastic, EasingDirection::Out);
}

void PlayerElement::RefuseAsLocked() {
    if (!IsActiveAndEnabled() || !MainCell()) return;
    ShakeHead();
    HeroBattle::Current().heroes.OnLocked(*this);
}

// Shows why he can't go there. Outside the field he only shakes his head. If he could stop in the
// cell, steps must be what is missing. Otherwise the cell itself is the reason and gets the mark,
// for instance when the other hero stays in it.
void PlayerElement::Refuse(glm::ivec2 coords) {
    if (!IsActiveAndEnabled() || !MainCell()) return;
    ShakeHead();
    Cell* cell = CurrentGrid()->TryCellAt(coords);
    if (!cell) return;  // the player can see the edge of the field
    const GridTraversal::Cost cost = CostForTraversingCell(*cell, true);
    if (!cost.IsClosed() && !HasAny(cost.flags, GridTraversal::CellFlags::CannotStop))
        HeroBattle::Current().heroes.OnStepsMissing(*this);
    else if (refusalMark)
        CurrentGrid()->InstantiateInCell(*refusalMark, coords);
}

void PlayerElement::KickOut(CellElement& kicker) {
    // The plan starts in the cell he is being driven from, so it goes first.
    plan.DiscardPlan();
    MovingElement::KickOut(kicker);
}

Routine PlayerElement::Move() {
    const auto path = plan.PathCoords();
    // A path is only valid from the cell in which it begins. If it starts at (2,3) and he now
    // stands in (2,4), something has moved him and he doesn't walk it.
    const bool wasMovedAway = !path.empty() && MainCell() && path.front() != MainCell()->coords;
    if (attack && (!path.empty() || attack->HasAttackPlanned()))
        LaunchAttackCameraMovement(*this, attack->pattern->cameraMovementEffect, path, GhostOrOwnDirection());
    if (plan.HasStartedPlanning()) {
        // OnPathBlocked sets this during the walk, so a value from an earlier turn must not
        // remain.
        pathBlockedAt.reset();
        if (!wasMovedAway) co_await MoveAlongPath(path, 0, true);
        if (MainCell())  // something may have stopped him in the other hero
            co_await AwaitIfAny(MoveTo(GridTraversal::CellToStopIn(*this, *MainCell()).coords));
        // After a blocked walk he keeps facing the way he ran instead of taking the planned
        // direction.
        if (!pathBlockedAt && plan.Direction() != glm::ivec2(0)) SetDirection(plan.Direction());
        if (Ghost()) Ghost()->RemoveGhost();
        // Passes 1 if he never set out, the index of the blocked step if he was stopped, and
        // nothing if he walked to the end.
        plan.OnPathWalked(wasMovedAway ? std::optional(1) : pathBlockedAt);
    }
    if (Animation()) Animation()->ResetIdle();
}

Routine PlayerElement::OnPathEnterCell(Ref<Cell> target, bool isLastCell) {
    // The ghost leaves before he enters the last cell, where it has been standing in for him.
    if (isLastCell && Ghost()) Ghost()->RemoveGhost();
    Routine entering = MovingElement::OnPathEnterCell(target, isLastCell);
    // Pickups are collected without waiting for the base routine to finish.
    PickupOrbs(*target);
    return entering;
}

void PlayerElement::OnPathAborted() {
    MovingElement::OnPathAborted();
    marks.ClearMarks();
    // CarryOutAttack then finds no attack and strikes nothing.
    DropAttack();
}

/// He runs half way into the obstacle, and back.
Routine PlayerElement::OnPathBlocked(Ref<Cell> blockingCell, int pathIndex) {
    // Move reads this once the walk is over.
    pathBlockedAt = pathIndex;
    const Grid& grid = *CurrentGrid();
    const glm::vec3 place = grid.LocalPointForCell(*MainCell());
    co_await GlideTo(grid.LocalMidPoint(MainCell()->coords, blockingCell->coords), moveSpeed, 0.5f);
    co_await AwaitIfAny(WaitForEffect(pathBlockedEffect));
    // The effect takes time, and he may have lost his cell meanwhile.
    if (MainCell()) co_await GlideTo(place, moveSpeed);
}

Routine PlayerElement::CarryOutAttack() {
    // Holds its own share, so the context outlives a DropAttack during the strike.
    const std::shared_ptr<ActionPattern::Context> carriedOut = attack;
    marks.ClearMarks();
    if (carriedOut && MainCell()) {
        HeroPair& heroes = HeroBattle::Current().heroes;
        // In a joint attack the partner turns the same way before it starts.
        if (PlayerElement* other = heroes.Other(*this); other && WillDoCombinationAttack())
            other->SetDirection(Direction());
        if (PlannedAttack() == ActionPatternType::ComboAttack)
            carriedOut->OnExecuteAttack.Subscribe(this, &PlayerElement::SpendSpecialCharge);
        auto* pattern = dynamic_cast<PlayerActionPattern*>(carriedOut->pattern.Get());
        if (pattern && pattern->ActsBeforeEnemyAttacks())
            Battle().OnBeforeEnemyAttacks.Subscribe(this, &PlayerElement::ActBeforeEnemyAttacks);
        co_await carriedOut->pattern->DoTurn(carriedOut);
    }
    // Raised even if there was no attack, with a null context, so whoever waits for his turn to
    // end isn't left waiting.
    AfterAttack(*this, carriedOut);
}

Routine PlayerElement::SpendSpecialCharge() {
    // The charge belongs to the main player, whichever hero carries out the attack.
    const MovingElement* main = Battle().MainPlayer();
    if (auto* buff = main ? main->GetBuff<SpecialAttackBuff>() : nullptr) buff->SetCharge(0);
    return {};
}

Routine PlayerElement::ActBeforeEnemyAttacks() {
    const std::shared_ptr<ActionPattern::Context> carriedOut = attack;
    auto* pattern = carriedOut ? dynamic_cast<PlayerActionPattern*>(carriedOut->pattern.Get()) : nullptr;
    // Nothing happens if the attack was dropped in the meantime, for example because he was
    // disabled.
    if (!pattern) co_return;
    // Held until the second part has ended, across its waits.
    const DeathLock::Hold lock;
    co_await AwaitIfAny(pattern->OnBeforeEnemyAttacks(carriedOut));
}

void PlayerElement::DropAttack() {
    // Gives up only this share. A DoTurn still running has its own, so cleanupAtEnd acts when the
    // last one is gone.
    attack.reset();
}

void PlayerElement::DisableAttacks(const Tracked& because, ActionPatternMask patterns) {
    // Each source has at most one lock: a new mask replaces its old one, and None lifts it. Locks
    // whose source no longer exists are removed on the way.
    std::erase_if(attackLocks,
                  [&](const AttackLock& one) { return !one.because || one.because == &because; });
    if (patterns != ActionPatternMask::None) attackLocks.push_back({&because, patterns});
}

// Looks at the eight neighbours and the cell itself, skipping those outside the grid. The list is
// separate from the cells, so a pickup may leave its cell while the caller goes through it.
PooledList<Ref<IPickup>> PlayerElement::PickupsAround(const Cell& cell) const {
    PooledList<Ref<IPickup>> pickups;
    auto add = [&](const Cell* one) {
        if (!one) return;
        for (const Ref<CellElement>& element : one->Elements())
            if (element->Is(ElementKind::Pickup))
                if (auto* pickup = dynamic_cast<IPickup*>(element.Get())) pickups.push_back(pickup);
    };
    for (glm::ivec2 offset : GridTraversal::CardinalAndOrdinalDirections)
        add(cell.HomeGrid().TryCellAt(cell.coords + offset));
    add(&cell);  // a pickup may have landed in the hero's own cell
    return pickups;
}

void PlayerElement::PickupOrbs(const Cell& cell) {
    for (const Ref<IPickup>& pickup : PickupsAround(cell))
        if (pickup && pickup->CanBePickedUp()) pickup->PickUp(*this);
}

Routine PlayerElement::OnTraverseCell(Ref<Cell> cell) {
    PickupOrbs(*cell);
    return {};
}

/// Heroes never hurt each other, except with friendly fire.
DamageResult PlayerElement::ReceiveAttack(ElementAttack attack) {
    // An attack without an origin counts as not coming from a hero.
    const bool isFromHero = attack.origin && attack.origin->Is(ElementKind::Player);
    if (isFromHero && !HasAny(attack.damageType, DamageType::FriendlyFire)) return DamageResult::Ignored;
    return MovingElement::ReceiveAttack(attack);
}

/// Attacks that can't harm him shouldn't alarm the player.
bool PlayerElement::ShouldShowTargetMark(const CellMark& mark) const {
    // Applies the same rule as ReceiveAttack, so the marks agree with what will happen. A mark
    // without an element is shown.
    const bool isFromHero = mark.element && mark.element->Is(ElementKind::Player);
    return !isFromHero || HasAny(mark.damageType, DamageType::FriendlyFire);
}

void PlayerElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    MovingElement::OnStruck(attack, result);
    using Preset = RumbleLibrary::Preset;
    // Damage of 4 is light, 5 to 19 is medium, and 20 or more is heavy, whatever the result of the
    // hit was.
    InputManager::Rumble(attack.damage < 5    ? Preset::LightImpact
                         : attack.damage < 20 ? Preset::MediumImpact
                                              : Preset::HeavyImpact);
}

GridTraversal::Cost PlayerElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                   bool willStopInCell) {
    // A ghost in a cell means that he will have left his own.
    const bool isLeaving = Ghost() && Ghost()->MainCell();
    if (traverser.Is(ElementKind::Player | ElementKind::PlayerGhost)) {
        GridTraversal::Cost cost;
        // Heroes can walk through each other, but may end in this cell only if he is leaving it.
        if (!isLeaving) cost.flags = GridTraversal::CellFlags::CannotStop;
        return cost;
    }
    // These spread into his cell as if he weren't there.
    if (traverser.Is(ElementKind::Goo | ElementKind::Vegetation)) return GridTraversal::DefaultCost;
    return MovingElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

/// A hero who will have left by then blocks nobody.
Blocking PlayerElement::BlockingForElement(CellElement& element, DamageType damageType) {
    return Ghost() && Ghost()->MainCell() ? Blocking::None
                                          : MovingElement::BlockingForElement(element, damageType);
}

Blocking PlayerElement::IsTarget(CellElement& element, Blocking whatItBlocks) {
    const auto* pickup = element.Is(ElementKind::Pickup) ? dynamic_cast<IPickup*>(&element) : nullptr;
    // He will collect it on his way, so there is no need to strike it.
    if (pickup && pickup->ProvisionalPickupLevel() == IPickup::Claim::WithMovement) return Blocking::None;
    // Picks the one flag by which something can refuse to be a target for this attack. A joint
    // attack replaces the hero's own flag: when Quib plans a ComboAttack, IgnoreTargetQuib has no
    // effect and only IgnoreTargetComboAttack counts. For ComboDefense no flag is left, so nothing
    // is ignored.
    Blocking ignoredBy = IsQuib() ? Blocking::IgnoreTargetQuib : Blocking::IgnoreTargetZendri;
    if (PlannedAttack() == ActionPatternType::ComboDefense) ignoredBy = Blocking::None;
    if (PlannedAttack() == ActionPatternType::ComboAssist) ignoredBy = Blocking::IgnoreTargetComboAssist;
    if (PlannedAttack() == ActionPatternType::ComboAttack) ignoredBy = Blocking::IgnoreTargetComboAttack;
    // Bits that have nothing to do with targets are removed from the answer.
    return HasAny(whatItBlocks, ignoredBy) ? Blocking::None : whatItBlocks & AnyTarget;
}

}  // namespace quib
