#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Tests the tracker in a scene of its own: sends one event of each kind the game uses.
class GameStub : public Component {
protected:
    void OnFirstFrame() override;

private:
    BOOST_DESCRIBE_CLASS(GameStub, (Component), (), (), ())
};

}  // namespace quib
