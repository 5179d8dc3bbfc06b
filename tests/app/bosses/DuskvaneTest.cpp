#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/glitches/GlitchElement.h"

namespace quib {
namespace {

class DuskvaneTest : public BossLevelTest {
protected:
    std::vector<glm::ivec2> Glitches() const {
        std::vector<glm::ivec2> all;
        for (const Ref<GlitchElement>& glitch : battle->AllOf<GlitchElement>())
            all.push_back(glitch->MainCell()->coords);
        return all;
    }
};

TEST_F(DuskvaneTest, IsBeatenByWhoOpensAllGlitchesAndStrikesHimWhenHeIsFound) {
    Enter("time-5");
    EXPECT_EQ(Glitches().size(), 3u);
    int turns = 0;
    for (; turns < 40 && !battle->IsLevelEnding(); ++turns) {
        const auto glitches = Glitches();
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            SendTo(*hero, glitches.empty() ? std::vector{boss->MainCell()->coords} : glitches);
        battle->MainPlayer()->Hitpoints()->Heal(100);  // they look out for nothing else
        EndTurn();
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

}  // namespace
}  // namespace quib
