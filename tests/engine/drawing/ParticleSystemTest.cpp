/*
 * Lets particle systems run in simulated time and then counts and measures the particles in their
 * own list. Each test changes the settings of a fresh system, passes time with RunFrames or
 * RunSeconds and compares the result with rate, speed and lifetime. One frame here lasts 0.02
 * seconds.
 */
#include "engine/drawing/ParticleSystem.h"

#include <cmath>

#include "engine/EngineTest.h"
#include "engine/TestListener.h"
#include "engine/basics/Random.h"
#include "engine/basics/Time.h"

namespace engine {
namespace {

/// Particles work without a window.
class ParticleSystemTest : public EngineTest {
protected:
    ParticleSystem& system = Make<ParticleSystem>("sparks");
    // This refers into the component, so once a test has let the system be destroyed, it may ask
    // just its Ref.
    std::vector<Particle>& particles = system.Particles();
};

TEST_F(ParticleSystemTest, SendsThemOutEvenlyAndLetsThemGo) {
    system.rate = 20;
    system.lifetime = {0.5f, 0.5f};
    system.speed = {2, 2};
    system.direction = 0;
    RunSeconds(0.4);
    EXPECT_EQ(particles.size(), 8u);
    RunSeconds(2);
    // 20 per second that live half a second make 10 at a time, give or take one that is just
    // coming or going.
    EXPECT_NEAR(double(particles.size()), 10, 1);
    for (size_t i = 1; i < particles.size(); ++i)
        EXPECT_NEAR(particles[i - 1].place.x - particles[i].place.x, 2.0 / 20, 1e-4);
    // Share is the part of its life that has passed: a whole life of 0.5 seconds at speed 2 covers
    // 1 unit.
    for (const Particle& particle : particles)
        EXPECT_NEAR(particle.place.x, particle.Share() * 1, 1e-4);

    world.time.SetScale(0);
    RunSeconds(2);
    EXPECT_NEAR(double(particles.size()), 10, 1);
    world.time.SetScale(1);
    system.isEmitting = false;
    RunSeconds(0.5);
    EXPECT_EQ(particles.size(), 0u);
}

TEST_F(ParticleSystemTest, BurstsOnceAndThenTakesItsObjectAlong) {
    system.isLooping = false;
    system.duration = 0.5f;
    system.lifetime = {0.2f, 0.3f};
    system.bursts.resize(2);
    system.bursts[0].count = 7;
    system.bursts[1].time = 0.4f;
    system.bursts[1].count = 3;
    system.stopAction = StopAction::Destroy;
    Ref<ParticleSystem> alive = &system;
    RunFrames(1);
    EXPECT_EQ(particles.size(), 7u);
    // At 0.36 seconds the first burst is gone, as it lives 0.3 at most, but the burst at 0.4 is
    // still to come, so the object has to stay. That one is over by 0.7, which is past the
    // duration too.
    RunSeconds(0.34);
    EXPECT_EQ(particles.size(), 0u);
    EXPECT_TRUE(alive);
    RunSeconds(0.1);
    EXPECT_EQ(particles.size(), 3u);
    RunSeconds(0.3);
    EXPECT_FALSE(alive);
}

TEST_F(ParticleSystemTest, EndsSoonOnceItIsSwitchedOff) {
    system.rate = 50;
    system.duration = 60;
    system.lifetime = {0.2f, 0.2f};
    system.stopAction = StopAction::Destroy;
    Ref<ParticleSystem> alive = &system;
    RunSeconds(3);
    // The last particles live for 0.2 more seconds and the object waits for them, but not for the
    // rest of the 60 seconds.
    system.isEmitting = system.isLooping = false;
    RunSeconds(0.1);
    EXPECT_TRUE(alive);
    RunSeconds(0.15);
    EXPECT_FALSE(alive);
}

TEST_F(ParticleSystemTest, LeavesThemBehindIfTheyBelongToTheWorld) {
    system.rate = 100;
    system.speed = {0, 0};
    for (bool staysInWorld : {false, true}) {
        system.staysInWorld = staysInWorld;
        system.Owner().transform.SetLocalPosition({0, 0, 0});
        // Starts over, so that the 20 particles of the first round aren't counted in the second.
        system.Play();
        for (int i = 1; i <= 10; ++i) {
            system.Owner().transform.SetLocalPosition({float(i), 0, 0});
            RunFrames(1);
        }
        ASSERT_EQ(particles.size(), 20u);
        // Two per frame, also at places the object only passed through.
        for (int i = 0; i < 20; ++i)
            EXPECT_NEAR(particles[i].place.x, staysInWorld ? i * 0.5 : 0, 1e-3);
    }
}

TEST_F(ParticleSystemTest, OthersMayMoveThem) {
    // The listener runs after the system has moved its particles, so its places are the ones that
    // stay.
    const TestListener arc(system.OnMoved, [&] {
        for (Particle& particle : system.Particles())
            particle.place = {particle.Share(), 0, 0};
    });
    system.rate = 10;
    RunSeconds(0.5);
    ASSERT_FALSE(particles.empty());
    EXPECT_FLOAT_EQ(particles[0].place.x, particles[0].Share());
}

TEST_F(ParticleSystemTest, NonsenseStaysSmallAndPlayIsNotTouched) {
    world.random.Seed(5);
    system.rate = 1e30f;
    system.duration = -1;
    system.lifetime = {NAN, -1};
    system.bursts.resize(1);
    system.bursts[0].count = 2'000'000'000;
    RunSeconds(1);
    // Now none of them dies, and the count stops at the default limit however high the rate and
    // the burst are.
    system.lifetime = {1e30f, 1e30f};
    RunSeconds(1);
    EXPECT_EQ(particles.size(), 1000u);
    system.maxParticles = -5;
    system.Play();
    RunSeconds(1);
    EXPECT_EQ(particles.size(), 0u);
    // The first number after seeding is still to come from the world's generator, so the particles
    // must have drawn theirs from another one.
    Random untouched;
    untouched.Seed(5);
    EXPECT_EQ(world.random.Value(), untouched.Value());
}

}  // namespace
}  // namespace engine
