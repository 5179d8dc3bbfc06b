#pragma once

#include <glm/vec3.hpp>

#include "core/Engine.h"

namespace quib {

/// A counter on the screen that drops fly to. It registers with the MonsterDropManager while it is shown.
class ITargetProvider {
public:
    /// A point in the world, as the UI camera sees it.
    virtual glm::vec3 GetTarget() const = 0;

protected:
    virtual ~ITargetProvider() = default;
};

}  // namespace quib
