/*
 * Moves an object by a sum of sine waves. Move adds just the change since its last call, so
 * movements by other code are kept. It runs in OnStep if there is a Body and in OnFrame otherwise,
 * never in both for the same setup.
 */
#include "spare/physics/SineMover.h"

#include <cmath>

#include "engine/basics/Random.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/physics/Body.h"
#include "spare/math/Angles.h"

namespace quib {

REGISTER_COMPONENT(SineMover)

void SineMover::OnFirstFrame() {
    engine::Random& random = World::Current().random;
    for (SineWave& wave : waves) {
        wave.amplitude += wave.randomAmplitude * random.Range(-1.0f, 1.0f);
        wave.speed += wave.randomSpeed * random.Range(-1.0f, 1.0f);
        wave.offset += wave.randomOffset * random.Range(-1.0f, 1.0f);
        wave.time = wave.offset * fullTurn;
    }
}

/// With a Body, it moves in physics steps.
void SineMover::OnStep() {
    if (Get<Body>()) Move(float(Time::stepSeconds));
}

void SineMover::OnFrame() {
    if (!Get<Body>()) Move(World::Current().time.Delta());
}

void SineMover::Move(float seconds) {
    glm::vec3 sum{0};
    for (SineWave& wave : waves) {
        if (wave.amplitude == 0) continue;
        // With amplitude 2 and speed 4, a cycle takes 2 * 4 / 4 = 2 seconds. Waves without
        // amplitude are skipped above, as they would divide by zero.
        wave.time += seconds * fullTurn * wave.speed / (wave.amplitude * 4);
        sum += wave.axis * std::sin(wave.time) * wave.amplitude;
    }
    Transform& transform = Owner().transform;
    transform.SetWorldPosition(transform.WorldPosition() + sum - lastOffset);
    lastOffset = sum;
}

void SineMover::OnBecameTarget() {
    ++observerCount;
    SetEnabled(true);
}

void SineMover::OnResignedTarget() {
    // Calls must be paired with OnBecameTarget, or the count misses 0.
    if (--observerCount == 0 && !wasEnabled) SetEnabled(false);
}

}  // namespace quib
