#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <memory>
#include <optional>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/routines/Awaitable.h"

namespace quib {

class CameraRig;

/// One move of the battle's camera, from the request to the end. Places are those of the ground: x and z.
///
///     auto movement = std::make_shared<CameraMovement>(chest, 8, 0.5f);
///     camera.AddCameraMovement(movement, true);
///     co_await *movement;
class CameraMovement : public Awaitable {
public:
    /// Returns whether it wants to go on in the next frame.
    using CustomStep = std::function<bool(CameraRig&)>;

    CameraMovement(std::optional<glm::vec2> destination, std::optional<float> endZoom, float transitionTime,
                   bool interrupt = true)
        : destination(destination), endZoom(endZoom), transitionTime(transitionTime), interrupt(interrupt) {}
    explicit CameraMovement(CustomStep customMovement, bool interrupt = true)
        : interrupt(interrupt), customMovement(std::move(customMovement)) {}

    // None: it stays as it is.
    std::optional<glm::vec2> destination;
    std::optional<float> endZoom;  // the size of the camera
    float transitionTime = 0;      // seconds

    bool interrupt;                      // does not wait for the one under way
    bool playerCannotInterrupt = false;  // nor move the camera meanwhile
    CustomStep customMovement;           // in place of all above

    // The values it began with.
    glm::vec2 origin{0};
    float startZoom = 0;

    bool MovementEnded() const { return hasEnded; }
    /// The code that runs it, or drops it, calls this in any case: something may be waiting.
    void EndMovement(bool completed);
    Multicast<bool> OnMovementEnd;  // whether it arrived

    bool IsOver() override { return hasEnded; }

private:
    bool hasEnded = false;
};

}  // namespace quib
