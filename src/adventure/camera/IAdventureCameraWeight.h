#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"

namespace quib {

/// Draws the camera away from the character it follows, whose own weight is 1.
class IAdventureCameraWeight {
public:
    virtual bool InfluencesPosition() const = 0;
    virtual glm::vec2 Position() const = 0;
    virtual bool InfluencesZoom() const = 0;
    virtual float Zoom() const = 0;

    /// The weight while the character is at this point.
    virtual float InfluenceFor(glm::vec2 point) const = 0;

protected:
    ~IAdventureCameraWeight() = default;
};

}  // namespace quib
