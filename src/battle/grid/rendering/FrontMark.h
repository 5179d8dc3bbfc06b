#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

class MovingElement;

/// Lies below a figure whose front differs from its back, and points to where it looks: its picture is the
/// same for two directions. It is drawn for the one to the lower right.
class FrontMark : public Component {
protected:
    void OnEnabled() override;

private:
    void Turn(MovingElement&, glm::ivec2 direction);

    BOOST_DESCRIBE_CLASS(FrontMark, (Component), (), (), ())
};

}  // namespace quib
