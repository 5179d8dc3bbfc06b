/*
 * Checks that chapters and their short names convert both ways, and that a chapter has its
 * character.
 */
#include <gtest/gtest.h>
#include <stdexcept>

#include "spare/game/GameChapters.h"

namespace quib {
namespace {

TEST(GameChaptersTest, HaveShortNames) {
    for (GameChapter chapter : {GameChapter::Brakmoor, GameChapter::Emberfell, GameChapter::Wispwane})
        EXPECT_EQ(GameChapters::FromShorthand(GameChapters::GetShorthand(chapter)), chapter);
    EXPECT_EQ(GameChapters::GetCharacter(GameChapter::Cogwyn), GameCharacter::Pellin);
    // The tutorial has no short name, and unknown text is refused too, instead of yielding some
    // default.
    EXPECT_THROW(GameChapters::GetShorthand(GameChapter::Tutorial), std::invalid_argument);
    EXPECT_THROW(GameChapters::FromShorthand("gear"), std::invalid_argument);
}

}  // namespace
}  // namespace quib
