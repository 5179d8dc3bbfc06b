#pragma once

#include "engine/objects/Component.h"

namespace quib {

/// Buttons to end the turn, the level or the battle, for battles without the usual displays.
class PracticeBattle : public engine::Component {
public:
    void EndTurn();
    void Win();
    void GiveUp();

private:
    BOOST_DESCRIBE_CLASS(PracticeBattle, (Component), (), (), ())
};

}  // namespace quib
