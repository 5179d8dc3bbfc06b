#include "battle/hud/markers/CombinationArcModule.h"

#include "battle/flow/HeroTest.h"
#include "engine/data/Assets.h"
#include "engine/objects/Copy.h"

namespace quib {
namespace {

using CombinationArcModuleTest = HeroTest;

TEST_F(CombinationArcModuleTest, AnArcShowsThatTheyCouldAttackTogetherButWont) {
    Object& arc = Object::Create("Arc");
    Object& start = Object::Create("Start", &arc);
    Object& end = Object::Create("End", &arc);
    arc.Add<LineRenderer>();
    auto& line = arc.Add<ArcLine>([&](ArcLine& line) {
        line.start = &start;
        line.end = &end;
    });
    arc.SetActive(false);
    const int before = int(grid->Owner().AllInChildren<ArcLine>(Include::All).size());
    quib->Owner().Add<CombinationArcModule>([&](CombinationArcModule& module) {
        module.arc = &line;
        module.sideGradient = {Color(1, 0, 0, 1)};
    });
    auto shown = [&] { return grid->Owner().GetInChildren<ArcLine>(); };

    At({3, 2}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    ASSERT_TRUE(shown());
    EXPECT_FALSE(shown()->Line()->IsEnabled()) << "its sign is enough if they will";
    EXPECT_EQ(shown()->end->transform.WorldPosition(), grid->WorldPointForCell(At({3, 2})));
    battle.heroes.ToggleCombo();
    ASSERT_TRUE(shown());
    EXPECT_TRUE(shown()->Line()->IsEnabled());
    EXPECT_EQ(shown()->Line()->colors, Gradient{Color(1, 0, 0, 1)});
    battle.heroes.ToggleCombo();
    At({2, 3}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_EQ(shown()->start->transform.WorldPosition(), grid->WorldPointForCell(At({2, 3})))
        << "the hero in front leads";
    At({7, 7}).AddElement(*guest);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    EXPECT_FALSE(shown());
    quib->Get<CombinationArcModule>()->SetEnabled(false);
    RunFrames(1);
    EXPECT_EQ(int(grid->Owner().AllInChildren<ArcLine>(Include::All).size()), before);
}

TEST_F(CombinationArcModuleTest, TheSignBeatsIfATargetEscapesTheJointAttack) {
    Object& arc = Object::Create("Arc");
    auto& line = arc.Add<ArcLine>(
        [&](ArcLine& line) { line.start = line.end = line.top = &Object::Create("Sign", &arc); });
    quib->Owner().Add<CombinationArcModule>([&](CombinationArcModule& module) { module.arc = &line; });
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    Place<MovingElement>({2, 3}).blocking = Blocking::Target;
    At({4, 2}).AddElement(*guest);
    auto isBeating = [&] {
        RunFrames(3);
        return grid->Owner().GetInChildren<ArcLine>()->top->transform.LocalScale().x > 1;
    };

    Plan(*guest, {{-1, 0}});
    EXPECT_FALSE(isBeating()) << "together they hit him, too";
    battle.ResetPlayerMovement();
    patterns[int(ActionPatternType::ComboAssist)].cells = {{.position = {0, 3}, .effect = &hit}};
    Plan(*guest, {{-1, 0}});
    EXPECT_TRUE(isBeating());
    battle.heroes.ToggleCombo();
    EXPECT_FALSE(isBeating()) << "now each hits alone";
}

TEST_F(CombinationArcModuleTest, TheArcEndsAboveTheSignOfABlowThatAwaitsAHero) {
    world.assets.SetFolder("content");
    Object& arc = Object::Create("Arc");
    auto& line = arc.Add<ArcLine>([&](ArcLine& line) {
        line.start = &Object::Create("Start", &arc);
        line.end = &Object::Create("End", &arc);
    });
    quib->Owner().Add<CombinationArcModule>([&](CombinationArcModule& module) {
        module.arc = &line;
        module.uiExtraOffset = 1;
    });
    Copy(*Assets::Get<Object>("interface/above-hero.json"), &guest->Owner());
    At({4, 2}).AddElement(*guest);
    Place<CellElement>({7, 7}).marks.MarkCell({3, 2}, {Object::Create("Mark"), MarkTag::Attack});
    auto end = [&] {
        RunFrames(2);
        return grid->Owner().GetInChildren<ArcLine>()->end->transform.WorldPosition();
    };

    Plan(*guest, {{-1, 0}});
    EXPECT_EQ(end(), grid->WorldPointForCell({3, 2}) + glm::vec3(0, 0, 1));
}

}  // namespace
}  // namespace quib
