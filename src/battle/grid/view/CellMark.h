#pragma once

#include <boost/describe/enum.hpp>

#include "battle/grid/attacks/DamageType.h"
#include "engine/basics/Color.h"
#include "engine/references/Ref.h"

namespace engine {
class Object;
}

namespace quib {

class Cell;
class CellElement;

/// What a mark is about.
enum class MarkTag { None = 0, Movement = 1, Attack = 2, Combo = 3 };
BOOST_DESCRIBE_ENUM(MarkTag, None, Movement, Attack, Combo)

/// What an element intends to do to a cell, painted on it: the cell will be hit, somebody will stand there.
struct CellMark : Tracked {
    Ref<Cell> cell;
    Ref<CellElement> element;  // whose plan it is
    Ref<Object> root;          // its visible object
    MarkTag tag = MarkTag::None;
    DamageType damageType = DamageType::Regular;
    bool isCertain = false;  // happens even if the attack hits nobody
    bool isAdded = false;    // by ElementMarks::Correct
    bool isHidden = false;   // by ElementMarks::Correct
    Color color;
};

}  // namespace quib
