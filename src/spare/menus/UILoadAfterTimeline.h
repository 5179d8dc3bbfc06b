#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "game/catalog/GameLoadReference.h"

namespace quib {

/// Loads a place when the timeline beside it has stopped.
class UILoadAfterTimeline : public Component {
protected:
    void OnEnabled() override;

private:
    void TimelineStopped();

    GameLoadReference loadAfter;

    BOOST_DESCRIBE_CLASS(UILoadAfterTimeline, (Component), (), (), (loadAfter))
};

}  // namespace quib
