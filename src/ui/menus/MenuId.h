#pragma once

#include <boost/describe/enum.hpp>

namespace quib {

/// All menus of the game. Files may contain the numbers.
enum class MenuId {
    None = 0,
    InGameBattle = 1,
    InGameAdventure = 2,
    Loading = 3,
    Dialogue = 4,
    Comic = 5,
    Bingo = 6,
    LevelSelection = 7,
    Main = 8,
    Start = 9,
    InputTypeSelection = 10,
    Cheat = 42,
    SaveTemplate = 43,
    Error = 99,
    Empty = 100  // shows nothing, but captures input
};
BOOST_DESCRIBE_ENUM(MenuId, None, InGameBattle, InGameAdventure, Loading, Dialogue, Comic, Bingo,
                    LevelSelection, Main, Start, InputTypeSelection, Cheat, SaveTemplate, Error, Empty)

/// The displays of the game itself. They lie below all menus and can't be opened manually.
constexpr bool IsIngame(MenuId id) {
    return id == MenuId::InGameBattle || id == MenuId::InGameAdventure || id == MenuId::Start;
}

}  // namespace quib
