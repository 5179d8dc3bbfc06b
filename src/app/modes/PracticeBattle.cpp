#include "app/modes/PracticeBattle.h"

#include "engine/data/Describe.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/LocalizedText.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(PracticeBattle)
REGISTER_CALL(PracticeBattle, Win)
REGISTER_CALL(PracticeBattle, GiveUp)

RoutineHandle PracticeBattle::LoadLevel(BattleLevel& newLevel, const LoadSettings* settings, bool) {
    level = &newLevel;
    if (title) title->SetKey(newLevel.identifier);
    return GameManager::Current().LoadLevelCoroutine({{newLevel.blueprint, true}}, settings);
}

void PracticeBattle::Win() {
    GameManager& game = GameManager::Current();
    if (game.IsLoading()) return;
    GameSave& save = *SaveKeeper::Current().Save();
    save.SetLevelState(*level, GameSave::LevelState::Completed);
    BattleChapter& chapter = *level->chapter;
    if (BattleLevel* next = chapter.GetNextLevel(*level))
        save.SetLevelState(*next, GameSave::LevelState::Unlocked);
    else
        save.CompleteChapter(chapter);
    game.Load(chapter.returnTo);
}

void PracticeBattle::GiveUp() {
    GameManager::Current().LoadStartScene();
}

}  // namespace quib
