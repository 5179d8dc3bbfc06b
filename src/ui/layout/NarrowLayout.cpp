/*
 * Applies below a ratio of 5:3, except on phones: 1024 by 768 is 1.33 and counts, 1920 by 1080 is
 * 1.78 and doesn't.
 */
#include "ui/layout/NarrowLayout.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Screen.h"
#include "ui/layout/PhoneLayout.h"

namespace quib {

REGISTER_COMPONENT(NarrowLayout)

bool NarrowLayout::IsNarrow() {
    constexpr float narrowest = 5.0f / 3;
    const glm::vec2 pixels = World::Current().Part<Screen>().Pixels();
    return pixels.x / pixels.y < narrowest && !PhoneLayout::IsOnPhone();
}

}  // namespace quib
