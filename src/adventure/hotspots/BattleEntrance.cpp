/*
 * Answers the use of a hotspot by leading into a chapter's battle. A completed chapter only plays
 * the later dialogue; otherwise the question, the comic of a still locked chapter, the unlocking
 * and the loading follow in this order. A refusal or an unfinished comic ends the routine before
 * anything is unlocked.
 */
#include "adventure/hotspots/BattleEntrance.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(BattleEntrance)

Routine BattleEntrance::React(Ref<AdventureHotspot>) {
    GameSave* save = SaveKeeper::Current().Save();
    if (save && save->IsChapterCompleted(chapter)) {
        co_await AwaitIfAny(PlayDialogue(later, DialoguePlayer::Skip::Allowed));
        co_return;
    }
    DialoguePlayer* dialogues = question.IsSet() ? DialoguePlayer::Current() : nullptr;
    if (dialogues) {
        // A Ref can still be tested after the await, when a plain pointer might dangle.
        const Ref<DialoguePlayer> asking = dialogues;
        co_await dialogues->Play(question, DialoguePlayer::Skip::Refused);
        if (asking && asking->Answer() != true) co_return;
    }
    BattleChapter* found = Catalog::Current().Settings()->FindChapter(chapter);
    if (!Check(found, "There is no chapter {0}", chapter)) co_return;
    // Without a save this is false, so the battle loads with neither comic nor unlocking.
    const bool isNew = save && !save->IsChapterUnlocked(*found);
    if (isNew && !co_await AwaitIfAny(PlayComic(comic))) co_return;
    GameManager& game = GameManager::Current();
    save = SaveKeeper::Current().Save();
    if (save) save->UnlockChapter(*found);
    game.LoadBattle(*found, game.GetLoadingPreset(LoadingPreset::Battle), true);
}

}  // namespace quib
