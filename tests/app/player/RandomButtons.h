#pragma once

#include <functional>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/GridTraversal.h"

namespace quib {

/// Moves the heroes by pressing random buttons, and finally releases them.
inline void PressRandomButtons(Battleground& battle, Random& chance,
                               const std::function<void(int)>& runFrames) {
    if (battle.heroes.CanToggleCombo() && chance.Range(0, 2)) battle.heroes.ToggleCombo();
    for (int presses = chance.Range(0, 12); presses > 0; --presses) {
        PlayerElement* hero = battle.heroes.All()[chance.Range(0, 2)].Get();
        if (!hero || !hero->MainCell()) continue;
        battle.Commander()->SetSelected(hero);
        const glm::ivec2 direction = GridTraversal::CardinalDirections[chance.Range(0, 4)];
        const int choice = chance.Range(0, 10);
        if (choice < 6)
            hero->gamepad.OnMove(direction);
        else if (choice < 8)
            hero->gamepad.OnRotate(direction);
        else if (choice < 9)
            battle.ResetPlayerMovement();
        else
            runFrames(chance.Range(1, 10));
    }
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        if (hero && hero->MainCell()) {
            hero->gamepad.OnMoveEnd();
            hero->gamepad.OnRotateEnd();
        }
}

}  // namespace quib
