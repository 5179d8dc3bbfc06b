#pragma once

#include <vector>

#include "engine/basics/Rect.h"
#include "engine/drawing/Material.h"
#include "engine/frame/World.h"
#include "engine/ui/UiGraphic.h"

namespace engine {

/// Shows what keys and gamepads have selected: a coloured rim around the picture of that control, whatever
/// shape it has. It is the same for all controls, and they need nothing for it.
class SelectionRim : public WorldPart {
public:
    struct Ring {
        float width = 0;  // in units of the canvas, from the edge of the picture
        Color color;

        BOOST_DESCRIBE_CLASS(Ring, (), (width, color), (), ())
    };
    /// The widest first. Two that differ much can be seen on any ground.
    std::vector<Ring> rings{{10, {0, 0, 0, 1}}, {6, {1, 1, 1, 1}}};

    SelectionRim();

    /// The picture that has it now, or none.
    const UiGraphic* Marked() const;
    Rect Around(const Rect& bounds, float unit) const;
    /// `unit` is how large one of the canvas is in the world.
    void Draw(UiGraphic& graphic, DrawList& list, UiGraphic::Paint paint, float unit) const;

private:
    float Breath() const;

    Material shape;
};

}  // namespace engine
