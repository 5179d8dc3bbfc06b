/*
 * Decides who may cross a shadow wall, by the hero's profile or by being a minion.
 */
#include "battle/elements/props/ShadowWallElement.h"

#include "battle/flow/heroes/PlayerElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ShadowWallElement)

static const PlayerElement* HeroOf(const CellElement& traverser) {
    // A ghost stands for its hero, so both get the same answer.
    const auto* ghost = dynamic_cast<const CharacterGhost*>(&traverser);
    return ghost ? ghost->player.Get() : dynamic_cast<const PlayerElement*>(&traverser);
}

GridTraversal::Cost ShadowWallElement::CalculateTraversingCostInternal(CellElement& traverser,
                                                                       bool willStopInCell) {
    const PlayerElement* hero = HeroOf(traverser);
    // With letPass unset no hero matches. Minions pass only if they go on; one that would stop
    // here gets the ordinary cost.
    const bool isLetPass = (hero && letPass && hero->playerProfile == letPass) ||
                           (letMinionsPass && !willStopInCell && traverser.Is(ElementKind::Minion));
    if (isLetPass) return {.flags = GridTraversal::CellFlags::CannotStop};
    return CellElement::CalculateTraversingCostInternal(traverser, willStopInCell);
}

}  // namespace quib
