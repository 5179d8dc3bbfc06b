#pragma once

#include "engine/objects/Component.h"

namespace quib {

/// Stands in for the displays of a battle: one can win it by a button, or leave it.
class PracticeBattle : public engine::Component {
public:
    void Win();
    void GiveUp();

private:
    BOOST_DESCRIBE_CLASS(PracticeBattle, (Component), (), (), ())
};

}  // namespace quib
