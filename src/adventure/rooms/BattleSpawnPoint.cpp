/*
 * Plays the arrival in a room and then decides what comes next. Arrive runs the comic and the
 * dialogue; after it, either the first action for the current mode is followed, which loads
 * something else, or the finished chapter is ticked off on the phone. The two exclude each other:
 * with a matching action the phone stays untouched.
 */
#include "adventure/rooms/BattleSpawnPoint.h"

#include <algorithm>

#include "adventure/camera/AdventureCameraMarker.h"
#include "adventure/house/AdventureInteraction.h"
#include "adventure/house/InputLock.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "ui/menus/MenuManager.h"
#include "ui/phone/UISmartphone.h"

namespace quib {

REGISTER_COMPONENT(BattleSpawnPoint)

Routine BattleSpawnPoint::BattleSpawnCoroutine() {
    co_await Arrive();
    const auto action =
        std::ranges::find_if(modeActions, [](const ModeAction& one) { return Catalog::Includes(one.modes); });
    // Arrive has released its input lock by now. Follow takes its own, while the phone opens
    // without one.
    if (action != modeActions.end())
        co_await Follow(*action);
    else if (completedChapter)
        TickOff();
}

void BattleSpawnPoint::TickOff() const {
    UISmartphone* phone = UISmartphone::FindSmartphone();
    if (!phone) return;
    phone->CompleteChapterTask(*completedChapter);
    MenuManager::Instance()->Open(MenuId::Main);
}

Routine BattleSpawnPoint::Arrive() {
    const InputLock lock;
    BeforeSpawn();
    if (comic) {
        co_await AwaitIfAny(PlayComic(comic, ComicPlayer::After::Closes));
        co_await Wait::ForSeconds(delayComicFadeToDialog);
    }
    co_await DialogCoroutine();
    AfterSpawn();
}

// Takes the action by value, so that the routine keeps its own copy during the wait for the
// dialogue.
Routine BattleSpawnPoint::Follow(ModeAction action) {
    const InputLock lock;
    bool isWanted = true;
    // Without a dialogue nobody is asked, and the positive branch is taken.
    if (DialoguePlayer* dialogues = action.dialogue.IsSet() ? DialoguePlayer::Main() : nullptr) {
        const Ref<DialoguePlayer> asking = dialogues;
        co_await AwaitIfAny(dialogues->StartDialogueAndWait(action.dialogue, DialoguePlayer::Skip::Allowed,
                                                            action.dialogueTop));
        // The dialogue player may vanish during the wait, hence the Ref. That counts as a yes, as
        // does a missing answer; just an explicit no leads to the negative branch.
        isWanted = !asking || asking->DialogReturnValue() != false;
    }
    const GameSettings* settings = Catalog::Current().Settings();
    if (settings && (isWanted ? action.positiveOpenStore : action.negativeOpenStore))
        settings->mainVersion.Open();
    GameManager::Current().Load(isWanted ? action.positiveLoad : action.negativeLoad);
}

}  // namespace quib
