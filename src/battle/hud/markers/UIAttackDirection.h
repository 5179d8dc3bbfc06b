#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Four arrows around a cell, one of them selected: where a hero in it could strike, and where he will.
class UIAttackDirection : public Component {
public:
    /// A direction on the grid. (0, 0) selects none.
    void SetDirection(glm::ivec2 direction);

private:
    Ref<Object> downNormal, downSelect, upNormal, upSelect, leftNormal, leftSelect, rightNormal, rightSelect;

    BOOST_DESCRIBE_CLASS(UIAttackDirection, (Component), (), (),
                         (downNormal, downSelect, upNormal, upSelect, leftNormal, leftSelect, rightNormal,
                          rightSelect))
};

}  // namespace quib
