#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "core/math/Spring.h"

namespace quib {

/// Takes over the camera's position, its zoom, or both, for a while.
class IAdventureCameraOverrideTarget {
public:
    virtual bool OverridePosition() const { return false; }
    virtual glm::vec2 Position() const { return {0, 0}; }
    virtual bool OverrideZoom() const { return false; }
    virtual float Zoom() const { return 0; }  // the camera's orthographic size

    // Custom springs for the movement; null: the usual ones. Only omega and zeta are used.
    virtual const SpringImplicitVector2* MovementSpring() const { return nullptr; }
    virtual const SpringImplicitFloat* ZoomSpring() const { return nullptr; }

    /// Whether the camera may leave the room and the player's zoom range.
    virtual bool IgnoreLimits() const { return false; }

protected:
    ~IAdventureCameraOverrideTarget() = default;
};

}  // namespace quib
