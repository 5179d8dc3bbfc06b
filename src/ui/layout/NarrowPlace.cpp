/*
 * Chooses screens under 5:3 that aren't phones: 1280 by 800 is 1.6 and qualifies, 1280 by 720 is
 * 1.78 and doesn't.
 */
#include "ui/layout/NarrowPlace.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "ui/layout/PhonePlace.h"

namespace quib {

REGISTER_COMPONENT(NarrowPlace)

bool NarrowPlace::IsNarrow() {
    constexpr float narrowest = 5.0f / 3;
    const glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    return pixels.x / pixels.y < narrowest && !PhonePlace::IsOnPhone();
}

}  // namespace quib
