#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/drawing/SpriteRenderer.h"

namespace quib {

/// Shows the whole arena whatever the shape of the screen, with the sky behind all of it.
class ArenaView : public Component {
protected:
    void OnEnabled() override;

private:
    void Fit();

    glm::vec2 shown{0};  // at least so many units
    Ref<SpriteRenderer> sky;

    BOOST_DESCRIBE_CLASS(ArenaView, (Component), (), (), (shown, sky))
};

}  // namespace quib
