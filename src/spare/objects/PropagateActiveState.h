#pragma once

#include "core/Engine.h"
#include "engine/objects/Object.h"

namespace quib {

/// Activates and deactivates other objects together with itself.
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
