#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Where the ScrollView beside it begins each time that it is shown. Below 0: where it was left.
class UIStartScrollPosition : public Component {
protected:
    void OnEnabled() override;

private:
    Routine Place();

    float horizontalPosition = -1;
    float verticalPosition = -1;

    BOOST_DESCRIBE_CLASS(UIStartScrollPosition, (Component), (), (), (horizontalPosition, verticalPosition))
};

}  // namespace quib
