#include <glm/geometric.hpp>

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/camera/CameraMovementManagerXZ.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/curtains/UINearDeathExperience.h"
#include "battle/hud/curtains/Victory.h"
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/drawing/Camera.h"
#include "engine/objects/Copy.h"
#include "engine/ui/UiImage.h"
#include "input/camera/CameraManager.h"

namespace quib {
namespace {

class CurtainsTest : public BattleInterfaceTest {
protected:
    /// Wins the level after a monster has fallen here, and returns the cell with the flag.
    glm::ivec2 FindFlagAfterFallAt(glm::ivec2 coords) {
        battle.Owner().Add<Victory>([](Victory& victory) {
            FromJson(victory,
                     R"({"flag": "interface/victory-flag.json", "confetti": "interface/confetti.json"})",
                     "test");
        });
        auto& monster = Object::Create("Monster", &grid->Owner()).Add<EnemyElement>([](EnemyElement& one) {
            one.Owner().Add<HitpointsModule>([](HitpointsModule& module) { module.hitpoints = 1; });
        });
        At(coords).AddElement(monster);
        monster.ReceiveAttack({.damage = 1, .attacker = quib});
        battle.EndLevel();
        RunFrames(3);
        EXPECT_TRUE(grid->AllContainers().effects->Find("Confetti"));
        const Object* flag = grid->AllContainers().effects->Find("Flag");
        return flag ? grid->CellForWorldPoint(flag->transform.WorldPosition())->coords : glm::ivec2(-1);
    }
};

TEST_F(CurtainsTest, TheCurtainClosesInTheColourOfTheAttackAndIsThenAsUsual) {
    const Object& curtains = Copy(*Assets::Get<Object>("interface/curtains.json"),
                                  [&](Object& copy) { copy.SetParent(display->Parent()); });
    auto& top = *curtains.Find("Top")->Get<UiImage>();
    const auto isYellow = [&] { return top.GetColor().r > top.GetColor().b; };
    input->TriggerConfirmHoldBegin(0.4f);
    RunSeconds(0.15);
    EXPECT_TRUE(isYellow());
    RunSeconds(0.4);
    EXPECT_FALSE(isYellow());
    EXPECT_LT(top.Area().AnchoredPosition().y, 0);
    input->TriggerConfirmHoldEnd(false);
    RunSeconds(1);
    EXPECT_EQ(top.Area().AnchoredPosition().y, 0) << "it has opened again";
    input->TriggerConfirmHoldBegin(0.4f);
    RunSeconds(0.2);
    input->TriggerConfirmHoldEnd(false);
    RunFrames(1);
    EXPECT_LT(top.Area().AnchoredPosition().y, 0) << "it slides back from where it was";
}

TEST_F(CurtainsTest, AFlagStandsWhereTheLastMonsterFell) {
    EXPECT_EQ(FindFlagAfterFallAt({3, 3}), glm::ivec2(3, 3));
}

TEST_F(CurtainsTest, TheFlagComesToThePartyIfTheLastMonsterFellElsewhere) {
    Make<CameraManager>("Camera").Owner().Add<Camera>();
    Object& rig = Object::Create("Rig");
    rig.Add<CameraRig>();
    rig.Add<CameraMovementManagerXZ>().defaultPlayerZoom = 7;
    At({2, 1}).AddElement(*guest);
    const glm::ivec2 flag = FindFlagAfterFallAt({7, 7});
    EXPECT_EQ(glm::distance(glm::vec2(flag), glm::vec2(quib->MainCell()->coords)), 1);
}

TEST_F(CurtainsTest, TheGuestRunsAcrossTheScreenBeforeBothStrike) {
    auto& monster = Object::Create("Monster", &grid->Owner()).Add<CellElement>([](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    });
    At({2, 3}).AddElement(monster);
    At({2, 1}).AddElement(*guest);
    battle.heroes.GiveInitiativeTo(*quib);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    ASSERT_EQ(battle.heroes.PlayerCombination(), ActionPatternType::ComboAttack);
    battle.QueuePlayerAttack(*quib);
    const Object& splash = Part("Splash/Turned");
    battle.EndPlayerMovement();
    for (int i = 0; i < 500 && !splash.IsActive(); ++i)
        RunFrames(1);
    ASSERT_TRUE(splash.IsActive());
    RunSeconds(0.5);
    EXPECT_EQ(monster.Hitpoints()->Hitpoints(), 10) << "the blow waits for it";
    RunSeconds(1.5);
    EXPECT_FALSE(splash.IsActive());
    EXPECT_LT(monster.Hitpoints()->Hitpoints(), 10);
}

TEST(UINearDeathExperienceTest, TheScreenReddensAsTheEndComesNearer) {
    const Color red{1, 0, 0, 1}, clear{1, 0, 0, 0};
    const std::vector<UINearDeathExperience::Keyframe> keyframes{{0.25f, red}, {0.5f, clear}};
    EXPECT_EQ(UINearDeathExperience::ColorAt(0.375f, keyframes), red.WithA(0.5f));
    EXPECT_EQ(UINearDeathExperience::ColorAt(0.25f, keyframes), red);
    EXPECT_EQ(UINearDeathExperience::ColorAt(1, keyframes).a, 0);
    EXPECT_EQ(UINearDeathExperience::ColorAt(1, {}).a, 0);
}

}  // namespace
}  // namespace quib
