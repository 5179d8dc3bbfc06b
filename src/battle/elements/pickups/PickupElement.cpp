/*
 * Lies in a cell with a buff until a hero collects it or something breaks it. A hero's deadly
 * attack or PickUp starts Collect, which hands over the buff; blocked cells, elements that can't
 * share the cell, crushing damage and the end of the level lead to Break. Both ways set pickedUp
 * at once, which shuts out the other while effects still play. During planning, claims gather in
 * provisional, and the strongest one decides which effect is shown and whether the main player's
 * provisional charge is raised.
 */
#include "battle/elements/pickups/PickupElement.h"

#include <algorithm>
#include <cmath>

#include "battle/enemies/drops/MonsterDropManager.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/buffs/LifeBuff.h"
#include "battle/grid/buffs/SpecialAttackBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/view/CellMark.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(PickupElement)

void PickupElement::OnEnabled() {
    // Collect uses the buff without checking it, so a pickup without one doesn't get enabled.
    if (!buff) return SetEnabled(false);
    CellElement::OnEnabled();
}

bool PickupElement::HoldsPower() const {
    return dynamic_cast<const SpecialAttackBuffConfig*>(buff.Get());
}

void PickupElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    WhileInCell(Battle().OnPhaseChanged, &PickupElement::PhaseChanged);
    WhileInCell(&Cell::OnElementAdded, &PickupElement::ElementAdded);
    WhileInCell(&Cell::OnTraversalCostChanged, &PickupElement::CostChanged);
    WhileInCell(&Cell::OnMarked, &PickupElement::Marked);
    // A dash marked on a neighboring cell also claims the pickup, so Marked has to hear from all
    // eight neighbors. Coordinates without a cell are skipped.
    for (const glm::ivec2 offset : GridTraversal::CardinalAndOrdinalDirections)
        if (Cell* neighbor = CurrentGrid()->TryCellAt(MainCell()->coords + offset))
            WhileInCell(neighbor->OnMarked, &PickupElement::Marked);
    if (targetEffect) targetEffect->SetActive(false);
    if (provisionalEffect) provisionalEffect->SetActive(false);
    if (wastedEffect) wastedEffect->SetActive(false);
    // It may have been put where it can't lie, and no later event need report that.
    if (!CanTraverseCell(*MainCell())) Break(false);
}

void PickupElement::OnWillRemoveFromCell() {
    CellElement::OnWillRemoveFromCell();
    // Takes back the charge that this pickup had lent to the main player. This must come before
    // the claims are cleared, as the level is computed from them.
    if (ProvisionalPickupLevel() == Claim::WithMovement) ChangeProvisionalPower(-1);
    provisional.clear();
}

static bool CrushesPickups(const CellElement& element) {
    const auto* enemy = dynamic_cast<const EnemyElement*>(&element);
    return enemy && enemy->crushPickups;
}

GridTraversal::Cost PickupElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                   bool willStopInCell) {
    auto* moving = dynamic_cast<const MovingElement*>(&traverser);
    // Anything may pass through, but stopping here is for players, their ghosts, elements being
    // pushed and enemies that crush pickups. For others the cell is impassable as a destination.
    const bool mayStop = !willStopInCell || traverser.Is(ElementKind::Player | ElementKind::PlayerGhost) ||
                         (moving && moving->IsBeingPushed()) || CrushesPickups(traverser);
    return mayStop ? GridTraversal::DefaultCost : GridTraversal::ImpassableCost;
}

// What the plans of the heroes will collect.

IPickup::Claim PickupElement::ProvisionalPickupLevel() const {
    // The search starts from None, so this has to remain the lowest value of Claim.
    Claim strongest = Claim::None;
    for (const ProvisionalPickup& one : provisional)
        strongest = std::max(strongest, one.claim);
    return strongest;
}

bool PickupElement::PickUpProvisionally(CellElement& picker, Claim claim) {
    const ProvisionalPickup wanted{&picker, claim};
    // One picker can hold several claims of different kinds, but each only once. The return value
    // tells the caller whether this one was new.
    if (std::ranges::find(provisional, wanted) != provisional.end()) return false;
    const Claim before = ProvisionalPickupLevel();
    provisional.push_back(wanted);
    UpdateVisuals(before);
    return true;
}

void PickupElement::ResetProvisionalPickup(CellElement& picker, Claim claim) {
    const Claim before = ProvisionalPickupLevel();
    const auto known = std::ranges::find(provisional, ProvisionalPickup{&picker, claim});
    if (known == provisional.end()) return;
    provisional.erase(known);
    UpdateVisuals(before);
}

void PickupElement::UpdateVisuals(Claim before) {
    const Claim now = ProvisionalPickupLevel();
    // Only a change to or from WithMovement moves the charge. A first such claim adds 1, a second
    // picker with the same claim adds nothing, and the charge is taken back when the last one
    // goes.
    if (now != before && (now == Claim::WithMovement || before == Claim::WithMovement))
        ChangeProvisionalPower(now == Claim::WithMovement ? 1 : -1);
    // Both effects may be the same object.
    const Ref<Object> shown = now == Claim::None         ? Ref<Object>()
                              : IsWasted()               ? wastedEffect
                              : now == Claim::WithAttack ? targetEffect
                                                         : provisionalEffect;
    // Compares objects rather than slots, so an object used in two slots gets the same answer both
    // times and isn't switched off again by the later one.
    for (const Ref<Object>& effect : {targetEffect, provisionalEffect, wastedEffect})
        if (effect) effect->SetActive(effect == shown);
}

/// A heart in a full bed only helps if somebody is hurt in the same turn.
bool PickupElement::IsWasted() const {
    const HeroBattle* battle = HeroBattle::Main();
    PlayerElement* main = battle ? battle->MainPlayer() : nullptr;
    if (!dynamic_cast<const LifeBuffConfig*>(buff.Get()) || !main || !main->Hitpoints() ||
        main->Hitpoints()->Hitpoints() < main->Hitpoints()->MaxHitpoints())
        return false;
    // Any hero who is forecast to be struck makes the heart useful, not just the main player whose
    // hitpoints were checked above.
    return std::ranges::none_of(battle->heroes.All(), [](const Ref<PlayerElement>& hero) {
        const ElementOutcome* outcome = hero ? Foresight::Of(*hero) : nullptr;
        return outcome && outcome->isStruck;
    });
}

/// Beats like a heart if the plan leaves it lying and it would be gone after the turn.
void PickupElement::OnFrame() {
    if (pickedUp || Battle().CurrentPhase() != Phase::PlayerPlanification) return;
    // The forecast can change whether the pickup is wasted while the claims stay the same. Passing
    // the current level as the old one refreshes the effects without touching the charge.
    if (!provisional.empty()) UpdateVisuals(ProvisionalPickupLevel());
    const ElementOutcome* outcome = Foresight::Of(*this);
    // The sine turns the scale into 0.8 ± 0.2, so it swings between 0.6 and 1. A factor of 7 gives
    // one beat in about 0.9 seconds (2π / 7).
    const float beat = std::sin(World::Current().time.Now(Clock::Unscaled) * 7);
    if (container)
        container->transform.SetLocalScale(glm::vec3(outcome && outcome->vanishes ? 0.8f + 0.2f * beat : 1));
}

void PickupElement::ChangeProvisionalPower(int by) {
    const HeroBattle* battle = HeroBattle::Main();
    PlayerElement* hero = battle && HoldsPower() ? battle->MainPlayer() : nullptr;
    if (!hero) return;
    auto* power = hero->GetBuff<SpecialAttackBuff>();
    // A hero without the buff has nowhere to keep a provisional charge, so one is added from a
    // copy of the config with charge 0. Taking charge away doesn't create a buff. The reference
    // cast holds because HoldsPower was checked above.
    if (!power && by > 0) {
        SpecialAttackBuffConfig none = dynamic_cast<const SpecialAttackBuffConfig&>(*buff.Get());
        none.charge = 0;
        power = dynamic_cast<SpecialAttackBuff*>(none.AddBuff(*hero));
    }
    if (power) power->SetProvisionalCharge(power->ProvisionalCharge() + by);
}

void PickupElement::Marked(CellMark& mark, bool isAdded) {
    const bool isHere = mark.cell == MainCell();
    if (!mark.element || !mark.element->Is(ElementKind::Player) || mark.tag != MarkTag::Attack) return;
    // On the pickup's own cell any attack mark of a player counts, on a neighboring cell only one
    // with dash damage.
    if (!isHere && !HasAny(mark.damageType, DamageType::Dash)) return;
    if (isAdded)
        PickUpProvisionally(*mark.element, Claim::WithAttack);
    else
        ResetProvisionalPickup(*mark.element, Claim::WithAttack);
}

// Visitors.

void PickupElement::ElementAdded(Cell&, CellElement& element) {
    // Players and their ghosts don't break it by entering; they collect it through ReceiveAttack
    // or PickUp.
    if (pickedUp || Battle().CurrentPhase() < Phase::PlayerPlanification ||
        element.Is(ElementKind::Player | ElementKind::PlayerGhost))
        return;
    // An element that will move on is spared here and judged by PhaseChanged after the enemy
    // phase. One that crushes pickups gets no such delay.
    const bool isPassing = element.WillMove() && !CrushesPickups(element);
    if (!isPassing && element.GetCostForTraversingElement(*this, true).IsImpassable()) Break(false);
}

void PickupElement::CostChanged(Cell& cell, CellElement&) {
    if (!pickedUp && !CanTraverseCell(cell)) Break(false);
}

/// Monsters cross it on their way; only one that is still there at the end of their phase has stopped.
void PickupElement::PhaseChanged(Phase from, Phase to) {
    // The end of the level forces the break, so even an unbreakable pickup goes.
    if (to == Phase::LevelEnd) return Break(true);
    if (from != Phase::Enemies || !MainCell()) return;
    for (const Ref<CellElement>& element : ToPooledList(MainCell()->Elements()))
        if (element && element != this && element->Is(ElementKind::Enemy) &&
            element->GetCostForTraversingElement(*this, true).IsImpassable())
            return Break(false);
}

DamageResult PickupElement::ReceiveAttack(ElementAttack attack) {
    if (pickedUp) return DamageResult::Ignored;
    const Ref<CellElement> source = attack.OriginOrAttacker();
    if (auto* hero = dynamic_cast<PlayerElement*>(source.Get())) {
        const DamageResult result = CellElement::ReceiveAttack(attack);
        // Died is tested as a whole mask, because the result can carry other bits as well.
        const bool isDead = (int(result) & int(DamageResult::Died)) == int(DamageResult::Died);
        // A probe only wants to know the outcome, so it gets the result without starting the
        // collection.
        if (!isDead || attack.isProbe) return result;
        const RoutineHandle collecting = StartCollecting(*hero);
        // Whoever waits for the attack then also waits until the pickup is collected.
        if (attack.waitOnCoroutines) attack.waitOnCoroutines->Add(collecting);
        return result;
    }
    // Attacks that don't come from a hero are ignored unless they crush.
    if (!HasAny(attack.damageType, DamageType::Crush)) return DamageResult::Ignored;
    if (!attack.isProbe) Break(false);
    return DamageResult::Died;
}

// Its end.

void PickupElement::PickUp(PlayerElement& hero) {
    if (!pickedUp) StartCollecting(hero);
}

// Doesn't check pickedUp itself. Callers must do so first, or the buff could be given twice.
RoutineHandle PickupElement::StartCollecting(PlayerElement& hero) {
    pickedUp = true;
    return Start(Collect(&hero));
}

float PickupElement::Perform(Effect& effect) {
    return Dovarozuv::Perform(effect, *this).lead;
}

/// Empty if there is no counter, or if it doesn't fly at all.
RoutineHandle PickupElement::FlyToCounter() {
    if (!pickupDropEffect || !MainCell()) return {};
    if (container) container->SetActive(false);
    auto* drops = MonsterDropManager::Main();
    return drops ? drops->ThrowPower(pickupDropEffect, *MainCell()) : RoutineHandle();
}

// The hero is held by a Ref because the object may be gone after the waits. The buff is given only
// after the effect's lead time and the flight; if the flight reports failure, the pickup is
// destroyed without giving it.
Routine PickupElement::Collect(Ref<PlayerElement> hero) {
    co_await Wait::ForSeconds(Perform(pickupEffect));
    if (const RoutineHandle flight = FlyToCounter(); flight && !co_await flight)
        co_return DestroyWithWarning(Owner());
    PlayerElement* main = HeroBattle::Current().MainPlayer();
    PlayerElement* taker = applyToMainPlayer ? main : hero.Get();
    if (taker) buff->AddBuff(*taker);
    // Has to follow AddBuff, so that the power just collected counts towards the full charge.
    if (HoldsPower() && SpecialAttackBuff::IsFullCharge()) CleanRemaining();
    DestroyWithWarning(Owner());
}

void PickupElement::CleanRemaining() {
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements())) {
        auto* pickup = dynamic_cast<PickupElement*>(element.Get());
        // The exchange claims each pickup and skips those already on their way out, among them the
        // one that called this.
        if (pickup && pickup->HoldsPower() && !std::exchange(pickup->pickedUp, true))
            pickup->Start(pickup->FlyAway());
    }
}

// Ends like Collect but gives no buff, and whether the flight succeeded makes no difference.
Routine PickupElement::FlyAway() {
    co_await Wait::ForSeconds(Perform(pickupEffect));
    if (const RoutineHandle flight = FlyToCounter()) co_await flight;
    DestroyWithWarning(Owner());
}

// Further calls do nothing once an ending has begun. forceBreak overrides unbreakable, but not
// pickedUp.
void PickupElement::Break(bool forceBreak) {
    if (pickedUp || (unbreakable && !forceBreak)) return;
    pickedUp = true;
    Start(BreakDown());
}

Routine PickupElement::BreakDown() {
    // The owner has to stay until the lead time is over, as the routine runs on this element.
    co_await Wait::ForSeconds(Perform(breakEffect));
    DestroyWithWarning(Owner());
}

}  // namespace quib
