#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

/// Makes the picture of an object transparent while it hides somebody, except for its lower end.
class SeeThrough : public Component {
public:
    /// Lasts only a moment, so call it again as long as somebody is hidden.
    static void Begin(const SpriteRenderer& thing);

protected:
    void OnLateFrame() override;

private:
    uint32_t until = 0;  // the last frame of transparency

    BOOST_DESCRIBE_CLASS(SeeThrough, (Component), (), (), ())
};

}  // namespace quib
