/*
 * Follows the selected hero's attack pattern cell by cell from where he will stand, and warns if
 * it passes the hero below before it meets an enemy. This is checked every frame while the player
 * plans, for as long as the selected hero isn't ready to attack.
 */
#include "battle/hud/markers/UIInTheWay.h"

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/field/Holds.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIInTheWay)

bool UIInTheWay::IsBetween(PlayerElement& hero, PlayerElement& attacker) {
    // The caller has to make sure that both heroes have a cell and that the attacker has an
    // attack.
    const Cell& own = *attacker.GhostOrOwnCell();
    for (const ActionPatternCell& part : attacker.Attack()->pattern->cells) {
        // Starts anew for each part, so a hero on one line doesn't block another.
        bool isBehind = false;
        for (int step = 0; step < part.distance; ++step) {
            // From position (1, 0) with direction (1, 0) and distance 3, the steps are (1, 0), (2,
            // 0) and (3, 0), before they are turned the attacker's way.
            const glm::ivec2 offset = part.position + step * part.direction;
            const Cell* cell = own.HomeGrid().TryCellAt(
                own.coords + GridTraversal::RotateToDirection(offset, attacker.GhostOrOwnDirection()));
            if (!cell) break;
            // Tested before the hero's own cell is noted, so only enemies further along the line
            // count.
            if (isBehind && Holds(*cell, ElementKind::Enemy)) return true;
            isBehind |= cell == hero.GhostOrOwnCell();
        }
    }
    return false;
}

void UIInTheWay::OnFrame() {
    const Battleground& battle = Battleground::Current();
    const UIAboveHead* row = UI();
    auto* hero = row ? dynamic_cast<PlayerElement*>(row->Target()) : nullptr;
    const BattleCommander* commander = battle.Commander();
    PlayerElement* attacker = commander ? commander->Selected() : nullptr;
    const bool isAsked = battle.CurrentPhase() == Phase::PlayerPlanification && hero && hero->MainCell() &&
                         attacker && attacker != hero && attacker->MainCell() && attacker->Attack() &&
                         !attacker->IsReadyToAttack();
    SetShouldBeVisible(isAsked && IsBetween(*hero, *attacker));
    if (ShouldBeVisible()) PutAboveGhost(*hero);
}

}  // namespace quib
