#pragma once

#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace quib {

class CellElement;

/// Makes figures visible behind walls: the picture of the same object shines through whatever hides it, as a
/// shape in one colour. Whatever is in its own cell doesn't hide it, nor do `airy` effects such as blows, nor
/// other figures, unless their weight is lower: those are so large that they would cover it completely.
/// Lamps, crates and other objects become see-through instead. A figure that is mostly visible needs no help.
class Silhouette : public Renderer {
public:
    Silhouette() { sortingOrder = 1; }

    void Draw(DrawList& list) override;

    Color color;
    float weight = 1;  // 0 to 1

protected:
    void OnLateFrame() override;

private:
    void Look(const CellElement& element);

    float hidden = 1;  // as of the last look; always 1 without an element

    BOOST_DESCRIBE_CLASS(Silhouette, (Renderer), (color, weight), (), ())
};

}  // namespace quib
