#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Loads the rest of the game if it was started directly with this room, as in `./play --scene
/// scenes/kitchen.json`.
class StandaloneRoom : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine LoadRestOfGame();

    BOOST_DESCRIBE_CLASS(StandaloneRoom, (Component), (), (), ())
};

}  // namespace quib
