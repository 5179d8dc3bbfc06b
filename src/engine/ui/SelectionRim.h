#pragma once

#include <vector>

#include "engine/basics/Rect.h"
#include "engine/drawing/Material.h"
#include "engine/frame/World.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// Marks what keys and gamepads have selected: a coloured rim around the control's picture, whatever its
/// shape. Works for all controls, which needn't do anything for it.
class SelectionRim : public WorldPart {
public:
    struct Ring {
        float width = 0;  // in canvas units, from the edge of the picture
        Color color;

        BOOST_DESCRIBE_CLASS(Ring, (), (width, color), (), ())
    };
    /// The widest first. Two very different colours can be seen on any background.
    std::vector<Ring> rings{{10, {0, 0, 0, 1}}, {6, {1, 1, 1, 1}}};

    SelectionRim();

    /// The graphic that has the rim, or null.
    const UiGraphic* Marked() const;
    Rect Around(const Rect& bounds, float unit) const;
    /// `unit` is the size of one canvas unit in the world.
    void Draw(UiGraphic& graphic, DrawList& list, UiGraphic::Paint paint, float unit) const;

private:
    float Breath() const;

    Material shape;
};

}  // namespace engine
