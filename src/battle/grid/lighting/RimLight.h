#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace engine {
class Sprite;
class SpriteRenderer;
}  // namespace engine

namespace quib {

/// An edge of light around a figure, so that it stands out from its neighbours. FigureLights gives it to
/// those in the dark, which lies over the edge, too.
class RimLight : public Renderer {
public:
    /// Gives the picture such an edge, or takes it away if the colour is transparent.
    static void ShowAlways(SpriteRenderer& picture, const Color& color);

    void Draw(DrawList& list) override;

    Color color{1, 1, 1, 0};   // in the dark
    Color always{1, 1, 1, 0};  // in place of the other, and wider

private:
    Ref<const Sprite> lastEdge;

    BOOST_DESCRIBE_CLASS(RimLight, (Renderer), (color, always), (), ())
};

}  // namespace quib
