#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// The current mode of the game.
enum class GameState {
    Unknown = 0,     // before the first mode
    Transition = 1,  // outside of all modes: between two, on the title, or in the credits
    Adventure = 2,
    Battle = 3,
    DialogPreview = 4,
    Unmanaged = 99  // only as a target: leaves all modes
};
BOOST_DESCRIBE_ENUM(GameState, Unknown, Transition, Adventure, Battle, DialogPreview, Unmanaged)

}  // namespace quib
