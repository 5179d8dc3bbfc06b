/*
 * Converts each pattern type to a mask and back, and checks that masks without exactly one type
 * fall back to Solo.
 */
#include "battle/grid/ActionPatternType.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

using ActionPatternTypeTest = EngineTest;

TEST_F(ActionPatternTypeTest, AMaskStandsForATypeIfThereIsOnlyOneInIt) {
    for (int type = 0; type < 4; ++type)
        EXPECT_EQ(ToPatternType(ToPatternMask(ActionPatternType(type))), ActionPatternType(type));
    EXPECT_EQ(ToPatternType(ActionPatternMask::None), ActionPatternType::Solo);
    // An empty mask falls back silently; several bits at once are logged as well.
    EXPECT_EQ(TakeErrors(), "");
    EXPECT_EQ(ToPatternType(ActionPatternMask::ComboAssist | ActionPatternMask::ComboAttack),
              ActionPatternType::Solo);
    EXPECT_NE(TakeErrors().find("ActionPatternMask has multiple/invalid bits set: 12"), std::string::npos);
}

}  // namespace
}  // namespace quib
