/*
 * Answers a hit with the main boss's own result, and repeats on his main cell each mark set on or
 * taken off this one. Without a main boss, hits are Ignored.
 */
#include "battle/enemies/bosses/parts/BossProxyElement.h"

#include "battle/enemies/bosses/BossElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(BossProxyElement)

DamageResult BossProxyElement::ReceiveAttack(ElementAttack attack) {
    BossElement* boss = BossElement::Main();
    return boss ? boss->ReceiveAttack(attack) : DamageResult::Ignored;
}

void BossProxyElement::OnAddedToCell() {
    CellElement::OnAddedToCell();
    WhileInCell(&Cell::OnMarked, &BossProxyElement::CellMarked);
}

void BossProxyElement::CellMarked(CellMark& mark, bool isOn) {
    const BossElement* boss = BossElement::Main();
    // Marking his cell can lead back here before the call returns; the flag ends that loop.
    if (forwardingEvent || !boss || !boss->MainCell()) return;
    forwardingEvent = true;  // he may have another proxy in his own cell
    if (isOn)
        boss->MainCell()->AddMark(mark);
    else
        boss->MainCell()->RemoveMark(mark);
    forwardingEvent = false;
}

}  // namespace quib
