/*
 * Keeps a hero's plan consistent while the player draws, turns, aims or undoes. The constructor
 * hooks into the events of PlannedPath: MayAddCell pays for a cell, CellAdded and CellRemoved
 * claim and release pickups, and PathChanges has HeroPair choose the attacks anew. `extraSteps`
 * records what this plan owes to the shared buff, so it has to change together with each use or
 * refill. A plan ends either in DiscardPlan, which gives back the whole debt, or in OnPathWalked,
 * which gives back only what a blocked hero didn't use.
 */
#include "battle/flow/heroes/HeroPlan.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/rendering/GridFloor.h"
#include "engine/basics/Time.h"
#include "input/InputManager.h"
#include "presentation/audio/Sound.h"

namespace quib {

HeroPlan::HeroPlan(PlayerElement& hero) : PlannedPath(hero), hero(hero) {
    OnStartMove.Subscribe(this, &HeroPlan::MoveStarts);
    OnModeChange.Subscribe(this, &HeroPlan::ModeChanges);
    OnPathChanged.Subscribe(this, &HeroPlan::PathChanges);
    OnFinishMove.Subscribe(this, &HeroPlan::MoveFinishes);
    OnShouldAddCellToPath.Subscribe(this, &HeroPlan::MayAddCell);
    OnAddedCellToPath.Subscribe(this, &HeroPlan::CellAdded);
    OnRemovedCellFromPath.Subscribe(this, &HeroPlan::CellRemoved);
}

// Both heroes draw on the buff of the main player. The result is null if there is no such player
// or he has no buff, so callers have to check it.
StepsBuff* HeroPlan::Reserve() {
    const PlayerElement* main = HeroBattle::Current().MainPlayer();
    return main ? main->GetBuff<StepsBuff>() : nullptr;
}

// The node itself is excluded, and a number beyond the end of the path counts as its end.
int HeroPlan::CostUpTo(int node) const {
    int cost = 0;
    for (int i = 0; i < std::min(node, PathLength()); ++i)
        cost += Path()[i].userData.cost.step;
    return cost;
}

// With 4 steps per turn, 2 from the buff and a path that costs 6, the result is 0.
int HeroPlan::RemainingSteps() const {
    return hero.stepsPerTurn + extraSteps - CostUpTo(PathLength());
}

/// The other hero may have arrived or left since the path was drawn.
bool HeroPlan::EndsWhereHeCannotStop() const {
    // His own cell doesn't count, so loops that shorten the path until this is false end there at
    // the latest.
    return PathLength() > 1 && HasAny(hero.CostForTraversingCell(*Path().back().cell, true).flags,
                                      GridTraversal::CellFlags::CannotStop);
}

int HeroPlan::StepsLeft() const {
    const StepsBuff* reserve = Reserve();
    return RemainingSteps() + (reserve ? reserve->ExtraSteps() : 0);
}

bool HeroPlan::MeetsSomething() const {
    auto isThing = [](const Ref<CellElement>& element) {
        return !element->Is(ElementKind::Player | ElementKind::PlayerGhost);
    };
    return std::ranges::any_of(Path(), [&](const Node& node) {
        return !node.userData.pickups.empty() || std::ranges::any_of(node.cell->Elements(), isThing);
    });
}

void HeroPlan::ShortenPathToStart() {
    while (PathLength() > 1)
        InvalidateLastNode();
}

void HeroPlan::AimAt(glm::ivec2 direction) {
    // Only the first call stores a direction, so pointing at one target after another still leads
    // back to the one before aiming. A turn caused by a joint attack isn't stored, since
    // SoloDirection leaves it out.
    if (!directionBeforeAiming) directionBeforeAiming = hero.SoloDirection();
    SetDirection(direction);
    pathDirty = true;
}

void HeroPlan::StopAiming() {
    if (!directionBeforeAiming) return;
    SetDirection(*std::exchange(directionBeforeAiming, std::nullopt));
    hero.KeepDirection(Direction());
    pathDirty = true;
}

void HeroPlan::TurnTo(glm::ivec2 direction) {
    // A deliberate turn replaces the aim, so StopAiming must have nothing left to restore.
    directionBeforeAiming.reset();
    if (direction == hero.GhostOrOwnDirection()) {
        // He may face this way only because of a joint attack. Keeping the direction makes it his
        // own, so that it outlasts the attack.
        const bool isFromCombo = hero.SoloDirection() != direction;
        if (isFromCombo) hero.KeepDirection(direction);
        return;
    }
    SetDirection(direction);
    InputManager::Rumble(RumbleLibrary::Preset::Selection);
    TriggerPathChanged(PlanningMode::Direction);
}

/// A joint attack may have turned him before the plan started.
glm::ivec2 HeroPlan::DirectionWithoutPlan() const {
    return hero.SoloDirection();
}

void HeroPlan::MoveStarts(PlannedMove&) {
    HeroBattle& battle = HeroBattle::Current();
    // The snapshot has to come first, because the calls below already change the initiative and
    // the attacks.
    battle.heroes.SaveStateBeforePlan(hero);
    RememberParting();
    battle.QueuePlayerAttack(hero);
    battle.heroes.GiveInitiativeToOtherIfApart(hero);
    battle.heroes.ChooseAndMarkAttacksAgain();
}

void HeroPlan::ModeChanges(PlannedMove&, PlanningMode) {
    if (hero.Ghost()) hero.Ghost()->ResetGhost();
}

/// Without his own cell, with which each path starts.
std::vector<glm::ivec2> HeroPlan::Steps() const {
    std::vector<glm::ivec2> steps = PathCoords();
    if (!steps.empty()) steps.erase(steps.begin());
    return steps;
}

void HeroPlan::RememberParting() {
    if (EndsWhereHeCannotStop()) return;  // he will step back
    pathWithoutCombo.reset();
    if (HeroBattle::Current().heroes.CurrentDecisions().userDisabledCombos) pathWithoutCombo = Steps();
}

/// A hero who is dragged onto the other one steps back when he is let go. That isn't a new path.
void HeroPlan::ForgetCombination() {
    hero.ForgetCombination();
    // If the attack was forbidden for a path to B, dragging on to C permits it again, and going
    // back to B forbids it once more. Without a remembered path, the comparison is false.
    if (pathWithoutCombo == Steps()) HeroBattle::Current().heroes.ForbidCombination();
}

/// Enforces the limit of steps. Whatever exceeds it has to come from the buff, which gives all or nothing.
bool HeroPlan::MayAddCell(Cell& cell, glm::ivec2, PlannedStep& step) {
    step.cost = hero.CostForTraversingCell(cell, true);
    if (step.cost.IsClosed()) return false;
    // With 1 step remaining and a cell that costs 3, 2 are missing. If the buff grants them,
    // `extraSteps` grows by 2, and the new cell brings the remaining steps to exactly 0.
    const int missing = step.cost.step - RemainingSteps();
    if (missing <= 0) return true;
    StepsBuff* reserve = Reserve();
    if (!reserve || !reserve->UseSteps(missing)) return false;
    extraSteps += missing;
    return true;
}

void HeroPlan::CellAdded(Cell& cell, glm::ivec2, PlannedStep& step) {
    directionBeforeAiming.reset();
    ForgetCombination();
    // Only pickups that accept the claim are stored, so CellRemoved releases just those.
    for (const Ref<IPickup>& pickup : hero.PickupsAround(cell))
        if (pickup->PickUpProvisionally(hero, IPickup::Claim::WithMovement)) step.pickups.push_back(pickup);
    PlayStepSound(false);
}

void HeroPlan::CellRemoved(Cell&, const PlannedStep& step, bool isReset) {
    directionBeforeAiming.reset();
    ForgetCombination();
    for (const Ref<IPickup>& pickup : step.pickups)
        if (pickup) pickup->ResetProvisionalPickup(hero, IPickup::Claim::WithMovement);
    if (isReset) return;  // DiscardPlan returns all steps at once
    // Steps from the buff were spent last, so they are returned first. Removing a cell of cost 3
    // with 2 extra steps refills 2, and the third goes back to his own.
    const int returned = std::min(step.cost.step, extraSteps);
    if (StepsBuff* reserve = Reserve(); reserve && returned > 0) reserve->Refill(returned, false);
    extraSteps -= returned;
    PlayStepSound(true);
}

/// Each step sounds higher than the last one. Steps from the buff start again from the bottom.
void HeroPlan::PlayStepSound(bool isBack) {
    const auto& sounds = isBack ? hero.stepBackSounds : hero.stepSounds;
    // The first step has the base pitch. With an increase of 2, the third step from the buff is 4
    // semitones higher, which exp2 turns into a factor of about 1.26.
    const float semitones = extraSteps > 0 ? float(extraSteps - 1) * hero.bonusStepSemitoneIncrease
                                           : float(CostUpTo(PathLength()) - 1) * hero.stepSemitoneIncrease;
    Ref<SoundDef> sound = extraSteps > 0 ? sounds.bonus : sounds.regular;
    const GridFloor* floor = hero.CurrentGrid() ? hero.CurrentGrid()->Get<GridFloor>() : nullptr;
    if (floor && floor->steps && sound == hero.stepSounds.regular) sound = floor->steps;
    Sound::Play(hero, sound.Get(), 1, std::exp2(semitones / 12));
}

void HeroPlan::PathChanges(PlannedMove&) {
    HeroPair& heroes = HeroBattle::Current().heroes;
    // A hero who walks leaves the lead to the other one, whereas turning or aiming claims it below
    // through the override, which Leader() prefers to the initiative.
    if (Mode() == PlanningMode::Movement && PathLength() > 0) heroes.GiveInitiativeToOther(hero);
    if (hero.Ghost()) hero.Ghost()->UpdateGhost();
    hero.ShowSelection();
    if (InputManager* input = InputManager::Main(); input && input->UsingGamepad())
        heroes.OnShouldBeSeen(hero.GhostOrSelf());
    const bool isTurned = Mode() == PlanningMode::Direction;
    if (isTurned) PlayStepSound(false);  // his feet turn with him
    if (!isTurned) heroes.EndOverride(hero);
    // Aiming can happen in movement mode too, in which case the override that was just ended is
    // set again. This has to precede the choice of attacks, which depends on who leads.
    if (isTurned || directionBeforeAiming) {
        hero.KeepDirection(Direction());
        heroes.BeginOverride(hero);
    }
    heroes.ChooseAndMarkAttacks(&hero);
    hero.OnPlannedMoveChanged(hero);
}

void HeroPlan::EndWhereHeCanStop() {
    while (EndsWhereHeCannotStop())
        InvalidateLastNode();
}

/// The other hero may have planned to stop in this hero's cell, which now stays occupied.
void HeroPlan::MakeRoomAgain() {
    PlayerElement* other = HeroBattle::Current().heroes.Other(hero);
    // A hero who is still being planned is left alone, since his own MoveFinishes will shorten his
    // path.
    if (other && !other->plan.IsPlanning()) other->plan.EndWhereHeCanStop();
}

void HeroPlan::MoveFinishes(PlannedMove&, PlanningMode from) {
    if (hero.Ghost()) hero.Ghost()->ResetGhost();
    // Remembered before the path is shortened, to tell afterwards whether he had to step back from
    // the cell the player wanted.
    const Ref<Cell> wanted = PathLength() > 0 ? Path().back().cell : nullptr;
    EndWhereHeCanStop();
    // Has to stay behind the shortening, during which ForgetCombination still compares the path
    // with the remembered one.
    pathWithoutCombo.reset();
    const bool isInMenu = World::Current().time.Scale() == 0;  // the player leaves the level there
    if (wanted && Path().back().cell != wanted && !isInMenu) hero.Refuse(wanted->coords);
    MakeRoomAgain();
    HeroPair& heroes = HeroBattle::Current().heroes;
    heroes.ChooseAndMarkAttacksAgain();
    const InputManager* input = InputManager::Main();
    const bool hasWalked = from == PlanningMode::Movement || PathLength() > 1;
    // With a gamepad, PathChanges has already shown him at each change. Otherwise the camera waits
    // until the path is finished.
    if (hasWalked && !(input && input->UsingGamepad())) heroes.OnShouldBeSeen(hero.GhostOrSelf());
}

void HeroPlan::DiscardPlan() {
    if (!HasStartedPlanning()) return;
    Stop();
    HeroPair& heroes = HeroBattle::Current().heroes;
    heroes.EndOverride(hero);
    PlayerElement* other = heroes.Other(hero);
    // If the player has also turned the other hero or aimed with him, the override passes to him.
    if (other && other->plan.HasOwnDirection()) heroes.BeginOverride(*other);
    if (other) other->UndoDirectionFromCombo();
    if (other && other->plan.HasStartedPlanning()) heroes.GiveInitiativeTo(hero);
    hero.ForgetCombination();
    Reset(false);
    // Removing cells during a reset returns no steps, so the whole debt is paid here, once.
    if (StepsBuff* reserve = Reserve(); reserve && extraSteps > 0) reserve->Refill(extraSteps, false);
    extraSteps = 0;
    hero.DropAttack();
    hero.marks.ClearMarks();
    hero.OnPlannedMoveChanged(hero);
    MakeRoomAgain();
    // Fails if the other hero was planned since. The initiative is settled only afterwards,
    // because restoring brings back the earlier decisions. After a failure, this hero counts as
    // the one whose plan changed.
    const bool isRestored = heroes.RestoreStateBeforePlan(hero);
    heroes.GiveInitiativeToOtherIfApart(hero);  // undo leaves him selected, to be planned anew
    if (isRestored)
        heroes.ChooseAndMarkAttacksAgain();
    else
        heroes.ChooseAndMarkAttacks(&hero);
}

void HeroPlan::OnPathWalked(std::optional<int> blockedAt) {
    if (blockedAt && extraSteps > 0) {
        // The part of the buff he really used. With 3 steps per turn, 2 extra and cells of cost 1,
        // being stopped before node 5 means he paid 4, so 1 is used and 1 returns. If nothing
        // blocked him, the extra steps are spent.
        const int overrun = std::max(CostUpTo(*blockedAt) - hero.stepsPerTurn, 0);
        if (StepsBuff* reserve = Reserve(); reserve && extraSteps > overrun)
            reserve->Refill(extraSteps - overrun, true);
    }
    // Cleared before the reset, so that removing cells can't refund these steps a second time.
    extraSteps = 0;
    Reset(true);
}

}  // namespace quib
