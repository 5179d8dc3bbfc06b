/*
 * Fades the upper part of a picture out and in again. Begin adds the component if needed and
 * postpones the end; OnLateFrame moves the opacity and disables the component once it is full
 * again.
 */
#include "battle/grid/rendering/SeeThrough.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(SeeThrough)

void SeeThrough::Begin(const SpriteRenderer& thing) {
    constexpr uint32_t moment = 30;  // frames
    auto* own = thing.Get<SeeThrough>();
    if (!own) own = &thing.Owner().Add<SeeThrough>();
    // Longer than the 12 frames between two looks of a resting Silhouette, so the fade isn't
    // interrupted.
    own->until = World::Current().time.Frame() + moment;
    own->SetEnabled(true);
}

void SeeThrough::OnLateFrame() {
    constexpr float least = 0.2f, perSecond = 4;
    const Time& time = World::Current().time;
    const float step = perSecond * time.Delta(Clock::Unscaled);
    const bool isOver = time.Frame() > until;
    float& opacity = Get<SpriteRenderer>()->upperOpacity;
    opacity = std::clamp(opacity + (isOver ? step : -step), least, 1.0f);
    // The clamp yields exactly 1, so comparing for equality works.
    if (isOver && opacity == 1) SetEnabled(false);
}

}  // namespace quib
