/*
 * Switches a child effect on and off according to what happens to the cell element above it.
 * OnEnabled hides the child and finds the element, then the subclass subscribes to the element's
 * events in OnElementFound.
 */
#include "battle/grid/buffs/ElementEffect.h"

#include "battle/grid/buffs/FireBuff.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(ElementHitEffect)
REGISTER_COMPONENT(ElementBurnEffect)

void ElementEffect::OnEnabled() {
    if (!Check(bool(effect), "{0}: No effect child set (on {1})", Class().name, Owner().Path()))
        return SetEnabled(false);
    effect->SetActive(false);
    element = Owner().GetInParents<CellElement>();
    if (element)
        OnElementFound(*element);
    else
        Owner().Destroy();
}

// Unlike the burn effect, this one is useless without hitpoints and switches itself off.
void ElementHitEffect::OnElementFound(CellElement& element) {
    if (!Check(element.Hitpoints(),
               "ElementHitEffect: Parent cell element does not have a hitpoints module (on {0})",
               Owner().Path()))
        return SetEnabled(false);
    WhileEnabled(element.Hitpoints()->Container().OnHitpointsChanged, &ElementHitEffect::HitpointsChanged);
}

/// If a group shares hitpoints, only the member that was hit shows it.
void ElementHitEffect::HitpointsChanged(const HitpointsEventArgs& change) {
    // Healing has negative damage and shows nothing, nor does a hit of 0 or one on an element that
    // has no main cell.
    if (change.attack.damage <= 0 || change.attack.target != element || !element->MainCell()) return;
    // Switching it off first restarts an effect still active from the last hit.
    effect->SetActive(false);
    effect->SetActive(true);
}

void ElementBurnEffect::OnCreated() {
    if (effect && effect->IsActive())
        LogWarning("ElementBurnEffect: {0} is active in its template, so every copy burns for a moment",
                   effect->Path());
}

void ElementBurnEffect::OnElementFound(CellElement& element) {
    // CatchFireOrGoOut passes over elements without this flag.
    element.flammable = true;
    WhileEnabled(element.OnBuffAdded, &ElementBurnEffect::BuffAdded);
    WhileEnabled(element.OnBuffExpired, &ElementBurnEffect::BuffExpired);
    if (element.Hitpoints())
        WhileEnabled(element.Hitpoints()->Container().OnHitpointsDepleted,
                     &ElementBurnEffect::HitpointsDepleted);
}

void ElementBurnEffect::BuffAdded(CellElement&, ElementBuff& buff) {
    if (effect && dynamic_cast<FireBuff*>(&buff)) effect->SetActive(true);
}

void ElementBurnEffect::BuffExpired(CellElement& element, ElementBuff& buff) {
    // Another fire may still be on the element, so the effect stays while FireBuff::Of finds one.
    if (effect && dynamic_cast<FireBuff*>(&buff) && !FireBuff::Of(element)) effect->SetActive(false);
}

void ElementBurnEffect::HitpointsDepleted(const HitpointsDepletedEventArgs& depletion) {
    if (!depletion.deathLocked) Start(GoOut());
}

Routine ElementBurnEffect::GoOut() {
    // The effect can disappear during the wait, so it is tested again afterwards.
    co_await Wait::ForSeconds(deathRemoveDelay);
    if (effect) effect->SetActive(false);
}

}  // namespace quib
