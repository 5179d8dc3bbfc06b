/*
 * Watches the trigger cells and strikes the attack cells when a suitable element enters. Arrivals
 * are noted in `visitors`, and a single gathering routine then waits a frame, drops those who are
 * gone and runs Trigger if somebody is left who was not hit yet. Walkers wait for this through the
 * handles `gathering` and `triggering`. A signal or a closing door starts Trigger directly and
 * leaves `visitors` as it is. Apart from that, changes of the heroes' plans switch the marks on
 * and off.
 */
#include "battle/elements/hazards/TrapElement.h"

#include <algorithm>

#include "battle/elements/hazards/Hazard.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(TrapElement)

ElementKind TrapElement::Kinds() const {
    const bool isLava = Owner().Name().find("Lava_Trap") != std::string::npos;
    return DestructibleElement::Kinds() | ElementKind::Trap |
           (isLava ? ElementKind::Lava : ElementKind::None);
}

bool TrapElement::ShouldTriggerFor(const CellElement& element) const {
    if (linkedDoor && linkedDoor->IsOpen()) return false;
    const auto* moving = dynamic_cast<const MovingElement*>(&element);
    // Elements that are not a MovingElement have no visibility to test and go on to the kind
    // check.
    if (!triggerInvisible && moving && !moving->IsVisible()) return false;
    return (triggerPlayers && element.Is(ElementKind::Player)) ||
           (triggerEnemies && element.Is(ElementKind::Enemy));
}

/// Paths avoid it, but the player may lead a hero there.
GridTraversal::Cost TrapElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                 bool willStopInCell) {
    GridTraversal::Cost cost =
        DestructibleElement::CalculateTraversingCostInternal(traverser, willStopInCell);
    if (!ShouldTriggerFor(traverser)) return cost;
    // Only the pathfinding part of the cost changes. An enemy whose cost was 1 gets 4 with the
    // default multiplier, so a detour costing 3 is still cheaper.
    if (traverser.Is(ElementKind::Player))
        cost.pathfinding = GridTraversal::ImpassableCost.pathfinding;
    else
        cost.pathfinding *= enemyPathfindingMultiplier;
    return cost;
}

DamageResult TrapElement::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = enemyAttackIsFriendly
                                    ? EnemyElement::HandleFriendlyFire(attack, friendlyFireLight)
                                    : DamageResult::None;
    // An attack that counts as ignored ends here, so the base class never sees it.
    return WasIgnored(result) ? result : DestructibleElement::ReceiveAttack(attack);
}

void TrapElement::Receive(TriggerSignal& signal) {
    // A stateless signal triggers whatever its value is, one with a state only when it turns on.
    // Initial signals merely tell the state at the start.
    if (!signal.initial && (signal.stateless || signal.value)) Start(Trigger());
}

void TrapElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Require(!attackPattern.empty(), "it hits no cell");
    needs.Require(triggerPlayers || triggerEnemies || needs.HasSender<TriggerSignal>(*this),
                  "nobody sets it off");
}

// Visitors.

/// The existing cells of the pattern, without holes.
PooledList<Cell*> TrapElement::CellsOf(const std::vector<glm::ivec2>& pattern) const {
    PooledList<Cell*> cells;
    for (glm::ivec2 offset : pattern)
        if (Cell* cell = CurrentGrid()->TryCellAt(MainCell()->coords + offset); cell && cell->enabled)
            cells.push_back(cell);
    return cells;
}

bool TrapElement::IsTriggerCell(const Cell& cell) const {
    // Works with offsets: for a trap at (3, 2), the cell (4, 2) is looked up as (1, 0).
    // OnAddedToCell must have filled an empty pattern before.
    return std::ranges::find(triggerPattern, cell.coords - MainCell()->coords) != triggerPattern.end();
}

bool TrapElement::IsInTriggerCell(const Ref<CellElement>& element) const {
    // One cell on the pattern is enough for an element that covers several. A reference to an
    // element that is gone gives false.
    return element && std::ranges::any_of(element->AllCells(),
                                          [&](const Ref<Cell>& cell) { return IsTriggerCell(*cell); });
}

void TrapElement::OnAddedToCell() {
    DestructibleElement::OnAddedToCell();
    WhileInCell(Battle().OnPhaseChanged, &TrapElement::PhaseChanged);
    // A trap that is added later has missed the change to LevelStart, where it would have
    // subscribed to the plans.
    if (Battle().CurrentPhase() > Phase::LevelStart) FollowPlans(true);
    // Must come before the loop, which subscribes to these cells, and IsTriggerCell reads the
    // filled pattern later.
    if (triggerPattern.empty()) triggerPattern = attackPattern;
    for (Cell* cell : CellsOf(triggerPattern)) {
        WhileInCell(cell->OnElementAdded, &TrapElement::ElementAdded);
        WhileInCell(cell->OnElementRemoved, &TrapElement::ElementRemoved);
        WhileInCell(cell->OnAfterElementAdded, &TrapElement::AfterElementAdded);
    }
    if (!disableWhenDoorOpen) return;
    // Doors that are already there raise no OnElementAdded any more, so they are looked for once.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(MainCell()->Elements()))
        if (auto* door = dynamic_cast<DoorElement*>(element.Get())) SetLinkedDoor(door);
}

void TrapElement::OnWillRemoveFromCell() {
    DestructibleElement::OnWillRemoveFromCell();
    FollowPlans(false);
    visitors.clear();
    // Also lets the door block again when closed.
    SetLinkedDoor(nullptr);
}

void TrapElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelEnd) FollowPlans(false);
    if (to != Phase::LevelStart) return;
    FollowPlans(true);
    // Those who stand there from the beginning are noted together, so that one strike serves them
    // all.
    for (Cell* cell : CellsOf(triggerPattern))
        for (const Ref<CellElement>& element : cell->Elements())
            if (ShouldTriggerFor(*element)) Note(*element);
    if (!visitors.empty()) TriggerSoon();
}

void TrapElement::Note(CellElement& element) {
    // An existing entry keeps its `wasHit`, so stepping from one trigger cell to the next doesn't
    // cause a second strike.
    if (std::ranges::find(visitors, &element, &Visitor::element) == visitors.end())
        visitors.push_back({&element});
}

void TrapElement::ElementAdded(Cell&, CellElement& element) {
    if (auto* door = dynamic_cast<DoorElement*>(&element); door && disableWhenDoorOpen && !linkedDoor)
        SetLinkedDoor(door);
    if (!ShouldTriggerFor(element)) return;
    Note(element);
    TriggerSoon();
}

/// The visitor may enter another trigger cell in the same frame.
void TrapElement::ElementRemoved(Cell&, CellElement& element) {
    if (&element == linkedDoor) SetLinkedDoor(nullptr);
    // His entry stays until the gathering routine has looked where he is. Once it is erased,
    // coming back counts as a new visit.
    if (std::ranges::find(visitors, &element, &Visitor::element) != visitors.end()) TriggerSoon();
}

/// Visitors may be unloaded after the battle.
void TrapElement::TriggerSoon() {
    const GridBattle* battle = GridBattle::Main();
    // While a gathering runs, further arrivals only join `visitors`: two who enter in the same
    // frame start one routine.
    if (battle && battle->IsLevelReady() && !gathering.IsRunning()) Start(TriggerForNewVisitors(), gathering);
}

/// With the lock, victims whom the heroes have pushed in count as their kills.
Routine TrapElement::TriggerForNewVisitors() {
    // Lives as long as this routine, so it is held during the strike as well.
    const auto lock = DeathLock::Current().HoldIfOn();
    co_await NextFrame();
    // From here on, newcomers can start a gathering of their own, even while this strike is still
    // running.
    const RoutineHandle self = std::exchange(gathering, {});
    if (!MainCell()) co_return;
    std::erase_if(visitors, [&](const Visitor& visitor) { return !IsInTriggerCell(visitor.element); });
    bool isAnybodyNew = false;
    // The operator |= doesn't short-circuit, so every visitor is marked as hit. With one old and
    // one new visitor the trap strikes, and the next run finds nobody new until somebody else
    // comes.
    for (Visitor& visitor : visitors)
        isAnybodyNew |= !std::exchange(visitor.wasHit, true);
    if (!isAnybodyNew) co_return;
    // Set only when there is a strike, and before it starts, so that WaitForTrigger can find it.
    triggering = self;
    co_await Trigger();
}

Routine TrapElement::AfterElementAdded(Ref<Cell>, Ref<CellElement> element) {
    // An empty routine means that there is nothing to wait for.
    return ShouldTriggerFor(*element) ? WaitForTrigger() : Routine();
}

/// Also waits for a strike that others have caused, as its own comes after that.
Routine TrapElement::WaitForTrigger() {
    // Copied before the first wait, because TriggerForNewVisitors empties `gathering` after a
    // frame. The copy still follows that routine to the end of its strike.
    const RoutineHandle own = gathering;
    if (triggering.IsRunning()) co_await RoutineHandle(triggering);
    if (own.IsRunning()) co_await own;
}

Routine TrapElement::Trigger() {
    if (!MainCell() || !Battle().IsLevelReady()) co_return;  // doors and switches find their state first
    // If a hero's plan leads here, PlanChanged has already set the marks.
    if (!isOnPlannedPath) MarkAttack();
    if (Animation()) Animation()->PlayAnimation(AnimationType::Attack);
    Component* shown = Animation() ? static_cast<Component*>(Animation()) : this;
    co_await UntilImpact(Dovarozuv::Perform(triggerEffect, *shown));
    // The trap may have left its cell while the effect was playing, and the patterns are relative
    // to that cell.
    if (!MainCell()) co_return;
    for (Cell* cell : CellsOf(attackPattern))
        Hazard::StrikeCell(*this, *cell, damage, damageType);
    if (attackeeWaitTime > 0) co_await Wait::ForSeconds(attackeeWaitTime);
    // Marks and flag are reset together. Otherwise PlanChanged would see no difference at the next
    // plan that leads here, and would not mark it again.
    marks.ClearMarks();
    isOnPlannedPath = false;
}

// What it shows while the player plans.

void TrapElement::FollowPlans(bool value) {
    const HeroBattle* battle = HeroBattle::Main();
    if (!triggerPlayers || !battle) return;
    for (PlayerElement* hero : {battle->QuibPlayer(), battle->ZendriPlayer()}) {
        if (!hero) continue;
        for (Multicast<PlannedMove&>* event : {&hero->plan.OnPathChanged, &hero->plan.OnReset}) {
            // Unsubscribing first keeps it at one subscription per event, however often this is
            // called with true.
            event->Unsubscribe(this, &TrapElement::PlanChanged);
            if (value) event->Subscribe(this, &TrapElement::PlanChanged);
        }
    }
}

void TrapElement::PlanChanged(PlannedMove&) {
    if (!MainCell()) return;
    const HeroBattle& battle = HeroBattle::Current();
    auto leadsHere = [&](const PlayerElement* hero) {
        if (!hero || !ShouldTriggerFor(*hero)) return false;
        // Node 0 is skipped: of a path with the nodes 0, 1 and 2, only 1 and 2 can be a threat.
        for (int node = 1; node < hero->plan.PathLength(); ++node)
            if (IsTriggerCell(hero->plan.CellForPathNode(node))) return true;
        return false;
    };
    // Both heroes are asked whoever has changed his plan, as the marks must stay while either path
    // leads here.
    const bool isThreat = leadsHere(battle.QuibPlayer()) || leadsHere(battle.ZendriPlayer());
    if (std::exchange(isOnPlannedPath, isThreat) == isThreat) return;
    if (isThreat)
        MarkAttack();
    else
        marks.ClearMarks();
}

void TrapElement::MarkAttack() {
    Hazard::MarkCells(*this, CellsOf(attackPattern), damage, damageType);
}

// The door.

void TrapElement::SetLinkedDoor(DoorElement* value) {
    if (linkedDoor == value) return;
    // The old door gets its blocking back before the new one loses it, so only the linked door is
    // left without.
    if (linkedDoor) {
        linkedDoor->OnOpenChanged.Unsubscribe(this, &TrapElement::DoorOpenChanged);
        linkedDoor->SetBlockWhenClosed(true);
    }
    linkedDoor = value;
    if (!value) return;
    value->OnOpenChanged.Subscribe(this, &TrapElement::DoorOpenChanged);
    value->SetBlockWhenClosed(false);
}

void TrapElement::DoorOpenChanged(DoorElement& door, bool isOpen) {
    if (isOpen || door.BlockWhenClosed() || !MainCell()) return;
    // Looks only at the trap's own cell, where the door closes, and not at the other trigger
    // cells.
    const bool isAnybodyIn = std::ranges::any_of(
        MainCell()->Elements(), [&](const Ref<CellElement>& element) { return ShouldTriggerFor(*element); });
    if (isAnybodyIn) Start(Trigger());
}

}  // namespace quib
