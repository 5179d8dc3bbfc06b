/*
 * Turns signals into the state of a door. Switch drops requests that change nothing, and
 * SwitchInternal either remembers the state while the door is locked or applies it: visuals first,
 * then kicking out, then the news to the cell and the listeners. Pathfinding and blocking read the
 * same `open` flag, so they change at once, while the picture may follow later.
 */
#include "battle/elements/props/DoorElement.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/animation/SpriteClip.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/audio/Sound.h"

namespace quib {

REGISTER_COMPONENT(DoorElement)

void DoorElement::OnEnabled() {
    CellElement::OnEnabled();
    animator = Owner().GetInChildren<SpriteAnimationPlayer>();
    if (!animator) animator = &Owner().Add<SpriteAnimationPlayer>();
}

void DoorElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    // Goes past Switch, which would drop a state equal to `open` and leave the visuals unset.
    SwitchInternal(open, true);
}

void DoorElement::Switch(bool state, bool initial) {
    // A locked door compares with the remembered state, so a later signal can take back an earlier
    // one.
    if (state != (doorLocked ? lockedOpen : open)) SwitchInternal(state, initial);
}

void DoorElement::SwitchInternal(bool state, bool initial) {
    if (doorLocked) {
        lockedOpen = state;
        return;
    }
    open = state;
    // A routine still waiting for its delay or its clip would otherwise go on with the visuals of
    // the earlier switch.
    animation.Stop();
    if (open ? openAnimation : closeAnimation) {
        if (initial)
            ShowAtOnce();
        else
            Start(Animate(), animation);
    }
    // `open` has to be set before this, as the door's traversing cost depends on it.
    if (!open && blockWhenClosed) KickOut();
    if (Cell* cell = MainCell()) cell->OnTraversalCostChanged(*cell, *this);
    OnOpenChanged(*this, open);
}

void DoorElement::ShowAtOnce() {
    if (animator) animator->PlayIdle(open ? openIdle : closeIdle);
    gridSorting = open ? GridSorting::Background : GridSorting::Default;
    UpdateSorting();
}

Routine DoorElement::Animate() {
    // With a randomDelay of 0.5 and a random value of 0.4 it waits 0.2 seconds. Only sound and
    // picture are delayed.
    if (randomDelay > 0) co_await Wait::ForSeconds(randomDelay * World::Current().random.Value());
    Sound::Play(*this, (open ? openSound : closeSound).Get());
    const Ref<SpriteClip> clip = open ? openAnimation : closeAnimation;
    if (!open) ShowAtOnce();  // whoever stands behind it is hidden from now on
    if (animator) {
        animator->PlayIdle(open ? openIdle : closeIdle);
        animator->Play(clip);
    }
    if (!open) co_return;
    // The clip can't be null here, as SwitchInternal starts this routine only if the new state has
    // one. The door moves to the background once it has fully opened.
    co_await Wait::ForSeconds(float(clip->Length()));
    ShowAtOnce();
}

void DoorElement::KickOut() {
    Cell* cell = MainCell();
    if (!cell) return;
    // Goes through a copy, as kicking somebody out can change the cell's own list.
    for (const Ref<CellElement>& element : ToPooledList(cell->Elements())) {
        auto* moving = dynamic_cast<MovingElement*>(element.Get());
        if (moving && moving->MainCell() && !moving->IsLeavingCell() &&
            !moving->CanTraverseCell(*moving->MainCell()))
            moving->KickOut(*this);
    }
}

void DoorElement::Receive(TriggerSignal& signal) {
    if (!signal.stateless) return Switch(signal.value, signal.initial);
    // A pulse is lost on a locked door, while a signal with a value is remembered.
    if (!doorLocked) Switch(!open, signal.initial);
}

void DoorElement::SetDoorLocked(bool value) {
    // If an open door is locked and then told to close, lockedOpen is false while `open` is true,
    // so unlocking closes it with its animation.
    if (std::exchange(doorLocked, value) == value) return;
    if (value)
        lockedOpen = open;
    else if (lockedOpen != open)
        SwitchInternal(lockedOpen, false);
}

void DoorElement::SetBlockWhenClosed(bool value) {
    if (std::exchange(blockWhenClosed, value) != value && value && !open) KickOut();
}

GridTraversal::Cost DoorElement::CalculateTraversingCostInternal(CellElement& traverser, bool) {
    const bool isBlocked =
        traverser.Is(ElementKind::Goo | ElementKind::Vegetation) || (!open && blockWhenClosed);
    return isBlocked ? GridTraversal::ImpassableCost : GridTraversal::DefaultCost;
}

Blocking DoorElement::BlockingForElement(CellElement& element, DamageType damageType) {
    return open ? Blocking::None : CellElement::BlockingForElement(element, damageType);
}

void DoorElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
}

}  // namespace quib
