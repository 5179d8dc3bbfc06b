/*
 * Starts a strike when a mover enters its cell, and after the effect's lead time attacks
 * everything then in the cell but itself.
 */
#include "app/arena/ArenaTrap.h"

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/routines/Wait.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ArenaTrap)

void ArenaTrap::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &ArenaTrap::SomebodyCame);
}

void ArenaTrap::SomebodyCame(Cell&, CellElement& visitor) {
    // Whoever comes during a strike starts no second one.
    if (dynamic_cast<const MovingElement*>(&visitor) && !striking.IsRunning()) Start(Strike(), striking);
}

/// Who is quick is gone when it comes.
Routine ArenaTrap::Strike() {
    co_await Wait::ForSeconds(Dovarozuv::Perform(strike, *Animation()).lead);
    // The trap may have left its cell during the wait.
    if (!MainCell()) co_return;
    // Goes through a copy, as an attack may change the cell's elements.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(MainCell()->Elements()))
        if (element && element != this) element->ReceiveAttack({.damage = damage, .attacker = this});
}

}  // namespace quib
