#include "battle/elements/props/LightElement.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/lighting/GridLighting.h"
#include "battle/hud/BattleInterfaceTest.h"
#include "battle/hud/Trap.h"
#include "battle/hud/markers/HazardSigns.h"
#include "engine/data/Assets.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Copy.h"

namespace quib {
namespace {

using SignsTest = BattleInterfaceTest;

TEST_F(SignsTest, ASignMarksHarmfulThingsUntilThePlanAvoidsThem) {
    battle.Owner().Add<Foresight>();
    battle.Owner().Add<HazardSigns>(
        [](HazardSigns& things) { things.row = Assets::Get<Object>("interface/above-thing.json"); });
    auto &element = Place<MovingElement>({2, 5}), &harmless = Place<MovingElement>({5, 2});
    const Trap trap(battle, element, At({2, 3}));
    auto isShown = [&](const char* path) {
        RunSeconds(0.3);
        const Object* sign = element.Owner().Find(path);
        return sign && sign->IsActiveInTree();
    };
    EXPECT_FALSE(isShown("Above head/Harm/Sign"));
    Plan(*quib, {{0, 1}});
    EXPECT_TRUE(isShown("Above head/Harm/Sign"));
    EXPECT_TRUE(isShown("Above head/Harm/Sign/First")) << "it means Quib";
    EXPECT_FALSE(isShown("Above head/Harm/Sign/Second"));
    EXPECT_FALSE(harmless.Owner().Find("Above head"));
    element.SetUIVisible(false);
    EXPECT_TRUE(isShown("Above head/Harm/Sign")) << "hidden traps bite, too";
    Plan(*quib, {{1, 0}});
    EXPECT_FALSE(isShown("Above head/Harm/Sign"));
}

TEST_F(SignsTest, ASignShowsWhichHeroWillWakeAMonster) {
    battle.Owner().Add<Foresight>();
    EnemyProfile harmless;
    Object& monster = Copy(*Assets::Get<Object>("elements/skitter.json"), [&](Object& copy) {
        copy.SetParent(&grid->Owner());
        copy.Get<EnemyElement>()->enemyProfile = &harmless;
    });
    At({4, 4}).AddElement(*monster.Get<EnemyElement>());
    auto isShown = [&](const char* path) { return monster.Find(path)->IsActiveInTree(); };
    RunSeconds(0.5);
    EXPECT_FALSE(isShown("Above head/Alert/Sign"));
    Plan(*quib, {{1, 0}, {0, 1}, {0, 1}});
    RunSeconds(0.5);
    EXPECT_TRUE(isShown("Above head/Alert/Sign/First"));
    EXPECT_FALSE(isShown("Above head/Alert/Sign/Second"));
}

TEST_F(SignsTest, ASignShowsWhomAHiddenHeroWillNotStrike) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    EnemyProfile harmless;
    Object& monster = Copy(*Assets::Get<Object>("elements/skitter.json"), [&](Object& copy) {
        copy.SetParent(&grid->Owner());
        copy.Get<EnemyElement>()->enemyProfile = &harmless;
    });
    At({2, 4}).AddElement(*monster.Get<EnemyElement>());
    InvisibilityBuffConfig hidden;
    hidden.disableAttacks = ActionPatternMask::All;
    hidden.AddBuff(*quib);
    auto isShown = [&] {
        RunSeconds(0.5);
        return monster.Find("Above head/Vain/Sign")->IsActiveInTree();
    };
    EXPECT_FALSE(isShown());
    Plan(*quib, {{0, 1}});
    EXPECT_TRUE(isShown());
    quib->ResetMovement();
    EXPECT_FALSE(isShown());
}

TEST_F(SignsTest, ASignShowsWhetherABlowSwitchesALampOnOrOff) {
    battle.Owner().Add<Foresight>();
    grid->Owner().Add<GridLighting>();
    Object& lamp = Copy(*Assets::Get<Object>("elements/night-lamp.json"), &grid->Owner());
    At({2, 4}).AddElement(*lamp.Get<LightElement>());
    Object& sign = *lamp.Find("Above head/Lamp/Sign");
    const Ref<Sprite> goesOn = Assets::Get<Sprite>("interface/mark-lamp-on.svg"),
                      goesOut = Assets::Get<Sprite>("interface/mark-lamp-out.svg");
    RunSeconds(0.5);
    EXPECT_FALSE(sign.IsActiveInTree());
    Plan(*quib, {{0, 1}});
    RunSeconds(0.5);
    EXPECT_TRUE(sign.IsActiveInTree());
    EXPECT_EQ(sign.Get<SpriteRenderer>()->sprite, goesOut);
    lamp.Get<LightElement>()->Switch(false);
    Plan(*quib, {{0, 1}});
    RunSeconds(0.5);
    EXPECT_EQ(sign.Get<SpriteRenderer>()->sprite, goesOn);
    Plan(*quib, {{1, 0}});
    RunSeconds(0.5);
    EXPECT_FALSE(sign.IsActiveInTree());
}

TEST_F(SignsTest, ATargetThatGetsAwayHasASignUntilTheHeroesPart) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    auto& crate = Place<MovingElement>({2, 3});
    crate.blocking = Blocking::Target;
    patterns[int(ActionPatternType::ComboAssist)].cells = {};
    battle.Owner().Add<HazardSigns>(
        [](HazardSigns& things) { things.row = Assets::Get<Object>("interface/above-thing.json"); });
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    auto isSeen = [&] {
        RunSeconds(0.5);
        const float beat = Part("Combo/Icon").transform.LocalScale().x;
        EXPECT_EQ(beat > 1, crate.Owner().Find("Above head/Gets away/Sign")->IsActive());
        return beat > 1;
    };
    EXPECT_TRUE(isSeen());
    Press("Combo");
    EXPECT_FALSE(isSeen());
    Press("Combo");
    EXPECT_TRUE(isSeen());
}

}  // namespace
}  // namespace quib
