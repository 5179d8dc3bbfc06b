/*
 * Fades a character's picture while the player's character stands behind it. Each frame OnFrame
 * asks HidesPlayer and moves the alpha one step towards the answer, so the picture's own colour
 * holds the progress of the fade.
 */
#include "adventure/depth/AdventureSeeThrough.h"

#include <algorithm>

#include "adventure/house/House.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureSeeThrough)

bool AdventureSeeThrough::HidesPlayer() const {
    const House* house = House::Main();
    const HouseWalker* character = house ? house->Walker() : nullptr;
    const auto* picture = Get<SpriteRenderer>();
    if (!character || !picture) return false;
    const glm::vec2 feet = Owner().transform.WorldPosition();
    // Higher up counts as behind. A player's character 1 unit above these feet and 0.3 beside them
    // is hidden, one 0.8 beside them isn't.
    const glm::vec2 behind = glm::vec2(character->Owner().transform.WorldPosition()) - feet;
    static constexpr float halfWidth = 0.7f, height = 1.7f;  // of a character, in units
    return behind.y > 0 && behind.y < height && std::abs(behind.x) < halfWidth;
}

void AdventureSeeThrough::OnFrame() {
    auto* picture = Get<SpriteRenderer>();
    if (!picture) return;
    const float wanted = HidesPlayer() ? coveringAlpha : 1;
    // By default 0.55 of alpha in 0.2 seconds, so 0.055 in a frame of 0.02. The lower limit
    // prevents a division by zero.
    const float step = (1 - coveringAlpha) * World::Current().time.Delta() / std::max(fadeSeconds, 0.01f);
    picture->color.a = std::clamp(wanted, picture->color.a - step, picture->color.a + step);
}

}  // namespace quib
