/*
 * Sends a trigger when a ghost is in its cell while it is on, and can then lock that hero and turn
 * him. A ghost is noticed when it enters, or when a signal turns this on with the ghost already
 * there. Both ways lead through ElementAdded to LockGhost.
 */
#include "battle/elements/triggers/PlayerGhostTriggerElement.h"

#include "battle/elements/UntilHeroReleased.h"
#include "battle/flow/heroes/CharacterGhost.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(PlayerGhostTriggerElement)

void PlayerGhostTriggerElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    UpdateVisuals();
}

void PlayerGhostTriggerElement::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &PlayerGhostTriggerElement::ElementAdded);
}

void PlayerGhostTriggerElement::UpdateVisuals() {
    const bool isLit = isActive && !hasTriggered;
    if (inactiveVisuals) inactiveVisuals->SetActive(!isLit);
    if (activeVisuals) activeVisuals->SetActive(isLit);
}

void PlayerGhostTriggerElement::Receive(TriggerSignal& signal) {
    // A stateless trigger toggles, so two in a row change nothing in the end; a switch sets its
    // own value.
    isActive = signal.stateless ? !isActive : signal.value;
    UpdateVisuals();
    if (!isActive || !MainCell()) return;
    // A ghost that came earlier raises no new event, so it has to be looked for here.
    for (const Ref<CellElement>& element : ToPooledList(MainCell()->Elements()))
        if (element && element->Is(ElementKind::PlayerGhost)) return ElementAdded(*MainCell(), *element);
}

void PlayerGhostTriggerElement::ElementAdded(Cell& cell, CellElement& element) {
    auto* ghost = dynamic_cast<CharacterGhost*>(&element);
    if (isActive && ghost) Start(LockGhost(ghost, &cell));
}

Routine PlayerGhostTriggerElement::LockGhost(Ref<CharacterGhost> ghost, Ref<Cell> cell) {
    if (lockPlayer == PlayerLocking::None) {
        // He may only be passing, or the player changes his mind.
        co_await UntilHeroReleased();
        if (!ghost || ghost->MainCell() != cell) co_return;
    }
    // Nothing here resets this, so the lit visuals stay off from now on.
    hasTriggered = true;
    UpdateVisuals();
    co_await NextFrame();
    TriggerSignal signal{{.sender = this}, true};
    Signals::SendSignal(*this, signal);
    // The ghost may have gone during the wait or because of the signal.
    if (!ghost || !ghost->player) co_return;
    // With None no lock is set, so one he already has isn't replaced.
    if (lockPlayer != PlayerLocking::None)
        ghost->player->SetLock(lockPlayer | PlayerLocking::ResetBeforePlayerTurn);
    if (lockPlayerToDirection == glm::ivec2(0)) co_return;
    // Both are turned, or the ghost would show another direction than the plan holds.
    ghost->SetDirection(lockPlayerToDirection);
    ghost->player->plan.SetDirection(lockPlayerToDirection);
}

void PlayerGhostTriggerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal>(*this);
}

}  // namespace quib
