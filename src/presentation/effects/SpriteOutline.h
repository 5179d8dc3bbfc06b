#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace quib {

/// Draws an outline around the current picture of the same object. A thickness multiplier of 0 hides it. Its
/// properties can be tweened.
class SpriteOutline : public Renderer {
public:
    struct OutlineStyle {
        float thickness = 0;  // in world units
        Color color{0, 0, 0, 0};

        BOOST_DESCRIBE_CLASS(OutlineStyle, (), (thickness, color), (), ())
    };

    void Draw(DrawList& list) override;

    const OutlineStyle& Style() const { return style; }
    void SetStyle(const OutlineStyle& value) { style = value; }
    float OutlineThickness() const { return style.thickness; }
    void SetOutlineThickness(float value) { style.thickness = value; }
    Color OutlineColor() const { return style.color; }
    void SetOutlineColor(Color value) { style.color = value; }
    float ThicknessMultiplier() const { return thicknessMultiplier; }
    void SetThicknessMultiplier(float value) { thicknessMultiplier = value; }

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    OutlineStyle style;
    float thicknessMultiplier = 1;

    BOOST_DESCRIBE_CLASS(SpriteOutline, (Renderer), (), (), (style, thicknessMultiplier))
};

}  // namespace quib
