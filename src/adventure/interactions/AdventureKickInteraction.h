#pragma once

#include <glm/vec2.hpp>

#include "adventure/house/AdventureInteraction.h"

namespace engine {
class SpriteClip;
}

namespace quib {

class SoundDef;

/// Kicks the thing away. It hits an obstacle and rolls back; the dialogue continues at the hit.
class AdventureKickInteraction : public AdventureInteraction {
public:
    Routine Interact() override;

    glm::vec2 way{1, 0};  // to where it hits, in units
    Ref<SpriteClip> rolling;
    Ref<SoundDef> kick;
    Ref<SoundDef> hit;

private:
    BOOST_DESCRIBE_CLASS(AdventureKickInteraction, (AdventureInteraction), (way, rolling, kick, hit), (), ())
};

}  // namespace quib
