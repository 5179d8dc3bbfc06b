#pragma once

#include "battle/enemies/elements/EnemyBehaviour.h"

namespace quib {

/// In the light, a ghost flees into the dark, as far as it can. Otherwise, or with no dark in reach, it goes
/// for the nearest hero.
class GhostBehaviour : public EnemyBehaviour {
public:
    bool Use(EnemyElement& element, const EnemyProfile& profile, EnemyPatternContext& context) override;

    // Conditions for paths: a free cell beside the target, or in the dark.

    static float ReachCellFreeNeighbor(CellElement& element, const GridTraversal::Node& node,
                                       glm::ivec2 target);
    static float ReachCellWithoutLight(CellElement& element, const GridTraversal::Node& node,
                                       glm::ivec2 target);

private:
    BOOST_DESCRIBE_CLASS(GhostBehaviour, (EnemyBehaviour), (), (), ())
};

}  // namespace quib
