/*
 * Declares a rumble device that keeps a list of running patterns, each with its own start time,
 * strength and remaining repetitions, and drives a gamepad's two motors with one pair of values.
 * Disabling the component passes a null gamepad to Drive, and a connection change leads to a new
 * check of readiness.
 */
#pragma once

#include <vector>

#include "engine/input/Device.h"
#include "engine/objects/Component.h"
#include "input/haptics/IRumbleDevice.h"
#include "input/haptics/RumblePattern.h"

namespace quib {

/// Mixes all running patterns for the two motors of a gamepad.
class GamepadRumbler : public Component, public IRumbleDevice {
public:
    /// Used until it is disconnected; after that, the gamepad used last.
    void SetRumbleTarget(Device* gamepad) { targetGamepad = gamepad; }

    std::string_view Name() const override { return "GamepadRumbler"; }
    bool IsSupported() const override { return true; }
    bool IsReady() const override { return isReady; }
    void Play(const RumblePattern& pattern, float strengthFactor, float frequencyFactor, int loop) override;
    void Stop(const RumblePattern& pattern) override;
    void StopAll() override;
    bool IsPlaying(const RumblePattern& pattern) const override;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    // Without a second argument, both motor values are zero.
    void OnDisabled() override { Drive(nullptr); }

private:
    struct RunningPattern {
        Ref<const RumblePattern> pattern;
        double startTime;  // in unscaled time
        float strengthFactor;
        // Negative repeats until stopped, as IRumbleDevice::Play defines it.
        int loop;  // remaining repetitions
    };

    Device* FindGamepad() const;
    // Ignores which device changed, because readiness is worked out anew rather than taken from
    // the event.
    void ConnectionChanged(Device*, bool) { UpdateIsReady(); }
    void UpdateIsReady();
    glm::vec2 Mix();
    void Drive(Device* gamepad, glm::vec2 motors = {0, 0});

    std::vector<RunningPattern> patterns;
    Ref<Device> targetGamepad;
    Ref<Device> drivenGamepad;
    bool isReady = false;

    BOOST_DESCRIBE_CLASS(GamepadRumbler, (Component), (), (), ())
};

}  // namespace quib
