/*
 * Swings the object to `way` and back with two tweens on its local position, both handed over at
 * the start. The routine then waits just for the first one, so it ends at the hit while the way
 * back still runs by itself.
 */
#include "adventure/interactions/AdventureKickInteraction.h"

#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "presentation/animation/SpriteAnimationPlayer.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(AdventureKickInteraction)

Routine AdventureKickInteraction::Interact() {
    static constexpr float there = 0.3f, back = 1.1f;  // seconds
    // A kick during the way back would take a point in between as `home`, and the thing would
    // wander off with repeated use.
    if (Animate::Has(Owner(), "localPosition")) co_return;
    const glm::vec3 home = Owner().transform.LocalPosition(), end = home + glm::vec3(way, 0);
    if (auto* player = Get<SpriteAnimationPlayer>()) player->Play(rolling);
    Sound::Play(*this, kick.Get());
    Animate::To(Owner(), there, "localPosition", end).Ease(EasingType::Linear, EasingDirection::In);
    // Starts both animations now, so that the thing rolls back even if this routine is stopped.
    Animate::FromTo(Owner(), back, "localPosition", end, home).Delay(there);
    co_await Wait::ForSeconds(there);
    Sound::Play(*this, hit.Get());
}

}  // namespace quib
