#pragma once

#include "battle/grid/view/AnimationPair.h"
#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Heroes who have to wait for the player get bored and play a clip now and then.
class Fidget : public Component {
protected:
    void OnEnabled() override { secondsIdle = 0; }
    void OnFrame() override;

private:
    AnimationPair clips;
    float every = 15;  // seconds without any other animation

    float secondsIdle = 0;

    BOOST_DESCRIBE_CLASS(Fidget, (Component), (), (), (clips, every))
};

}  // namespace quib
