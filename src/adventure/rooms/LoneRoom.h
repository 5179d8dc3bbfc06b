#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Loads the rest of the game if it was started directly with this room, as in `./play --scene
/// scenes/kitchen.json`.
class LoneRoom : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine BringGame();

    BOOST_DESCRIBE_CLASS(LoneRoom, (Component), (), (), ())
};

}  // namespace quib
