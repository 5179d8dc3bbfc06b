#pragma once

#include <boost/describe/enum.hpp>

#include "core/data/Flags.h"

/// Editions of the game, platforms, chapters and characters. The numbers must not change: they are in data
/// files and saved games.
namespace quib {

/// The edition that is running. Chapters, levels, rooms and items each list the ones they are part of.
enum class GameMode { None = 0, Retail = 1, Exhibition = 2, Demo = 4, Testing = 1024, All = -1 };
BOOST_DESCRIBE_ENUM(GameMode, None, Retail, Exhibition, Demo, Testing, All)
constexpr void IsSetOfFlags(GameMode) {}

enum class GamePlatform {
    None = 0,
    Standalone = 1,
    Steam = 2,
    WindowStore = 4,
    GroupDesktop = Standalone | Steam | WindowStore,
    iOS = 1024,
    Android = 2048,
    GroupMobile = iOS | Android,
    Switch = 1048576,
    Xbox = 2097152,
    GroupConsoles = Switch | Xbox,
    All = -1
};
BOOST_DESCRIBE_ENUM(GamePlatform, None, Standalone, Steam, WindowStore, GroupDesktop, iOS, Android,
                    GroupMobile, Switch, Xbox, GroupConsoles, All)
constexpr void IsSetOfFlags(GamePlatform) {}

enum class GameChapter {
    None = 0,
    Tutorial = 1,
    Brakmoor = 2,
    Duskvane = 4,
    Cogwyn = 8,
    Grimthorn = 16,
    Velloquet = 32,
    Emberfell = 64,
    Blubmere = 128,
    Wispwane = 256,
    All = -1
};
BOOST_DESCRIBE_ENUM(GameChapter, None, Tutorial, Brakmoor, Duskvane, Cogwyn, Grimthorn, Velloquet, Emberfell,
                    Blubmere, Wispwane, All)
constexpr void IsSetOfFlags(GameChapter) {}

/// The guest heroes. Each has the number of the chapter he or she plays in.
enum class GameCharacter {
    None = 0,
    Tobbrin = 1,
    Tessik = 2,
    Mirelle = 4,
    Pellin = 8,
    Princess = 16,
    Orrin = 32,
    Sorvik = 64,
    Slime = 128,
    Yvrett = 256,
    All = -1
};
BOOST_DESCRIBE_ENUM(GameCharacter, None, Tobbrin, Tessik, Mirelle, Pellin, Princess, Orrin, Sorvik, Slime,
                    Yvrett, All)
constexpr void IsSetOfFlags(GameCharacter) {}

}  // namespace quib
