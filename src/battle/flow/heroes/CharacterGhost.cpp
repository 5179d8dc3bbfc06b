#include "battle/flow/heroes/CharacterGhost.h"

#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(CharacterGhost)

GridTraversal::Cost CharacterGhost::CalculateTraversingCostInternal(CellElement& traverser,
                                                                    bool willStopInCell) {
    if (player == &traverser) return GridTraversal::DefaultCost;
    if (traverser.Is(ElementKind::Player | ElementKind::PlayerGhost) && &traverser != this)
        return {.flags = GridTraversal::CellFlags::CannotStop};
    return MovingElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

void CharacterGhost::UpdateGhost() {
    const HeroPlan& plan = player->plan;
    if (plan.PathLength() < 2) {
        RemoveGhost();
        return player->SetDirection(player->GhostOrOwnDirection());
    }
    Cell& target = plan.CellForPathNode(plan.PathLength() - 1);
    Owner().SetActive(true);
    target.AddElement(*this);
    Owner().transform.SetLocalPosition(target.HomeGrid().LocalPointForCell(target));
    SetDirection(player->GhostOrOwnDirection());
}

void CharacterGhost::RemoveGhost() {
    if (Animation()) Animation()->OnWillDisable();
    Owner().SetActive(false);  // which takes it off the grid
}

void CharacterGhost::ChangeIdle(AnimationType type) {
    if (Animation()) Animation()->ChangeIdle(type);
}

}  // namespace quib
