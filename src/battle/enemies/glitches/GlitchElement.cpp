/*
 * Hides the elements that share its cells and brings them back when it dies. GlitchAll records the
 * blocking and hitpoints state of each element in one list before switching them off. Steps of
 * heroes, moves of hidden elements and heroes nearby all lead to Destruct, an attack on itself,
 * and a deadly strike makes OnStruck start the reveal, which restores what was recorded. Two flags
 * shared by the reveal and the end of the death animation decide which of them destroys the
 * object.
 */
#include "battle/enemies/glitches/GlitchElement.h"

#include <algorithm>

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/glitches/IDoorLock.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "core/objects/ObjectExtensions.h"
#include "core/routines/Waiter.h"
#include "engine/data/Describe.h"
#include "game/achievements/AchievementManager.h"

namespace quib {

REGISTER_COMPONENT(GlitchElement)

/// Its figure, or all of its children if it has none.
static void Show(CellElement& element, bool value) {
    element.SetUIVisible(value);
    if (const AnimationModule* animation = element.Animation(); animation && animation->visualRoot)
        return animation->visualRoot->SetActive(value);
    for (const auto& child : element.Owner().Children())
        child->SetActive(value);
}

void GlitchElement::OnEnabled() {
    DyingElement::OnEnabled();
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnBeforePhaseChanged, &GlitchElement::PhaseWillChange);
    if (!Hitpoints()) return;
    // Death must not destroy the object by itself, since WaitAndDeglitchAll still has to bring the
    // hidden elements back.
    Hitpoints()->destroyOnDeath = false;
    WhileEnabled(Hitpoints()->OnDeathDestroy, &GlitchElement::DeathIsOver);
}

void GlitchElement::OnAddedToCell() {
    DyingElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &GlitchElement::ElementEntered);
    // A glitch that joins a running level has missed the change to LevelStart, on which
    // PhaseWillChange would hide things, so it does that at once.
    if (Battle().CurrentPhase() >= Phase::PlayerPlanification) GlitchAll();
}

void GlitchElement::PhaseWillChange(Phase from, Phase to) {
    if (to == Phase::LevelStart) GlitchAll();
    if (to == Phase::LevelEnd) {
        // Only the subscriptions are dropped here. Nothing is shown or unblocked, and with the
        // list empty a later death has nothing to reveal.
        for (const GlitchedTarget& target : std::exchange(glitched, {}))
            if (target.element) Forget(*target.element);
    } else if (from == Phase::PlayerResolution && MainCell() && HidesOnlyMonsters()) {
        // The limit is inclusive: with an enemyPlayerDistance of 2, a hero two steps away ends the
        // glitch, one three steps away doesn't. One hero is enough.
        for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
            if (hero && hero->MainCell() && MainCell() &&
                GridTraversal::ManhattanDistance(*this, *hero) <= enemyPlayerDistance)
                return Destruct();
    }
}

// True if an enemy is hidden and no boss is. Other kinds beside the enemy don't matter, elements
// that are gone are skipped, and an empty list gives false.
bool GlitchElement::HidesOnlyMonsters() const {
    auto hides = [&](ElementKind kind) {
        return std::ranges::any_of(glitched, [&](const GlitchedTarget& target) {
            return target.element && target.element->Is(kind);
        });
    };
    return hides(ElementKind::Enemy) && !hides(ElementKind::Boss);
}

// Hiding.

void GlitchElement::GlitchAll() {
    for (const Ref<Cell>& cell : AllCells())
        for (const Ref<CellElement>& element : EnumeratePooledCopy(cell->Elements()))
            if (element && element != this) Glitch(*element);
}

void GlitchElement::Glitch(CellElement& element) {
    // An element met again, as when GlitchAll runs twice, must not be recorded twice: the second
    // record would take the reduced blocking and the disabled hitpoints for the original state.
    const bool isKnown = std::ranges::any_of(
        glitched, [&](const GlitchedTarget& target) { return target.element == &element; });
    if (isKnown || element.Is(ElementKind::IgnoresGlitch)) return;
    Show(element, false);
    element.OnCellChanged.Subscribe(this, &GlitchElement::GlitchedMoved);
    // A boss keeps its turns while it is hidden.
    if (auto* enemy = dynamic_cast<EnemyElement*>(&element); enemy && !element.Is(ElementKind::Boss))
        enemy->OnBeforeQueueTurn.Subscribe(this, &GlitchElement::SkipTurn);
    if (auto* door = dynamic_cast<IDoorLock*>(&element)) door->SetDoorLocked(true);
    HitpointsModule* hitpoints = element.Hitpoints();
    // This has to come before the lines below, which change what it records. A monster whose
    // hitpoints were already disabled thus stays that way after the reveal.
    glitched.push_back({&element, element.blocking, !hitpoints || hitpoints->IsEnabled()});
    if (hitpoints) hitpoints->SetEnabled(false);
    if (element.Proximity()) element.Proximity()->SetEnabled(false);
    // Only these two bits are cleared; other blocking stays in force while the element is hidden.
    element.blocking = element.blocking & ~(Blocking::Target | Blocking::SubTarget);
}

void GlitchElement::Forget(CellElement& element) {
    element.OnCellChanged.Unsubscribe(this, &GlitchElement::GlitchedMoved);
    if (auto* enemy = dynamic_cast<EnemyElement*>(&element))
        enemy->OnBeforeQueueTurn.Unsubscribe(this, &GlitchElement::SkipTurn);
}

void GlitchElement::SkipTurn(EnemyQueueTurnEventArgs& turn) {
    turn.skipTurn = true;
}

void GlitchElement::SetHitpointsEnabled(const CellElement& element, bool value) {
    // Changes the record and not the module, so the value takes effect when Deglitch applies it.
    // For an element that isn't hidden here, nothing happens.
    for (GlitchedTarget& target : glitched)
        if (target.element == &element) target.originalHitpointsEnabled = value;
}

// What ends it.

void GlitchElement::ElementEntered(Cell&, CellElement& element) {
    if (element.Is(ElementKind::Player)) Destruct();
}

void GlitchElement::GlitchedMoved(Cell*, std::span<const Ref<Cell>>, CellElement&) {
    if (IsActiveAndEnabled()) Destruct();
}

void GlitchElement::Destruct() {
    // Takes the same way as cleaning by an attack. The reveal depends on this being deadly, as
    // OnStruck starts it only if the result says that the glitch has died.
    ReceiveAttack({.damage = 1, .damageType = DamageType::CleanGlitch});
}

GridTraversal::Cost GlitchElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                   bool willStopInCell) {
    return traverser.Is(ElementKind::Player)
               ? GridTraversal::DefaultCost
               : DyingElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

Blocking GlitchElement::BlockingForElement(CellElement& element, DamageType damageType) {
    return HasAny(damageType, DamageType::CleanGlitch)
               ? Blocking::None
               : DyingElement::BlockingForElement(element, damageType);
}

DamageResult GlitchElement::ReceiveAttack(ElementAttack attack) {
    if (!HasAny(attack.damageType, DamageType::CleanOnly | DamageType::CleanGlitch))
        return DamageResult::Ignored;
    // Both kinds of cleaning go on as one: CleanOnly alone becomes CleanGlitch alone, and
    // unrelated bits are kept.
    attack.damageType = (attack.damageType & ~DamageType::CleanOnly) | DamageType::CleanGlitch;
    return DyingElement::ReceiveAttack(attack);
}

void GlitchElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    DyingElement::OnStruck(attack, result);
    if (HasDied(result)) {
        const RoutineHandle revealing = Start(WaitAndDeglitchAll());
        // Whoever waits for the attack to finish then waits for the reveal, too.
        if (attack.waitOnCoroutines) attack.waitOnCoroutines->Add(revealing);
    }
    auto* achievements = Battleground::Achievements();
    if (achievements && !Owner().Name().starts_with("Tuto"))
        achievements->Achieved(AchievementManager::AID_REVEAL_100_ILLUSIONS, AchievementManager::progressive);
}

/// It is destroyed when its death animation is over and everything it has hidden is back, whichever comes
/// later.
Routine GlitchElement::WaitAndDeglitchAll() {
    // Set before the first wait. If the death animation ends during the reveal, DeathIsOver only
    // notes it in readyToDestroy, and the last line of this routine destroys the object. If the
    // reveal ends first, DeathIsOver does.
    waitingForDestroy = true;
    if (MainCell()) MainCell()->RemoveElement(*this);
    co_await NextFrame();
    std::vector<Routine> revealing;
    for (const GlitchedTarget& target : std::exchange(glitched, {}))
        if (target.element) revealing.push_back(Deglitch(target));
    if (!revealing.empty()) co_await Waiter::ForAllEnumerator(*this, std::move(revealing));
    waitingForDestroy = false;
    if (readyToDestroy) DestroyWithWarning(Owner());
}

// The record is taken by value because the list it comes from is gone after the loop that creates
// these routines, while a door keeps its routine waiting for longer.
Routine GlitchElement::Deglitch(GlitchedTarget target) {
    CellElement& element = *target.element;
    Show(element, true);
    Forget(element);
    if (element.Hitpoints()) element.Hitpoints()->SetEnabled(target.originalHitpointsEnabled);
    element.blocking = target.originalBlocking;
    if (auto* proximity = element.Proximity()) {
        proximity->SetEnabled(true);
        proximity->Activate();
    }
    // A door is visible again at once but stays locked until the death animation is over. The
    // other elements are done here and don't wait for it.
    if (!element.Is(ElementKind::Door)) co_return;
    co_await Until([this] { return readyToDestroy; });
    // The door is looked up again through its reference, as it may have vanished during the wait.
    if (auto* door = dynamic_cast<IDoorLock*>(target.element.Get())) door->SetDoorLocked(false);
}

void GlitchElement::DeathIsOver(HitpointsModule&) {
    readyToDestroy = true;
    if (!waitingForDestroy) DestroyWithWarning(Owner());
}

}  // namespace quib
