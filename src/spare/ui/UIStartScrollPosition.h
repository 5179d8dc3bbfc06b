#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Resets the ScrollView beside it each time it is shown. Negative positions stay as they were.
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
