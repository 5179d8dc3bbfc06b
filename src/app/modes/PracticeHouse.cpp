/*
 * Gives a scene's authored calls two ways out, one into a battle and one to the start scene.
 */
#include "app/modes/PracticeHouse.h"

#include "engine/data/Describe.h"
#include "engine/ui/AuthoredCall.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(PracticeHouse)
REGISTER_CALL(PracticeHouse, Fight)
REGISTER_CALL(PracticeHouse, Leave)

void PracticeHouse::Fight() {
    GameManager& game = GameManager::Current();
    // The front entry is taken without a check, so the settings must list a chapter.
    game.LoadBattle(*Catalog::Current().Settings()->chapters.front(),
                    game.GetLoadingPreset(LoadingPreset::Battle), true);
}

void PracticeHouse::Leave() {
    GameManager::Current().LoadStartScene();
}

}  // namespace quib
