#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Gives everybody with hitpoints a bar that shows them.
class ArenaBars : public Component {
public:
    static constexpr int order = -9;  // after the battle and before the grid

protected:
    void OnEnabled() override;

private:
    void SomebodyCame(CellElement& element);

    Ref<Object> bar;  // a template

    BOOST_DESCRIBE_CLASS(ArenaBars, (Component), (), (), (bar))
};

}  // namespace quib
