/*
 * Simulates and draws particles. Once enabled, the system advances before each drawn frame: it
 * moves the particles it has, emits new ones for the time that passed, lets listeners adjust them
 * and may destroy its object. Emission works on exact moments within a frame, so results depend
 * little on the frame rate. Draw() changes no particle and builds one quad facing the view for
 * each visible one.
 */
#include "engine/drawing/ParticleSystem.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/Stage.h"
#include "engine/objects/Object.h"

namespace engine {

REGISTER_COMPONENT(ParticleSystem)

/// Not the game's own random numbers, because effects must not change how a battle goes.
static Random& Chance() {
    return World::Current().Part<Stage>().chance;
}

static float Pick(glm::vec2 ends) {
    return Chance().Range(ends.x, ends.y);
}

static glm::vec3 Direction(float degrees) {
    float angle = glm::radians(degrees);
    return {std::cos(angle), std::sin(angle), 0};
}

void ParticleSystem::OnEnabled() {
    Renderer::OnEnabled();
    Play();
    WhileEnabled(World::Current().OnBeforeDraw, &ParticleSystem::Advance);
}

void ParticleSystem::Play() {
    particles.clear();
    time = untilNext = 0;
    // Otherwise the first particles would be spread along the way from an old place.
    lastPlace = Owner().transform.WorldPosition();
}

bool ParticleSystem::IsOver() const {
    // A looping system is never over, even while it isn't emitting.
    return particles.empty() && !isLooping && (!isEmitting || time >= duration);
}

void ParticleSystem::Advance() {
    float seconds = World::Current().time.Delta();
    Move(seconds);
    // After Move(), because Add() already moves new particles by their age. The last place is
    // updated after that, since Add() still needs the old one.
    Emit(seconds);
    lastPlace = Owner().transform.WorldPosition();
    OnMoved();
    if (stopAction == StopAction::Destroy && IsOver()) Owner().Destroy();
}

void ParticleSystem::Move(float seconds) {
    for (Particle& particle : particles) {
        particle.age += seconds;
        particle.velocity += glm::vec3(gravity, 0) * seconds;
        particle.place += particle.velocity * seconds;
        particle.angle += particle.spin * seconds;
    }
    // Erasing keeps the order, so the oldest stay first.
    std::erase_if(particles, [](const Particle& particle) { return !(particle.age < particle.lifetime); });
}

void ParticleSystem::Emit(float seconds) {
    // The minimum lets every pass use up some time; a round of zero seconds would never end the
    // loop.
    double round = std::max(duration, 0.001f), left = seconds;
    while (left > 0 && (isLooping || time < round)) {
        // Reset at the start of a pass, not at the end of a round, so that a system that doesn't
        // loop keeps its final time for IsOver(). A frame can span rounds: from 0.9 of 1 second,
        // 0.3 seconds split into 0.1 and 0.2.
        if (time >= round) time = 0;
        double part = std::min(left, round - time);
        if (isEmitting) EmitIn(time, part, float(left));
        time += part;
        left -= part;
    }
}

/// `ago` is how long before now this part of the round began.
void ParticleSystem::EmitIn(double from, double seconds, float ago) {
    for (const Burst& burst : bursts)
        if (burst.time >= from && burst.time < from + seconds)
            Add(burst.count, ago - float(burst.time - from), 0);
    // Counted in particles: how many are due in this time, and how far away the next one is.
    double amount = std::clamp(double(rate) * seconds, 0.0, std::max(0.0, double(maxParticles)));
    // At 10 per second, 0.25 seconds make 2.5 due: 3 start, 0.1 seconds apart, and the next is 0.5
    // intervals away. The following 0.25 seconds then start 2, the first after 0.05. The small
    // number keeps rounding errors from adding one too many.
    int count = std::max(0, int(std::ceil(amount - untilNext - 1e-6)));
    float between = count > 0 ? float(seconds / amount) : 0;
    Add(count, ago - float(untilNext) * between, between);
    untilNext += count - amount;
}

glm::vec3 ParticleSystem::StartPlace() const {
    glm::vec2 half = shapeSize / 2.0f;
    switch (shape) {
        case EmissionShape::Point: break;
        case EmissionShape::Box: return {Pick({-half.x, half.x}), Pick({-half.y, half.y}), 0};
        case EmissionShape::Circle: return Direction(Pick({0, 360})) * glm::vec3(half, 0);
        case EmissionShape::Disc:  // the root keeps the middle from being crowded
            return Direction(Pick({0, 360})) * glm::vec3(half, 0) * std::sqrt(Chance().Value());
    }
    return glm::vec3(0);
}

/// The first particle started `ago` seconds before now, the others at equal intervals after it. So a quick
/// system leaves an even trace, however long the frames are.
void ParticleSystem::Add(int count, float ago, float distance) {
    const Transform& owner = Owner().transform;
    float frame = std::max(World::Current().time.Delta(), 1e-6f);
    // Can be zero or less when the system is full, and then nothing is added.
    count = std::min(count, maxParticles - int(particles.size()));
    for (int i = 0; i < count; ++i, ago -= distance) {
        Particle particle{StartPlace(),
                          Direction(direction + Pick({-spread / 2, spread / 2})) * Pick(speed),
                          0,
                          std::max(Pick(lifetime), 1e-6f),
                          Pick(size),
                          Pick(angle),
                          Pick(spin)};
        if (staysInWorld) {
            glm::vec3 way = lastPlace - owner.WorldPosition();
            // Subtracting the position leaves the turn and scale of the object but not its place,
            // as a velocity needs.
            particle.velocity = owner.ToWorld(particle.velocity) - owner.WorldPosition();
            // A particle as old as the whole frame starts where the system was then, and one born
            // now starts where it is.
            particle.place = owner.ToWorld(particle.place) + way * glm::clamp(ago / frame, 0.0f, 1.0f);
        }
        particle.age = std::max(ago, 0.0f);
        particle.place += particle.velocity * particle.age;
        particles.push_back(particle);
    }
}

void ParticleSystem::Draw(DrawList& list) {
    const Transform& owner = Owner().transform;
    const DrawView& view = list.View();
    float scale = glm::distance(owner.ToWorld({1, 0, 0}), owner.WorldPosition());
    glm::vec2 whole = sprite ? sprite->Size() : glm::vec2(1);
    for (const Particle& particle : particles) {
        float large = particle.size * ValueAt(sizes, particle.Share()) * scale;
        glm::vec3 place = staysInWorld ? particle.place : owner.ToWorld(particle.place);
        glm::vec2 half = whole * large / 2.0f;
        // Half the diagonal is the radius, so a quad counts as seen however it is turned.
        if (!(large > 0) || !list.Sees(place, glm::length(half))) continue;
        const SpriteImage* image = sprite ? sprite->Image(list.PixelsPerUnit() * large) : nullptr;
        if (sprite && !image) continue;
        // Without a sprite, all corners use the middle of the white pixel that stands in for a
        // null texture.
        Rect uv = image ? image->uv : Rect{{0.5f, 0.5f}, {0, 0}};
        glm::vec3 turned = Direction(particle.angle);
        // Turns the view's axes by the particle's angle: at 90 degrees, its right side points
        // along the view's up.
        glm::vec3 right = (view.right * turned.x + view.up * turned.y) * half.x;
        glm::vec3 up = (view.up * turned.x - view.right * turned.y) * half.y;
        uint32_t tint = (startColor * ValueAt(colors, particle.Share())).Premultiplied();
        list.AddQuad({image ? image->texture : nullptr, CurrentMaterial()},
                     {{place - right - up, uv.min, tint},
                      {place + right - up, {uv.Max().x, uv.min.y}, tint},
                      {place + right + up, uv.Max(), tint},
                      {place - right + up, {uv.min.x, uv.Max().y}, tint}});
    }
}

}  // namespace engine
