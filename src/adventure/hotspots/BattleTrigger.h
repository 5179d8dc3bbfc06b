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

/// Leads into a chapter's battles: asks the player, shows the comic if the chapter is new, and loads the
/// first level that isn't won yet. Triggered by walking into its area, by a hotspot, or by spawning here.
/// Disappears once the chapter is won.
class BattleTrigger : public Component, public ISpawnPoint, public OverlapHandler {
public:
    /// Options for code that sends the player here.
    struct SpawnArgs : SpawnArgument {
        bool skipChoice = true;
        bool forceBeginChapter = false;  // plays the comic and the first level, even if they have been won
    };

    /// Null if it is already running.
    RoutineHandle TriggerBattle(bool skipChoice = false, bool forceBeginChapter = false);

    const std::string& Identifier() const override;
    glm::vec2 Position() const override;
    RoutineHandle OnSpawned(SpawnArgumentPtr argument) override;
    void OnOverlapBegun(Collider& other) override;

    Ref<BattleChapter> chapter;
    DialogueReference dialogue;  // asks the player; only a yes leads to the battle
    bool dialogueTop = false;    // shows the dialogue window at the top
    Ref<Object> returnTo;        // where the character walks after a no
    Ref<Object> comic;           // played when the chapter begins

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine TriggerCoroutine(bool skipChoice, bool forceBeginChapter);
    Routine Ask();
    Routine GoBack();
    void Load(bool begins, int lastCompleted);
    void SaveReady(GameSave& save);

    Ref<Object> walkTo;  // where the character walks after a yes
    FaceDirection walkToFaceDirection = FaceDirection::None;
    FaceDirection returnToFaceDirection = FaceDirection::None;
    Ref<AdventureHotspot> returnToHotspot;  // used after a no
    bool loadAnotherScene = false;
    GameLoadReference otherScene;  // loaded instead of the chapter's first level

    RoutineHandle executing;

    BOOST_DESCRIBE_CLASS(BattleTrigger, (Component), (chapter, dialogue, dialogueTop, returnTo, comic), (),
                         (walkTo, walkToFaceDirection, returnToFaceDirection, returnToHotspot,
                          loadAnotherScene, otherScene))
};

}  // namespace quib
