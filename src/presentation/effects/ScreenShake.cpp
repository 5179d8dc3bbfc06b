/*
 * Plays the shakes one after another, moving the view each frame by smooth noise scaled with the
 * shake's envelope.
 */
#include "presentation/effects/ScreenShake.h"

#include <glm/gtc/noise.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Stage.h"

namespace quib {

REGISTER_ASSET(ScreenShake)

Routine ScreenShake::Perform(EffectTarget target) {
    const ShakenView view(target);
    for (const Shake& shake : shakes)
        for (int i = 0; i < shake.repetitions; ++i)
            co_await PerformOnce(shake, view);
}

Routine ScreenShake::PerformOnce(Shake shake, ShakenView view) {
    World& world = World::Current();
    // A random start, so that repetitions don't all move alike.
    float noise = world.Part<Stage>().chance.Value() * 100;
    double passed = 0;
    while (auto level = shake.strength.Evaluate(float(passed))) {
        if (view.IsGone()) co_return;
        // Speed 20 over a frame of 0.05 s advances the noise by 1.
        noise += world.time.Delta() * shake.speed;
        // Each axis reads its own line through the noise, so they don't move in step.
        view.Move(*level * glm::vec2(glm::perlin(glm::vec2(0, noise)), glm::perlin(glm::vec2(noise, 0))));
        co_await NextFrame();
        passed += world.time.ExactDelta(Clock::Scaled);
    }
}

}  // namespace quib
