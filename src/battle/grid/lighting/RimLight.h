#pragma once

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/drawing/Renderer.h"

namespace quib {

/// An edge of light around a figure in the dark, so that it stands out from its neighbours. The darkness lies
/// over the edge, too. Added to pictures by FigureLights.
class RimLight : public Renderer {
public:
    void Draw(DrawList& list) override;

    Color color{1, 1, 1, 0};

    BOOST_DESCRIBE_CLASS(RimLight, (Renderer), (color), (), ())
};

}  // namespace quib
