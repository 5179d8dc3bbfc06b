/*
 * Computes a flight one cell at a time. Next moves on with Advance, strikes whoever is in the cell
 * if it is asked to, and then finds out whether a rebound wall or something solid is there. What
 * it finds is kept in wall and found, and takes effect in the following call: a wall turns the
 * direction, a block ends the path.
 */
#include "battle/flow/effects/PinballPath.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/LevelStatistics.h"
#include "battle/flow/effects/CE_pinball.h"
#include "battle/grid/attacks/AttackReactions.h"
#include "battle/grid/elements/IReboundWall.h"
#include "battle/grid/field/Grid.h"

namespace quib {

PinballPath::PinballPath(const CE_pinball& effect, MovingElement& flyer, glm::ivec2 start,
                         glm::ivec2 direction, Strikes strikes)
    : effect(effect),
      flyer(&flyer),
      grid(flyer.CurrentGrid()),
      strikes(strikes == Strikes::Yes),
      coords(start),
      direction(direction) {}

std::optional<PinballPath::Step> PinballPath::Next() {
    // The first call skips Advance, so the start cell is reported, too.
    if (std::exchange(hasBegun, true) && !Advance()) return {};
    Cell* cell = flyer && grid ? grid->TryCellAt(coords) : nullptr;
    // Setting found makes Advance refuse in later calls as well, so the path stays at its end.
    if (!cell) {
        found = BlockResult::Blocked;
        return {};
    }
    if (cell->enabled) {
        isOverGap = false;
    } else if (!isOverGap) {
        // Asked at the first cell of a gap. Once floor has been seen behind it, the other cells of
        // the gap need no second look.
        isOverGap = IsFloorAhead();
        if (!isOverGap) {
            found = BlockResult::Blocked;
            return Step{cell, direction, true};
        }
    }

    const ElementAttack attack{.damage = effect.damage,
                               .damageType = effect.damageType,
                               .origin = flyer,
                               .attacker = flyer,
                               .direction = direction,
                               .buffs = buffs};
    Step step{cell, direction, false};
    // Comes before the search for obstacles, so an element that the blow removes from the cell no
    // longer stops him.
    if (strikes) Strike(step, attack);
    wall = nullptr;
    for (const Ref<CellElement>& element : cell->Elements())
        if ((wall = dynamic_cast<const IReboundWall*>(element.Get()))) break;
    // A rebound wall takes precedence over everything else in the cell.
    found = wall || !flyer ? BlockResult::None : WhatStops(*cell, attack);
    step.isBump = IsEffectBlocked(found);
    return step;
}

/// Moves on to the next cell. False if the flight ends here.
bool PinballPath::Advance() {
    if (HasAny(found, BlockResult::Blocked)) return false;
    if (wall) {
        direction = wall->Rebound(direction);
        isOverGap = false;  // a gap after the turn is a new one
        LevelStatistics* statistics = Battleground::Current().Statistics();
        if (strikes && statistics) ++statistics->bouncesThisLevel;
    }
    coords += direction;
    // The start cell counts, too: with a maximum of 3, the path has the start and two more cells.
    return ++distance < effect.maxDistance;
}

// Looks straight ahead up to the edge of the grid, regardless of walls and of the distance left.
bool PinballPath::IsFloorAhead() const {
    for (glm::ivec2 place = coords; const Cell* cell = grid->TryCellAt(place); place += direction)
        if (cell->enabled) return true;
    return false;
}

void PinballPath::Strike(Step& step, ElementAttack attack) const {
    AttackReactions reactions;
    // The attack is a copy, so the caller's one keeps no pointer to this local object.
    attack.waitOnCoroutines = &reactions;
    // Works on a copy of the list, since a blow may change who is in the cell.
    for (const Ref<CellElement>& element : EnumeratePooledCopy(step.cell->Elements()))
        if (element && element->ReceiveAttack(attack) > DamageResult::None) step.hasHit = true;
    step.reaction = reactions.AttackerWaitCoroutine();
}

BlockResult PinballPath::WhatStops(Cell& cell, ElementAttack attack) const {
    if (!cell.enabled) return BlockResult::None;
    for (const Ref<CellElement>& element : cell.Elements()) {
        // While a hero has a ghost, the ghost blocks in his place, and the hero himself doesn't.
        const bool isOtherGhost = element->Is(ElementKind::PlayerGhost) && element != flyer->Ghost();
        const bool isOtherHero = element->Is(ElementKind::Player) && element != flyer &&
                                 &dynamic_cast<MovingElement&>(*element).GhostOrSelf() == element.Get();
        if (isOtherGhost || isOtherHero) return BlockResult::Blocked | BlockResult::Target;
        const bool isOpenDoor = element->Is(ElementKind::Door) &&
                                element->BlockingForElement(*flyer, effect.damageType) == Blocking::None;
        if (isOpenDoor) return BlockResult::None;
    }
    if (strikes) return ToBlockResult(flyer->BlockingForCell(cell, effect.damageType), effect.blockedBy);
    // Nobody has been struck on this path, so the attack goes along with the question, marked as a
    // probe.
    attack.isProbe = true;
    return ToBlockResult(flyer->BlockingForCell(cell, effect.blockedBy, attack), effect.blockedBy);
}

}  // namespace quib
