/*
 * Listens to its cell and, when a player with hitpoints enters, plays an effect, takes itself off
 * the grid and heals him.
 */
#include "app/arena/ArenaHeart.h"

#include "battle/grid/modules/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(ArenaHeart)

void ArenaHeart::OnAddedToCell() {
    DummyElement::OnAddedToCell();
    WhileInCell(&Cell::OnElementAdded, &ArenaHeart::SomebodyCame);
}

void ArenaHeart::SomebodyCame(Cell& cell, CellElement& visitor) {
    // For others the heart stays lying.
    if (!visitor.Is(ElementKind::Player) || !visitor.Hitpoints()) return;
    Dovarozuv::Perform(taken, visitor);
    cell.RemoveElement(*this);
    Owner().Destroy();
    visitor.Hitpoints()->Heal(hitpoints);
}

}  // namespace quib
