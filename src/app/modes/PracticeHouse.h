#pragma once

#include "engine/objects/Component.h"

namespace quib {

/// Stands in for the ways out of the house until its things lead into the battles.
class PracticeHouse : public engine::Component {
public:
    /// Into the last battle that the player has unlocked.
    void Fight();
    void Leave();

private:
    BOOST_DESCRIBE_CLASS(PracticeHouse, (Component), (), (), ())
};

}  // namespace quib
