/*
 * Counts down the elements made from the wanted templates and reaches the objective when the last
 * one dies. RegisterTarget takes in elements already on the grid as well as later arrivals, and
 * subscribes to the hitpoints of each. OnHitpointsDepleted takes them out again. totalTargets only
 * grows while remainingTargets shrinks, and the difference is the progress shown: with three
 * registered and one dead, it is 3 - 2 = 1.
 */
#include "battle/elements/objectives/ObjectiveKillAllElement.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(ObjectiveKillAllElement)

void ObjectiveKillAllElement::OnAddedToGrid() {
    ObjectiveElement::OnAddedToGrid();
    if (!Check(!targets.empty(), "ObjectiveKillAllElement: No target set ({0})", LevelNeeds::PlaceOf(*this)))
        return Owner().Destroy();
    // The subscription covers elements that arrive later, the loop below those that are here
    // already.
    WhileOnGrid(Battle().OnElementAddedToGrid, &ObjectiveKillAllElement::OnElementAddedToGrid);
    for (const Ref<CellElement>& element : ToPooledList(Battle().AllElements()))
        if (element && IsWanted(*element) && !RegisterTarget(*element)) break;
}

void ObjectiveKillAllElement::OnWillRemoveFromGrid() {
    // These subscriptions were made with a plain Subscribe, not with WhileOnGrid, so they are
    // undone by hand while the list still knows the targets.
    for (const Ref<CellElement>& target : remainingTargets)
        if (target && target->Hitpoints())
            target->Hitpoints()->Container().OnHitpointsDepleted.Unsubscribe(
                this, &ObjectiveKillAllElement::OnHitpointsDepleted);
    remainingTargets.clear();
    ObjectiveElement::OnWillRemoveFromGrid();
}

bool ObjectiveKillAllElement::IsWanted(const CellElement& element) const {
    const Ref<Tracked> original = element.TemplateOrGroup();  // null must not match an empty entry
    return original && std::ranges::find(targets, original) != targets.end();
}

bool ObjectiveKillAllElement::IsRemainingTarget(const CellElement& element) const {
    return std::ranges::any_of(remainingTargets, [&](const auto& target) { return target == &element; });
}

/// Each element counts once, as shadows leave the grid and come back.
bool ObjectiveKillAllElement::RegisterTarget(CellElement& element) {
    if (std::ranges::find(remainingTargets, Ref(&element)) != remainingTargets.end()) return false;
    const std::string& name = element.Owner().Name();
    if (!Check(element.Hitpoints(),
               "ObjectiveKillAllElement: Cannot set target without HitpointsModule (got {0})", name) ||
        !Check(!dynamic_cast<SharedHitpointsModule*>(element.Hitpoints()),
               "ObjectiveKillAllElement: Cannot set target with SharedHitpointsModule (got {0})", name))
        return false;
    element.Hitpoints()->Container().OnHitpointsDepleted.Subscribe(
        this, &ObjectiveKillAllElement::OnHitpointsDepleted);
    remainingTargets.push_back(&element);
    ++totalTargets;
    return true;
}

void ObjectiveKillAllElement::OnElementAddedToGrid(CellElement& element) {
    if (IsWanted(element) && RegisterTarget(element)) TriggerOnStateChanged();
}

void ObjectiveKillAllElement::OnHitpointsDepleted(const HitpointsDepletedEventArgs& depletion) {
    // A locked death is not final. The target stays in the list and subscribed, so a later
    // depletion can still count.
    if (depletion.deathLocked) return;
    depletion.container.OnHitpointsDepleted.Unsubscribe(this, &ObjectiveKillAllElement::OnHitpointsDepleted);
    CellElement* element = depletion.container.Element();
    const size_t removed = std::erase(remainingTargets, Ref(element));
    if (!Check(removed > 0, "ObjectiveKillAllElement.OnHitpointsDepleted: {0} not in remaining targets list",
               element ? element->Owner().Name() : "somebody"))
        return;
    TriggerOnStateChanged();
    // Empty references would keep the list from ever becoming empty, and the objective could not
    // be reached by the last real death.
    std::erase(remainingTargets, nullptr);  // gone without a death
    if (!remainingTargets.empty()) return;
    // From here on new arrivals no longer add to the total of an objective that is already
    // reached.
    Battle().OnElementAddedToGrid.Unsubscribe(this, &ObjectiveKillAllElement::OnElementAddedToGrid);
    ReachedObjective(ElementToTriggerCoords(element));
}

// True only if this call dropped vanished targets and none is left. If nothing had vanished it
// returns false, even when the list is empty.
bool ObjectiveKillAllElement::StopWaitingForVanished() {
    if (std::erase(remainingTargets, nullptr) == 0) return false;
    TriggerOnStateChanged();
    return remainingTargets.empty();
}

void ObjectiveKillAllElement::ReportNeeds(LevelNeeds& needs) const {
    // The total is filled by RegisterTarget, so this says something only once the element has been
    // added to the grid.
    needs.Require(totalTargets > 0, "none of its targets is here");
    ReportIfTooLate(needs);
}

}  // namespace quib
