/*
 * Walks the character to the dog, plays both animations and walks it back, one step after the
 * other in a single routine. The dog is the RoomPiece on the same object; without one, the
 * character still goes through its part.
 */
#include "adventure/interactions/AdventurePetDogInteraction.h"

#include "adventure/house/House.h"
#include "adventure/house/InputLock.h"
#include "adventure/rooms/RoomPiece.h"
#include "adventure/walking/AdventureCharacter.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/achievements/AchievementManager.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {

REGISTER_COMPONENT(AdventurePetDogInteraction)

static Routine GoTo(Ref<AdventureCharacter> character, Ref<Object> place, FaceDirection direction) {
    // Without a place there is no walk, and so no turn to `direction` either.
    if (place && character)
        co_await AwaitIfAny(character->WalkTo(place->transform.WorldPosition(), direction, true, false));
}

Routine AdventurePetDogInteraction::Interact() {
    const Ref<AdventureCharacter> character = AdventureCharacter::Main();
    if (!character) co_return;
    character->WalkStop();
    // The lock belongs to the routine, so it lasts through both walks and is released wherever the
    // routine ends.
    const InputLock lock;
    co_await GoTo(character, petPosition, petDirection);
    if (!character) co_return;  // the game was left meanwhile
    if (auto* dog = Get<RoomPiece>()) {
        dog->SetState("awake");
        auto* player = Get<SpriteAnimationPlayer>();
        if (player && dogAnimation)
            player->Play(dogAnimation);
        else
            dog->PlayUsedAnimation();
    }
    // The dog's animation was started without waiting, so both play together, and the character's
    // decides when to go on.
    co_await AwaitIfAny(character->PlayAnimation(petAnimation));
    if (auto* achievements = AchievementManager::Instance())
        achievements->Achieved(AchievementManager::AID_PET_DOG, AchievementManager::unique);
    co_await GoTo(character, returnToPosition, returnToDirection);
}

}  // namespace quib
