#pragma once

#include <glm/vec2.hpp>
#include <limits>
#include <vector>

#include "core/Engine.h"

namespace quib {

class Cell;
class MovingElement;

/// How to push something to where it is needed: onto a button, or into somebody who can't be hurt by attacks.
class PushPlan {
public:
    static constexpr int never = 99;
    struct Step {
        glm::ivec2 from;       // where the hero has to stand
        glm::ivec2 direction;  // in which he pushes
        int left;              // pushes needed after this one
    };

    /// It slides up to `distance` cells. What it runs into counts as reached only if `isTarget`.
    PushPlan(MovingElement& thing, const std::vector<glm::ivec2>& wanted, bool isTarget, int distance = 3);

    /// The number of pushes needed from there.
    int PushesFrom(glm::ivec2 coords) const { return pushes[Index(coords)]; }
    /// The possible pushes that bring the thing nearer to its goal.
    const std::vector<Step>& NextSteps() const { return next; }
    /// Where a pushed thing comes to rest, or the target it hits.
    glm::ivec2 Landing(glm::ivec2 from, glm::ivec2 direction) const;

private:
    size_t Index(glm::ivec2 coords) const { return size_t(coords.x) * size.y + coords.y; }
    bool IsWanted(glm::ivec2 coords) const;

    const glm::ivec2 start;
    const glm::ivec2 size;
    const std::vector<glm::ivec2> wanted;
    const bool isTarget;
    const int distance;
    std::vector<bool> isFree;  // where the thing can slide
    std::vector<int> pushes;
    std::vector<Step> next;
};

}  // namespace quib
