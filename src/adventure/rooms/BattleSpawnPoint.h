#pragma once

#include "adventure/rooms/SpawnPoint.h"
#include "game/catalog/GameFlags.h"

namespace quib {

class BattleChapter;

/// Where the heroes arrive after a chapter.
class BattleSpawnPoint : public SpawnPoint {
public:
    /// What follows in certain modes of the game: a demo, say, asks whether the player wants more.
    struct ModeAction {
        GameMode modes = GameMode::All;
        DialogueReference dialogue;
        bool dialogueTop = false;
        // After a yes, or without an answer:
        bool positiveOpenStore = false;
        GameLoadReference positiveLoad;
        // After a no:
        bool negativeOpenStore = false;
        GameLoadReference negativeLoad;

        BOOST_DESCRIBE_CLASS(ModeAction, (),
                             (modes, dialogue, dialogueTop, positiveOpenStore, positiveLoad,
                              negativeOpenStore, negativeLoad),
                             (), ())
    };

    RoutineHandle OnSpawned(SpawnArgumentPtr) override { return Start(BattleSpawnCoroutine()); }

    /// Ticked off on the phone, which then opens.
    Ref<BattleChapter> completedChapter;

private:
    Routine BattleSpawnCoroutine();
    void TickOff() const;
    Routine Arrive();
    Routine Follow(ModeAction action);

    Ref<Object> comic;                    // played before the dialogue
    float delayComicFadeToDialog = 2;     // seconds
    std::vector<ModeAction> modeActions;  // the first one for the current mode is used

    BOOST_DESCRIBE_CLASS(BattleSpawnPoint, (SpawnPoint), (completedChapter), (),
                         (comic, delayComicFadeToDialog, modeActions))
};

}  // namespace quib
