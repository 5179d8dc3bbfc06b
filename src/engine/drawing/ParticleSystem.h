#pragma once

#include <boost/describe/enum.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/drawing/Gradient.h"
#include "engine/drawing/Renderer.h"
#include "engine/events/Multicast.h"

namespace engine {

class Sprite;

/// Where particles start, around the system's place.
enum class EmissionShape { Point, Disc, Circle, Box };
BOOST_DESCRIBE_ENUM(EmissionShape, Point, Disc, Circle, Box)

enum class StopAction { None, Destroy };
BOOST_DESCRIBE_ENUM(StopAction, None, Destroy)

struct Particle {
    glm::vec3 place;  // local to the system, or in the world if `staysInWorld`
    glm::vec3 velocity;
    float age;
    float lifetime;
    float size;
    float angle;  // in degrees, like all angles here
    float spin;   // per second

    /// 0 at birth, 1 at the end.
    float Share() const { return age / lifetime; }
};

/// Many small pictures that come, fly and go:
///
///     {"class": "ParticleSystem", "sprite": "effects/spark.svg", "isLooping": false,
///      "bursts": [{"count": 12}], "spread": 360, "speed": [1, 2], "lifetime": [0.3, 0.5], "sizes": [1, 0],
///      "stopAction": "Destroy"}
///
/// A pair of numbers is a range, from which each particle takes its own value. Runs with the game's time,
/// seen or not.
class ParticleSystem : public Renderer {
public:
    struct Burst {
        float time = 0;  // in each round
        int count = 0;

        BOOST_DESCRIBE_CLASS(Burst, (), (time, count), (), ())
    };

    void Draw(DrawList& list) override;

    /// Starts from the beginning, without the particles that are there.
    void Play();
    /// Whether no particles are left, and none will come.
    bool IsOver() const;

    std::vector<Particle>& Particles() { return particles; }
    /// Fires when the particles have moved, so that listeners can move them differently.
    Multicast<> OnMoved;

    bool isEmitting = true;
    bool isLooping = true;
    float duration = 1;  // of a round, in seconds
    float rate = 0;      // particles per second
    std::vector<Burst> bursts;
    int maxParticles = 1000;

    EmissionShape shape = EmissionShape::Point;
    glm::vec2 shapeSize{1};  // in units, from side to side
    float direction = 90;    // where they fly: 0 is right, 90 up
    float spread = 0;        // around that direction; 360 is everywhere
    glm::vec2 speed{1, 1};   // in units per second
    glm::vec2 lifetime{1, 1};
    glm::vec2 size{1, 1};  // relative to the sprite's size
    glm::vec2 angle{0, 0};
    glm::vec2 spin{0, 0};
    glm::vec2 gravity{0, 0};  // in units per second, each second

    Ref<Sprite> sprite;  // null: plain squares of one unit
    Color startColor;
    Gradient colors;                           // over a particle's life
    Ramp sizes;                                // over a particle's life
    bool staysInWorld = false;                 // particles don't follow the system
    StopAction stopAction = StopAction::None;  // when it is over

protected:
    void OnEnabled() override;

private:
    void Advance();
    void Move(float seconds);
    void Emit(float seconds);
    void EmitIn(double from, double seconds, float ago);
    void Add(int count, float ago, float distance);
    glm::vec3 StartPlace() const;

    std::vector<Particle> particles;  // the oldest first
    double time = 0;                  // in this round
    double untilNext = 0;             // in intervals between two particles
    glm::vec3 lastPlace{0};

    BOOST_DESCRIBE_CLASS(ParticleSystem, (Renderer),
                         (isEmitting, isLooping, duration, rate, bursts, maxParticles, shape, shapeSize,
                          direction, spread, speed, lifetime, size, angle, spin, gravity, sprite, startColor,
                          colors, sizes, staysInWorld, stopAction),
                         (), ())
};

}  // namespace engine
