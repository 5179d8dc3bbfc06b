#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// In which mode the game is.
enum class GameState {
    Unknown = 0,     // no mode has been entered yet
    Transition = 1,  // none any more: between two modes, on the title, in the credits
    Adventure = 2,
    Battle = 3,
    DialogPreview = 4,
    Unmanaged = 99  // only to ask for: out of all modes
};
BOOST_DESCRIBE_ENUM(GameState, Unknown, Transition, Adventure, Battle, DialogPreview, Unmanaged)

}  // namespace quib
