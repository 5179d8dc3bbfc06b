/*
 * Translates between chapters and their short names with a linear search through one shared table,
 * so both directions agree. Text must match exactly, including case: "Gear" gives Cogwyn, while
 * "gear" throws.
 */
#include "spare/game/GameChapters.h"

#include <stdexcept>
#include <string>

#include "engine/fields/Enums.h"

namespace quib {

// A new chapter needs a row here, or both lookups throw for it. Chapters and names must each be
// unique, because the first match wins.
static constexpr std::pair<GameChapter, std::string_view> shorthands[] = {
    {GameChapter::Brakmoor, GameChapters::ShorthandBrakmoor},
    {GameChapter::Duskvane, GameChapters::ShorthandDuskvane},
    {GameChapter::Cogwyn, GameChapters::ShorthandCogwyn},
    {GameChapter::Grimthorn, GameChapters::ShorthandGrimthorn},
    {GameChapter::Velloquet, GameChapters::ShorthandVelloquet},
    {GameChapter::Emberfell, GameChapters::ShorthandEmberfell},
    {GameChapter::Blubmere, GameChapters::ShorthandBlubmere},
    {GameChapter::Wispwane, GameChapters::ShorthandWispwane},
};

std::string_view GameChapters::GetShorthand(GameChapter chapter) {
    for (const auto& [known, shorthand] : shorthands)
        if (known == chapter) return shorthand;
    // A value without a name in the enumeration is reported by its number.
    std::string name(NameOf(chapter));
    throw std::invalid_argument("Invalid chapter value: " +
                                (name.empty() ? std::to_string(int(chapter)) : name));
}

GameChapter GameChapters::FromShorthand(std::string_view text) {
    for (const auto& [chapter, shorthand] : shorthands)
        if (shorthand == text) return chapter;
    throw std::invalid_argument("Invalid chapter shorthand: " + std::string(text));
}

}  // namespace quib
