#pragma once

#include "adventure/rooms/SpawnPoint.h"
#include "game/catalog/GameFlags.h"

namespace quib {

class BattleChapter;

/// Where the heroes return from a chapter.
class BattleSpawnPoint : public SpawnPoint {
public:
    /// What follows in some modes of the game: a demo, say, asks whether the player wants more.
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

    /// The phone ticks it off, when its end is news.
    Ref<BattleChapter> completedChapter;

private:
    Routine BattleSpawnCoroutine();
    void TickOff() const;
    Routine Arrive();
    Routine Follow(ModeAction action);

    Ref<Object> comic;                    // before anybody speaks
    float delayComicFadeToDialog = 2;     // seconds
    std::vector<ModeAction> modeActions;  // the first one for the mode counts

    BOOST_DESCRIBE_CLASS(BattleSpawnPoint, (SpawnPoint), (completedChapter), (),
                         (comic, delayComicFadeToDialog, modeActions))
};

}  // namespace quib
