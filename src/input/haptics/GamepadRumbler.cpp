/*
 * Mixes all running patterns into two motor levels each frame and sends them to the target
 * gamepad, or else the current one. Play and Stop edit the list of patterns, and Mix removes those
 * that have ended. Drive remembers which gamepad was last set, so that it can be silenced later.
 */
#include "input/haptics/GamepadRumbler.h"

#include <algorithm>

#include "core/events/Invoke.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/input/Devices.h"

namespace quib {

REGISTER_COMPONENT(GamepadRumbler)

/// Reduces high levels, so that several patterns at once stay distinguishable.
static float Compress(float level) {
    constexpr float compressorThreshold = 0.6f;
    constexpr float compressorRatio = 0.2f;
    if (level <= compressorThreshold) return level;
    // Level 1 becomes 0.4 * 0.2 + 0.6 = 0.68. Levels above 1, from several patterns, still rise
    // slowly.
    return (level - compressorThreshold) * compressorRatio + compressorThreshold;
}

static double Now() {
    return World::Current().time.Exact(Clock::Unscaled);
}

void GamepadRumbler::OnEnabled() {
    WhileEnabled(World::Current().Part<Devices>().OnConnectionChanged, &GamepadRumbler::ConnectionChanged);
    // A gamepad may have been connected before this was enabled, with no event to report it.
    UpdateIsReady();
}

Device* GamepadRumbler::FindGamepad() const {
    return targetGamepad ? targetGamepad.Get() : World::Current().Part<Devices>().CurrentGamepad();
}

void GamepadRumbler::UpdateIsReady() {
    const bool value = FindGamepad();
    if (isReady == value) return;
    isReady = value;
    InvokeWithCatch(OnIsReadyChanged, this, value);
}

void GamepadRumbler::Play(const RumblePattern& pattern, float strengthFactor, float, int loop) {
    const RunningPattern started{&pattern, Now(), strengthFactor, loop};
    // Playing a running pattern again restarts it with the new settings, so a pattern is in the
    // list at most once.
    const auto running = std::ranges::find(patterns, started.pattern, &RunningPattern::pattern);
    if (running == patterns.end())
        patterns.push_back(started);
    else
        *running = started;
}

void GamepadRumbler::Stop(const RumblePattern& pattern) {
    std::erase_if(patterns, [&](const RunningPattern& running) { return running.pattern == &pattern; });
    // If other patterns remain, the next frame sets the motors without this one.
    if (patterns.empty()) Drive(nullptr);
}

void GamepadRumbler::StopAll() {
    patterns.clear();
    Drive(nullptr);
}

bool GamepadRumbler::IsPlaying(const RumblePattern& pattern) const {
    return std::ranges::any_of(patterns, [&](const auto& running) { return running.pattern == &pattern; });
}

/// Without a gamepad, the patterns wait for one.
void GamepadRumbler::OnFrame() {
    // The motors are already off by then: when Mix removes the last pattern, it returns zero
    // levels, which are sent in that same frame.
    if (patterns.empty()) return;
    if (Device* gamepad = FindGamepad()) Drive(gamepad, Mix());
}

glm::vec2 GamepadRumbler::Mix() {
    glm::vec2 sum(0);
    std::erase_if(patterns, [&](RunningPattern& running) {
        if (!running.pattern) return true;
        const RumblePattern& pattern = *running.pattern;
        if (pattern.duration <= 0) return true;
        // Subtracted in double before narrowing, since a float would lose fine steps in a large
        // time.
        float time = float((Now() - running.startTime) / pattern.duration);
        if (time >= 1) {
            if (running.loop == 0) return true;
            // Counts the repeats left: 2 plays the pattern three times in all, and a negative
            // number repeats it until it is stopped.
            if (running.loop > 0) --running.loop;
            running.startTime = Now();
            time = 0;
        }
        const float strength = running.strengthFactor * pattern.Evaluate(pattern.strengthFactor, time);
        sum += strength * glm::vec2(pattern.Evaluate(pattern.lowFrequencyStrength, time),
                                    pattern.Evaluate(pattern.highFrequencyStrength, time));
        return false;
    });
    // The strength setting applies before compression, so a lower setting can keep the sum under
    // the threshold.
    sum *= Rumbler::Current().strength;
    return {Compress(sum.x), Compress(sum.y)};
}

/// Also stops the previous gamepad, which would rumble on.
void GamepadRumbler::Drive(Device* gamepad, glm::vec2 motors) {
    // Null as the gamepad comes through here too and turns off the one driven last.
    if (drivenGamepad && drivenGamepad != gamepad) drivenGamepad->SetMotors(0, 0);
    drivenGamepad = gamepad;
    if (gamepad) gamepad->SetMotors(motors.x, motors.y);
}

}  // namespace quib
