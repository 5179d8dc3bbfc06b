#pragma once

#include <array>
#include <glm/vec3.hpp>

#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/drawing/Renderer.h"

namespace engine {

class Sprite;

/// Shows a picture at its object's place, its pivot lying there unless there is an offset.
class SpriteRenderer : public Renderer {
public:
    void Draw(DrawList& list) override;
    /// The picture that it has drawn last, with another material and colour.
    void DrawAgain(DrawList& list, const Material& with, const Color& tint) const;

    /// The upright rectangle around it in the world. Of no size without a sprite.
    Rect Bounds() const;

    /// The same as its object sees it, before it is flipped. There must be a sprite.
    Rect Area() const { return AreaOf(*sprite); }

    /// Light that falls on it: what it leaves of the picture's colours at the corners around it, from the
    /// lower left one on counterclockwise.
    void SetLight(const std::array<Color, 4>& corners);

    Ref<Sprite> sprite;
    glm::vec2 offset{0};
    Color color;  // multiplied with the picture's
    bool flipX = false;
    bool flipY = false;
    float upperOpacity = 1;  // of its upper end, from which it fades in downwards

private:
    Rect AreaOf(const Sprite& shown) const;
    /// In the world, from the lower left corner around it.
    void FindCorners(const Sprite& shown, glm::vec3 (&corners)[4]) const;
    /// False if it has to be painted first.
    bool Draw(DrawList& list, const Sprite& shown, const Material* with, const Color& tint,
              const std::array<uint32_t, 4>& corners) const;

    static constexpr std::array<uint32_t, 4> unlit{~0u, ~0u, ~0u, ~0u};
    std::array<uint32_t, 4> light = unlit;
    Ref<const Sprite> lastDrawn;
    uint32_t lastDrawnFrame = 0;

    BOOST_DESCRIBE_CLASS(SpriteRenderer, (Renderer), (sprite, offset, color, flipX, flipY), (), ())
};

}  // namespace engine
