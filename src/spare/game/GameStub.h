#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace quib {

/// Shows in a scene of its own that what is tracked arrives: it sends one event of each kind that the game
/// knows.
class GameStub : public Component {
protected:
    void OnFirstFrame() override;

private:
    BOOST_DESCRIBE_CLASS(GameStub, (Component), (), (), ())
};

}  // namespace quib
