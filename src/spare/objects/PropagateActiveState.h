#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Switches other objects on and off with itself.
class PropagateActiveState : public Component {
protected:
    void OnEnabled() override { SetAllActive(true); }
    void OnDisabled() override { SetAllActive(false); }

private:
    void SetAllActive(bool value);

    std::vector<Ref<Object>> objects;

    BOOST_DESCRIBE_CLASS(PropagateActiveState, (Component), (), (), (objects))
};

}  // namespace quib
