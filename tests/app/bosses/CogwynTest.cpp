#include "app/bosses/BossLevelTest.h"
#include "battle/enemies/bosses/cogwyn/CogwynBossBehaviour.h"
#include "presentation/audio/Sound.h"

namespace quib {
namespace {

class CogwynTest : public BossLevelTest {
protected:
    bool IsOnTheLeft() const { return boss->MainCell()->coords.x == 0; }
    /// The presents that slide into him when pushed back.
    std::vector<glm::ivec2> PresentsBeforeHim() const {
        std::vector<glm::ivec2> all;
        for (const Ref<CellElement>& element : battle->AllElements()) {
            const auto* cube = dynamic_cast<const MovingElement*>(element.Get());
            if (!cube || !cube->MainCell() ||
                (cube->weight != WeightClass::MediumCube && cube->weight != WeightClass::LightCube))
                continue;
            const glm::ivec2 fromHim = cube->MainCell()->coords - boss->MainCell()->coords;
            const int lane = IsOnTheLeft() ? fromHim.y : fromHim.x;
            if (0 <= lane && lane <= 2) all.push_back(cube->MainCell()->coords);
        }
        return all;
    }
    std::vector<glm::ivec2> Soldiers() const {
        std::vector<glm::ivec2> all;
        for (const Ref<CellElement>& element : battle->AllElements())
            if (element && element != boss && element->MainCell() &&
                dynamic_cast<EnemyElement*>(element.Get()))
                all.push_back(element->MainCell()->coords);
        return all;
    }
};

TEST_F(CogwynTest, IsBeatenByPushingHisPresentsBack) {
    Enter("gear-5");
    EXPECT_EQ(boss->ReceiveAttack({.damage = 10, .isProbe = true}), DamageResult::Ignored);
    int turns = 0;
    for (; turns < 60 && !battle->IsLevelEnding(); ++turns) {
        const glm::ivec2 behind[] = {IsOnTheLeft() ? GridTraversal::Right : GridTraversal::Down};
        const auto presents = PresentsBeforeHim();
        const auto soldiers = Soldiers();
        for (const Ref<PlayerElement>& hero : battle->heroes.All())
            if (!presents.empty() && (soldiers.empty() || hero == battle->QuibPlayer()))
                SendTo(*hero, presents, behind);
            else if (!soldiers.empty())
                SendTo(*hero, soldiers);
        battle->MainPlayer()->Hitpoints()->Heal(100);  // these players ignore all dangers
        EndTurn();
    }
    ExpectVictory(turns, "scenes/adventure.json");
}

TEST_F(CogwynTest, DoesntRattleOnWhenAHeroFallsWhileHeDrives) {
    Enter("gear-5");
    const auto* rattling = Assets::Get<SoundDef>("sounds/gear-move.json");
    constexpr int onHisWay = 20;  // frames; a sound that has just stopped still fades out
    int frames = 0;
    for (int i = 0; i < 3000 && frames < onHisWay; ++i) {
        battle->EndPlayerMovement();
        run->RunFrames(1);
        frames = Sound::IsPlaying(*boss, rattling) ? frames + 1 : 0;
    }
    ASSERT_EQ(frames, onHisWay);
    battle->MainPlayer()->ReceiveAttack({.damage = 999});
    run->RunFrames(50);
    EXPECT_FALSE(Sound::IsPlaying(*boss, rattling));
}

}  // namespace
}  // namespace quib
