#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Gives everybody with hitpoints a bar that shows them.
class HitpointsBars : public Component {
public:
    static constexpr int order = -9;  // after the battle and before the grid

    Ref<Object> bar;     // a template
    bool forAll = true;  // otherwise heroes, bosses, pickups and goo get none

protected:
    void OnEnabled() override;

private:
    void ElementEntered(CellElement& element);

    BOOST_DESCRIBE_CLASS(HitpointsBars, (Component), (bar, forAll), (), ())
};

}  // namespace quib
