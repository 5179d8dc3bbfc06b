#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class SpriteRenderer;
}

namespace quib {

/// Lies beside the picture of a thing that hides somebody, and lets him be seen. The thing's lower end stays,
/// to say where it is.
class SeeThrough : public Component {
public:
    /// For a moment. Ask again as long as somebody stands there.
    static void Begin(const SpriteRenderer& thing);

protected:
    void OnLateFrame() override;

private:
    uint32_t until = 0;  // this frame

    BOOST_DESCRIBE_CLASS(SeeThrough, (Component), (), (), ())
};

}  // namespace quib
