#include <glm/common.hpp>
#include <set>

#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/glitches/GlitchElement.h"
#include "engine/drawing/Camera.h"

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
    void Watch() override {
        const auto glitches = Glitches();
        if (boss && boss->MainCell() &&
            std::ranges::find(glitches, boss->MainCell()->coords) != glitches.end() &&
            run->world.scenes.FindObject("Telegraph"))
            ++framesGivenAway;
        if (!boss || !boss->MainCell() || battle->CurrentPhase() != Phase::Enemies) return;
        if (std::exchange(lastCell, boss->MainCell()) == boss->MainCell()) return;
        const glm::vec2 place = Camera::Main()->WorldToViewport(boss->Owner().transform.WorldPosition());
        if (glm::clamp(place, 0.0f, 1.0f) != place) ++stepsOutOfSight;
    }

    Ref<Cell> lastCell;
    int stepsOutOfSight = 0;
    int framesGivenAway = 0;  // by a sign above his hiding place
};

TEST_F(DuskvaneTest, IsBeatenByOpeningGlitchesAndStrikingHim) {
    Enter("time-5");
    EXPECT_EQ(Glitches().size(), 3u);
    int turns = 0;
    for (; turns < 40 && !battle->IsLevelEnding(); ++turns) {
        const auto glitches = Glitches();
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            SendTo(*hero, glitches.empty() ? std::vector{boss->MainCell()->coords} : glitches);
        battle->MainPlayer()->Hitpoints()->Heal(100);  // these players ignore all dangers
        EndTurn();
    }
    EXPECT_EQ(stepsOutOfSight, 0) << "the player can follow him when he hides";
    EXPECT_EQ(framesGivenAway, 0);
    ExpectVictory(turns, "scenes/adventure.json");
}

TEST_F(DuskvaneTest, HisHenPeepsOutAfterTwoTurns) {
    Enter("time-5");
    for (const int turn : {1, 2, 3}) {
        std::set<Cell*> peeping;
        for (int frame = 0; frame < 300; ++frame) {
            run->RunFrames(1);
            for (const Ref<GlitchElement>& glitch : battle->AllOf<GlitchElement>())
                if (glitch->Owner().Find("Hen")->transform.LocalScale().x > 0)
                    peeping.insert(glitch->MainCell());
        }
        EXPECT_EQ(peeping, turn < 3 ? std::set<Cell*>() : std::set{boss->MainCell()}) << turn;
        EndTurn();
    }
    EndGame();
}

}  // namespace
}  // namespace quib
