#pragma once

#include "adventure/house/AdventureInteraction.h"
#include "adventure/house/FaceDirection.h"
#include "adventure/walking/EightWayAnimation.h"

namespace quib {

/// Pets the dog, who wakes up for it.
class AdventurePetDogInteraction : public AdventureInteraction {
public:
    Routine Interact() override;

    Ref<Object> petPosition;  // null: where the character stands
    FaceDirection petDirection = FaceDirection::None;
    EightWayAnimation petAnimation;
    Ref<SpriteClip> dogAnimation;  // the dog's own meanwhile; null: just answers
    Ref<Object> returnToPosition;  // null: stays there
    FaceDirection returnToDirection = FaceDirection::None;

private:
    BOOST_DESCRIBE_CLASS(AdventurePetDogInteraction, (AdventureInteraction),
                         (petPosition, petDirection, petAnimation, dogAnimation, returnToPosition,
                          returnToDirection),
                         (), ())
};

}  // namespace quib
