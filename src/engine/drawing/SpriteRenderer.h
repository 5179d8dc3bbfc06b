#pragma once

#include <array>
#include <glm/vec3.hpp>

#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/drawing/Renderer.h"

namespace engine {

class Sprite;

/// Shows a picture with its pivot at the object's place, moved by the offset.
class SpriteRenderer : public Renderer {
public:
    void Draw(DrawList& list) override;
    /// Draws the last picture again, with another material and colour.
    void DrawAgain(DrawList& list, const Material& with, const Color& tint) const;
    /// Draws another picture where its own would be. False if that isn't ready yet.
    bool DrawInstead(DrawList& list, const Sprite& other, const Material& with, const Color& tint) const {
        return Draw(list, other, &with, tint, unlit);
    }

    /// The axis-aligned rectangle around it in the world. Empty without a sprite.
    Rect Bounds() const;

    /// The rectangle in the object's local space, before flipping. There must be a sprite.
    Rect Area() const { return AreaOf(*sprite); }

    /// The light on it: factors for the picture's colours at its four corners, counterclockwise from the
    /// lower left.
    void SetLight(const std::array<Color, 4>& corners);

    Ref<Sprite> sprite;
    glm::vec2 offset{0};
    Color color;  // multiplied with the picture's
    bool flipX = false;
    bool flipY = false;
    float opacity = 1;       // multiplied with the colour's
    float upperOpacity = 1;  // at the upper end, from which it fades in downwards

private:
    Rect AreaOf(const Sprite& shown) const;
    /// In the world, counterclockwise from the lower left.
    void FindCorners(const Sprite& shown, glm::vec3 (&corners)[4]) const;
    /// False if the picture isn't ready yet.
    bool Draw(DrawList& list, const Sprite& shown, const Material* with, const Color& tint,
              const std::array<uint32_t, 4>& corners) const;

    static constexpr std::array<uint32_t, 4> unlit{~0u, ~0u, ~0u, ~0u};
    std::array<uint32_t, 4> light = unlit;
    Ref<const Sprite> lastDrawn;
    uint32_t lastDrawnFrame = 0;

    BOOST_DESCRIBE_CLASS(SpriteRenderer, (Renderer), (sprite, offset, color, flipX, flipY), (), ())
};

}  // namespace engine
