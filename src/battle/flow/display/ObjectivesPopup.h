#pragma once

#include "battle/grid/LevelPart.h"

namespace quib {

/// Whether the top of the screen shows news about an objective. The key for the menu does nothing
/// meanwhile.
class ObjectivesPopup : public LevelPart {
public:
    static ObjectivesPopup& Current() { return World::Current().Part<ObjectivesPopup>(); }

    bool isShown = false;

protected:
    void ResetLevelState() override { isShown = false; }
};

}  // namespace quib
