/*
 * Lets a scene's authored calls end the player's movement, end the level or go back to the start
 * scene.
 */
#include "app/modes/PracticeBattle.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "engine/ui/AuthoredCall.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(PracticeBattle)
REGISTER_CALL(PracticeBattle, EndTurn)
REGISTER_CALL(PracticeBattle, Win)
REGISTER_CALL(PracticeBattle, GiveUp)

void PracticeBattle::EndTurn() {
    Battleground::Current().EndPlayerMovement();
}

void PracticeBattle::Win() {
    // A press during loading is dropped, so that no level is ended halfway.
    if (!GameManager::Current().IsLoading()) Battle().EndLevel();
}

void PracticeBattle::GiveUp() {
    GameManager::Current().LoadStartScene();
}

}  // namespace quib
