#pragma once

#include "core/Engine.h"
#include "engine/drawing/Picture.h"

namespace quib {

/// The white edge of a figure's shape. Narrow gaps count as part of the shape, since light around each of
/// them would cover the figure. So do holes: their light would come and go when the figure moves.
class EdgePicture : public Picture {
public:
    /// The width is in units.
    EdgePicture(std::shared_ptr<const Picture> figure, float width);

    Pixels Draw(glm::ivec2 size) const override;

private:
    std::shared_ptr<const Picture> figure;
    float width;
};

}  // namespace quib
