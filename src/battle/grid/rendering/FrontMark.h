#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class MovingElement;

/// Lies below a figure whose front differs from its back, and points in the direction it faces, since its
/// picture is the same for two directions. Drawn for a figure that faces the lower right.
class FrontMark : public Component {
protected:
    void OnEnabled() override;

private:
    void Turn(MovingElement&, glm::ivec2 direction);

    BOOST_DESCRIBE_CLASS(FrontMark, (Component), (), (), ())
};

}  // namespace quib
