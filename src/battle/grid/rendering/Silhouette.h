#pragma once

#include "battle/grid/view/GridSorting.h"
#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace quib {

class CellElement;

/// Shows figures that stand behind a wall: the picture of the same object shines through whatever hides it,
/// as a shape in one colour. What lies in its own cell hides nothing, and neither do blows and others that
/// are `airy`, or figures that can be seen themselves, unless they weigh less: they are so large that nothing
/// of it would be left. A lamp, a crate and other things become see-through instead. As long as most of a
/// figure can be seen it needs no help.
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

    float hidden = 1;  // as it was lately; all that is no element counts as hidden

    BOOST_DESCRIBE_CLASS(Silhouette, (Renderer), (color, weight), (), ())
};

}  // namespace quib
