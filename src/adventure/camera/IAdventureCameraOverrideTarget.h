#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "core/math/Spring.h"

namespace quib {

/// Something that takes the camera for a while: where it looks, how close, or both.
class IAdventureCameraOverrideTarget {
public:
    virtual bool OverridePosition() const { return false; }
    virtual glm::vec2 Position() const { return {0, 0}; }
    virtual bool OverrideZoom() const { return false; }
    virtual float Zoom() const { return 0; }  // the size of the camera

    // How the camera comes there; none: as always. Only omega and zeta count.
    virtual const SpringImplicitVector2* MovementSpring() const { return nullptr; }
    virtual const SpringImplicitFloat* ZoomSpring() const { return nullptr; }

    /// It may look out of the room, and closer or from farther away than the player could.
    virtual bool IgnoreLimits() const { return false; }

protected:
    ~IAdventureCameraOverrideTarget() = default;
};

}  // namespace quib
