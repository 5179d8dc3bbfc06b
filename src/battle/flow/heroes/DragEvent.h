#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class Cell;

/// Where a finger drags the selected hero.
struct DragEvent {
    Ref<Cell> cell{};          // under it; none beyond the edge
    glm::vec2 gridPlace{0};    // in cells
    glm::vec2 localPlace{0};   // in the plane of the grid's object
    glm::vec2 screenPlace{0};  // in pixels
    bool aborted = false;      // it ends without the finger having been lifted
};

}  // namespace quib
