#pragma once

#include <glm/vec2.hpp>
#include <limits>
#include <vector>

#include "core/Engine.h"

namespace quib {

class Cell;
class MovingElement;

/// How to push something to where it is wanted: onto a button, or into somebody whom no blow can hurt.
class PushPlan {
public:
    static constexpr int never = 99;
    struct Step {
        glm::ivec2 from;       // where to stand for it
        glm::ivec2 direction;  // of the push
        int left;              // pushes after it
    };

    /// It slides so far if nothing stops it. What it runs into counts as reached only if `isTarget`.
    PushPlan(MovingElement& thing, const std::vector<glm::ivec2>& wanted, bool isTarget, int distance = 3);

    /// How many pushes it takes from there.
    int PushesFrom(glm::ivec2 coords) const { return pushes[Index(coords)]; }
    /// The steps that bring it nearer, from where it is.
    const std::vector<Step>& NextSteps() const { return next; }
    /// Where it comes to rest, or the target into which it slides.
    glm::ivec2 Landing(glm::ivec2 from, glm::ivec2 direction) const;

private:
    size_t Index(glm::ivec2 coords) const { return size_t(coords.x) * size.y + coords.y; }
    bool IsWanted(glm::ivec2 coords) const;

    const glm::ivec2 start;
    const glm::ivec2 size;
    const std::vector<glm::ivec2> wanted;
    const bool isTarget;
    const int distance;
    std::vector<bool> isFree;  // for the thing
    std::vector<int> pushes;
    std::vector<Step> next;
};

}  // namespace quib
