#pragma once

#include <string_view>

#include "game/catalog/GameFlags.h"

namespace quib {

/// The short names of the chapters, which are also their identifiers in data and saved games.
class GameChapters {
public:
    static constexpr std::string_view ShorthandBrakmoor = "Vorn";
    static constexpr std::string_view ShorthandDuskvane = "Time";
    static constexpr std::string_view ShorthandCogwyn = "Gear";
    static constexpr std::string_view ShorthandGrimthorn = "Quandril";
    static constexpr std::string_view ShorthandVelloquet = "Spy";
    static constexpr std::string_view ShorthandEmberfell = "Hell";
    static constexpr std::string_view ShorthandBlubmere = "Slime";
    static constexpr std::string_view ShorthandWispwane = "Ghost";

    /// Both throw for values that aren't in the list. The tutorial has no short name.
    static std::string_view GetShorthand(GameChapter chapter);
    static GameChapter FromShorthand(std::string_view text);

    static GameCharacter GetCharacter(GameChapter chapter) { return GameCharacter(chapter); }
    static GameChapter GetChapter(GameCharacter character) { return GameChapter(character); }
};

}  // namespace quib
