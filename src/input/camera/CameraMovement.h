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

/// One movement of the battle camera. Positions are on the ground: x and z.
///
///     auto movement = std::make_shared<CameraMovement>(chest, 8, 0.5f);
///     camera.AddCameraMovement(movement, true);
///     co_await *movement;
class CameraMovement : public Awaitable {
public:
    /// Called each frame until it returns false.
    using CustomStep = std::function<bool(CameraRig&)>;

    CameraMovement(std::optional<glm::vec2> destination, std::optional<float> endZoom, float transitionTime,
                   bool interrupt = true)
        : destination(destination), endZoom(endZoom), transitionTime(transitionTime), interrupt(interrupt) {}
    explicit CameraMovement(CustomStep customMovement, bool interrupt = true)
        : interrupt(interrupt), customMovement(std::move(customMovement)) {}

    // Null leaves the position or zoom unchanged.
    std::optional<glm::vec2> destination;
    std::optional<float> endZoom;  // the camera's size
    float transitionTime = 0;      // seconds

    bool interrupt;                      // replaces the current movement instead of waiting for it
    bool playerCannotInterrupt = false;  // and can't move the camera either
    CustomStep customMovement;           // replaces everything above

    // Set when the movement starts.
    glm::vec2 origin{0};
    float startZoom = 0;

    bool MovementEnded() const { return hasEnded; }
    /// Must be called by whoever runs or drops the movement, because other code may be waiting for it.
    void EndMovement(bool completed);
    Multicast<bool> OnMovementEnd;  // whether it was completed

    bool IsOver() override { return hasEnded; }

private:
    bool hasEnded = false;
};

}  // namespace quib
