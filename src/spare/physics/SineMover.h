#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Makes its object oscillate around its position, with several waves at once. Other code can still move the
/// object.
class SineMover : public Component {
public:
    struct SineWave {
        glm::vec3 axis{0};
        float amplitude = 0;
        float speed = 0;   // average speed; a full cycle takes amplitude * 4 / speed
        float offset = 0;  // as a fraction of a full cycle
        // Largest random change in either direction.
        float randomAmplitude = 0;
        float randomSpeed = 0;
        float randomOffset = 0;

        float time = 0;  // in radians

        BOOST_DESCRIBE_CLASS(SineWave, (),
                             (axis, amplitude, speed, offset, randomAmplitude, randomSpeed, randomOffset), (),
                             ())
    };

    /// Requests movement until OnResignedTarget has been called as often. It then stops, unless it was
    /// enabled from the start.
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
