#pragma once

#include "engine/objects/Component.h"

namespace quib {

/// Buttons that stand in for the displays of a battle: they end the turn, the level or the battle.
class PracticeBattle : public engine::Component {
public:
    void EndTurn();
    void Win();
    void GiveUp();

private:
    BOOST_DESCRIBE_CLASS(PracticeBattle, (Component), (), (), ())
};

}  // namespace quib
