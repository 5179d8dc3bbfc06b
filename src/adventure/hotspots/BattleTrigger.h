#pragma once

#include "adventure/house/FaceDirection.h"
#include "adventure/rooms/ISpawnPoint.h"
#include "engine/objects/Component.h"
#include "engine/physics/OverlapHandler.h"
#include "game/catalog/DialogueReference.h"
#include "game/catalog/GameLoadReference.h"

namespace quib {

class AdventureHotspot;
class BattleChapter;
class GameSave;

/// The way into the battles of a chapter: asks the player, shows the comic if the chapter begins, and goes on
/// with the first level that isn't won. The player may walk into its area, use a hotspot that leads to it, or
/// appear here. When all is won it is gone.
class BattleTrigger : public Component, public ISpawnPoint, public OverlapHandler {
public:
    /// For code that sends the player here.
    struct SpawnArgs : SpawnArgument {
        bool skipChoice = true;
        bool forceBeginChapter = false;  // with its comic and its first level, whatever is won
    };

    /// None while it is under way.
    RoutineHandle TriggerBattle(bool skipChoice = false, bool forceBeginChapter = false);

    const std::string& Identifier() const override;
    glm::vec2 Position() const override;
    RoutineHandle OnSpawned(SpawnArgumentPtr argument) override;
    void OnOverlapBegun(Collider& other) override;

    Ref<BattleChapter> chapter;
    DialogueReference dialogue;  // the player goes only after a yes
    Ref<Object> returnTo;        // where a no leads
    Ref<Object> comic;           // as the chapter begins

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine TriggerCoroutine(bool skipChoice, bool forceBeginChapter);
    Routine Ask();
    Routine GoBack();
    void Load(bool begins, int lastCompleted);
    void SaveReady(GameSave& save);

    Ref<Object> walkTo;  // after a yes
    FaceDirection walkToFaceDirection = FaceDirection::None;
    FaceDirection returnToFaceDirection = FaceDirection::None;
    Ref<AdventureHotspot> returnToHotspot;  // used after a no
    bool loadAnotherScene = false;
    GameLoadReference otherScene;  // then, instead of the chapter's first level

    RoutineHandle executing;

    BOOST_DESCRIBE_CLASS(BattleTrigger, (Component), (chapter, dialogue, returnTo, comic), (),
                         (walkTo, walkToFaceDirection, returnToFaceDirection, returnToHotspot,
                          loadAnotherScene, otherScene))
};

}  // namespace quib
