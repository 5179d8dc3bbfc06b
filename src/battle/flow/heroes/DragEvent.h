#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace quib {

class Cell;

/// Where a finger drags the selected hero.
struct DragEvent {
    Ref<Cell> cell{};          // to where he is led; none beyond the edge
    glm::vec2 gridPlace{0};    // of his own cell if it went along with the finger, in cells
    glm::vec2 localPlace{0};   // to where he is led, in the plane of the grid's object
    Ref<Cell> figureCell{};    // of whoever is under the finger, if anybody stands there
    glm::vec2 screenPlace{0};  // in pixels
    bool aborted = false;      // it ends without the finger having been lifted
    bool isAtBody = false;     // it begins there, and not at his ghost that stands elsewhere
};

}  // namespace quib
