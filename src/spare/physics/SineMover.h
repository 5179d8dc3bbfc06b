#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Lets its object swing about its place, in several waves at once. Other code may still move it.
class SineMover : public Component {
public:
    struct SineWave {
        glm::vec3 axis{0};
        float amplitude = 0;
        float speed =
            0;  // on the way from one side to the other: amplitude * 4 / speed is once there and back
        float offset = 0;  // of one time there and back
        // Up to this much more or less, at random.
        float randomAmplitude = 0;
        float randomSpeed = 0;
        float randomOffset = 0;

        float time = 0;  // in radians

        BOOST_DESCRIBE_CLASS(SineWave, (),
                             (axis, amplitude, speed, offset, randomAmplitude, randomSpeed, randomOffset), (),
                             ())
    };

    /// Asks it to move. It does until the last such request is taken back, and after that if it did before.
    void OnBecameTarget();
    void OnResignedTarget();

protected:
    void OnCreated() override { wasEnabled = IsEnabled(); }
    void OnFirstFrame() override;
    void OnStep() override;
    void OnFrame() override;

private:
    void Move(float seconds);

    std::vector<SineWave> waves;
    glm::vec3 lastOffset{0};
    bool wasEnabled = false;
    int observerCount = 0;

    BOOST_DESCRIBE_CLASS(SineMover, (Component), (), (), (waves))
};

}  // namespace quib
