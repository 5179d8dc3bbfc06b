#include "app/WholeGameTest.h"
#include "battle/enemies/modules/MoodModule.h"
#include "battle/enemies/spawners/EggElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/elements/ElementPushing.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridTraversal.h"
#include "battle/grid/field/Holds.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/lighting/GridLighting.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "battle/hud/markers/UIIneffectiveHit.h"
#include "battle/hud/markers/UIPredictedEffect.h"
#include "game/catalog/BattleLevel.h"
#include "presentation/animation/SpriteAnimationPlayer.h"

namespace quib {
namespace {

/// Monsters with special abilities, as they ship, in the small levels for trying them out by hand.
class TrialMonstersTest : public WholeGameTest {
protected:
    void Enter(const std::string& path) {
        level.blueprint.path = path;
        ASSERT_NO_FATAL_FAILURE(StartInLevel(level));
        RunToDecision();
        run->RunFrames(30);
    }
    Battleground& Battle() { return Battleground::Current(); }
    void RunToDecision() {
        for (int frame = 0; frame < 3000 && Battle().CurrentPhase() != Phase::PlayerPlanification; ++frame)
            run->RunFrames(1);
    }
    void EndTurn() {
        Battle().EndPlayerMovement(true);
        RunToDecision();
    }

    /// All elements of this name on the field.
    std::vector<Ref<MovingElement>> All(std::string_view name) {
        std::vector<Ref<MovingElement>> found;
        for (const Ref<CellElement>& element : Battle().AllElements())
            if (auto* moving = dynamic_cast<MovingElement*>(element.Get());
                moving && moving->MainCell() && moving->Owner().Name() == name)
                found.push_back(moving);
        return found;
    }
    MovingElement& One(std::string_view name) { return *All(name).at(0); }
    void Put(MovingElement& element, glm::ivec2 coords, glm::ivec2 direction = {0, 0}) {
        Cell& cell = Battle().CurrentGrid()->CellAt(coords);
        for (const Ref<CellElement>& other : ToPooledList(cell.Elements()))
            if (other != &element) cell.RemoveElement(*other);
        cell.AddElement(element);
        if (direction != glm::ivec2(0)) element.SetDirection(direction);
    }
    static int Hitpoints(const CellElement& element) { return element.Hitpoints()->Hitpoints(); }
    static void Wake(const CellElement& element) { element.Proximity()->Activate(); }

    BattleLevel level;
};

TEST_F(TrialMonstersTest, DashingIntoPinsHurts) {
    Enter("levels/monsters/toys.json");
    PlayerElement& pellin = *Battle().ZendriPlayer();
    const int before = Hitpoints(pellin);
    One("Pincushion").ReceiveAttack({.damage = 10, .origin = &pellin, .attacker = &pellin});
    EXPECT_EQ(Hitpoints(pellin), before) << "a blow isn't a dash";
    One("Pincushion")
        .ReceiveAttack(
            {.damage = 10, .damageType = DamageType::Dash, .origin = &pellin, .attacker = &pellin});
    EXPECT_EQ(Hitpoints(pellin), before - 10);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, ThePotHidesBehindItsLidButNotFromBothSides) {
    Enter("levels/monsters/toys.json");
    MovingElement& pot = One("Potlid");
    PlayerElement& quib = *Battle().QuibPlayer();
    const glm::ivec2 place = pot.MainCell()->coords;
    const int before = Hitpoints(pot);
    const ElementAttack blow{.damage = 10, .origin = &quib, .attacker = &quib};
    auto isShieldedFrom = [&](glm::ivec2 side) {
        Put(quib, place + side);
        quib.gamepad.OnRotate(-side);
        quib.gamepad.OnRotateEnd();
        run->RunFrames(30);
        return pot.Owner().GetInChildren<UIIneffectiveHit>(Include::All)->ShouldBeVisible();
    };
    EXPECT_FALSE(isShieldedFrom({0, 1}));
    EXPECT_TRUE(isShieldedFrom({0, -1}));
    pot.SetDirection({0, -1});
    pot.ReceiveAttack(blow);
    EXPECT_EQ(Hitpoints(pot), before);
    pot.SetDirection({0, 1});
    pot.ReceiveAttack(blow);
    EXPECT_EQ(Hitpoints(pot), before - 10);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, TheBouncerThrowsBackACratePushedIntoHisFace) {
    Enter("levels/monsters/toys.json");
    MovingElement &crate = One("Old crate"), &bouncer = One("Bouncer");
    PlayerElement& quib = *Battle().QuibPlayer();
    const PushConfig push{.weight = crate.weight, .distance = 4, .speed = 14};
    auto pushed = [&](glm::ivec2 looksTo) {
        Put(bouncer, {7, 2}, looksTo);
        Put(crate, {5, 2});
        run->RunFrames(1);
        const RoutineHandle pushing = quib.Start(ElementPushing::Push(&crate, &quib, push, {1, 0}));
        for (int frame = 0; frame < 300 && pushing.IsRunning(); ++frame)
            run->RunFrames(1);
        return crate.MainCell()->coords.x;
    };
    EXPECT_EQ(pushed({1, 0}), 6) << "from behind it only bumps into him";
    EXPECT_LE(pushed({-1, 0}), 3);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, SmallDollsComeOutOfTheBigOne) {
    Enter("levels/monsters/toys.json");
    MovingElement& doll = One("Doll");
    Wake(doll);
    EndTurn();
    EXPECT_EQ(All("Small doll").size(), 0u);
    doll.ReceiveAttack({.damage = 10});
    EndTurn();
    ASSERT_EQ(All("Small doll").size(), 1u);
    One("Small doll").MainCell()->RemoveElement(One("Small doll"));
    doll.ReceiveAttack({.damage = 10});
    EndTurn();
    EXPECT_EQ(All("Small doll").size(), 2u);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, PuddlingsBurstWhereverTheyDieAndFillDryHoles) {
    Enter("levels/monsters/quandril.json");
    const std::vector<Ref<MovingElement>> puddlings = All("Puddling");
    Grid& grid = *Battle().CurrentGrid();
    auto isWet = [&](glm::ivec2 coords) { return Holds(grid.CellAt(coords), ElementKind::Goo); };
    const glm::ivec2 hole{6, 1};
    ASSERT_TRUE(Holds(grid.CellAt(hole), ElementKind::Spawner) && !isWet(hole));
    Put(*puddlings[0], {8, 0});  // its last step doesn't lead towards the hole
    Wake(*puddlings[0]);
    EndTurn();
    run->RunFrames(60);
    EXPECT_TRUE(isWet(hole));
    EXPECT_EQ(All("Puddling").size(), 1u);
    PlayerElement& quib = *Battle().QuibPlayer();
    const glm::ivec2 place = quib.MainCell()->coords + glm::ivec2(0, 1);
    Put(*puddlings[1], place);
    const int before = Hitpoints(quib);
    puddlings[1]->ReceiveAttack({.damage = 10, .origin = &quib, .attacker = &quib});
    run->RunFrames(60);
    EXPECT_EQ(Hitpoints(quib), before - 5) << "he is splashed";
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, TheTeapotIsGoodToFriendAndFoe) {
    Enter("levels/monsters/tea.json");
    for (const Ref<MovingElement>& other : All("Woolly"))
        other->MainCell()->RemoveElement(*other);
    MovingElement &teapot = One("Teapot"), &chomper = One("Chomper");
    PlayerElement& quib = *Battle().QuibPlayer();
    const glm::ivec2 place = teapot.MainCell()->coords;
    Put(chomper, place + glm::ivec2(-1, 0));
    Put(quib, place + glm::ivec2(0, 1));
    for (CellElement* hurt : {static_cast<CellElement*>(&teapot), static_cast<CellElement*>(&chomper),
                              static_cast<CellElement*>(&quib)})
        hurt->Hitpoints()->Container().Damage({.damage = 15});
    const int ofTeapot = Hitpoints(teapot), ofChomper = Hitpoints(chomper);
    Wake(teapot);
    chomper.Proximity()->Deactivate();
    chomper.Proximity()->SetEnabled(false);  // so that he stays asleep
    EndTurn();                               // the teapot has started to boil
    const int ofHeroes = Hitpoints(quib);
    EXPECT_FALSE(teapot.marks.EnumerateMarks(MarkTag::Attack).empty());
    EndTurn();
    EXPECT_EQ(Hitpoints(teapot), ofTeapot + 10);
    EXPECT_EQ(Hitpoints(chomper), ofChomper + 10);
    EXPECT_EQ(Hitpoints(quib), ofHeroes + 10);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, TheKnitterShieldsTheMonstersOnHerThread) {
    Enter("levels/monsters/tea.json");
    MovingElement &knitter = One("Knitter"), &woolly = One("Woolly");
    const int before = Hitpoints(woolly);
    Wake(knitter);
    EndTurn();
    EXPECT_FALSE(ShieldBuff::Of(woolly));
    run->RunFrames(30);
    ASSERT_TRUE(Foresight::Of(woolly));
    EXPECT_EQ(Foresight::Of(woolly)->shieldAfterTurn, 10) << "the plan shows whom she will shield";
    EndTurn();
    ASSERT_TRUE(ShieldBuff::Of(woolly));
    woolly.ReceiveAttack({.damage = 10});
    EXPECT_EQ(Hitpoints(woolly), before) << "the shield has taken it";
    run->RunFrames(1);
    woolly.ReceiveAttack({.damage = before});
    run->RunFrames(200);
    EXPECT_TRUE(All("Woolly").empty() && All("Knitter").empty()) << "one thread";
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, StunnedMonstersLookStunned) {
    Enter("levels/monsters/tea.json");
    MovingElement& woolly = One("Woolly");
    Wake(woolly);
    const auto& mood = *woolly.Get<MoodModule>();
    const auto& look = *woolly.Owner().GetInChildren<SpriteAnimationPlayer>();
    const auto isShown = [&] { return look.IsIdle(mood.stunned.down) || look.IsIdle(mood.stunned.up); };
    EXPECT_FALSE(isShown());
    woolly.ReceiveAttack({.damage = 1, .damageType = DamageType::Stun});
    EXPECT_TRUE(isShown());
    EndTurn();
    EndTurn();
    EXPECT_FALSE(isShown());
}

TEST_F(TrialMonstersTest, GhostsAboutToBeWashedHaveASignEvenInTheDark) {
    Enter("levels/monsters/ghost.json");
    Battle().CurrentGrid()->Owner().Add<GridLighting>();
    const std::vector<Ref<MovingElement>> ghosts = All("Ghost");
    PlayerElement &quib = *Battle().QuibPlayer(), &yvrett = *Battle().ZendriPlayer();
    Put(One("Chomper"), quib.MainCell()->coords + glm::ivec2(1, 0));
    Put(*ghosts[0], yvrett.MainCell()->coords + glm::ivec2(1, 0));
    quib.gamepad.OnMove({1, 0});
    quib.gamepad.OnMoveEnd();
    run->RunFrames(60);
    EXPECT_FALSE(ghosts[0]->UIVisible());
    auto isWashed = [](const MovingElement& ghost) {
        return ghost.Owner().Find("Above head/Washed")->Get<UIPredictedEffect>()->ShouldBeVisible();
    };
    EXPECT_TRUE(isWashed(*ghosts[0]));
    EXPECT_FALSE(isWashed(*ghosts[1]));
    Battle().EndPlayerMovement();
    RunToDecision();
    EXPECT_FALSE(ghosts[0] && ghosts[0]->MainCell());
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, TheCuckoosEggHitsTheHeroOrHatchesIfHeHasLeft) {
    Enter("levels/monsters/clock.json");
    PlayerElement &quib = *Battle().QuibPlayer(), &tessik = *Battle().ZendriPlayer();
    MovingElement& cuckoo = One("Cuckoo");
    for (const char* others : {"Sheep", "Chomper"})
        for (const Ref<MovingElement>& other : All(others))
            other->MainCell()->RemoveElement(*other);
    const glm::ivec2 place = cuckoo.MainCell()->coords - glm::ivec2(4, 0);
    Put(quib, place);
    Put(tessik, {0, 2});
    Wake(cuckoo);
    const int before = Hitpoints(quib);
    auto eggs = [&] {
        return std::ranges::count_if(Battle().AllElements(), [](const Ref<CellElement>& one) {
            return one && one->MainCell() && one->Is(ElementKind::Egg);
        });
    };
    EndTurn();  // it aims
    EXPECT_EQ(Hitpoints(quib), before);
    EndTurn();
    EXPECT_EQ(Hitpoints(quib), before - 10);
    EXPECT_EQ(eggs(), 0);
    EndTurn();  // it aims again
    Put(quib, place - glm::ivec2(0, 1));
    EndTurn();
    EXPECT_EQ(Hitpoints(quib), before - 10);
    EXPECT_EQ(eggs(), 1);
    EndTurn();
    EXPECT_EQ(eggs(), 0);
    EXPECT_EQ(All("Skitter").size(), 1u);
    EXPECT_EQ(run->TakeErrors(), "");
}

TEST_F(TrialMonstersTest, AShadowGoesWithItsMonsterAsSoonAsItIsDrivenOut) {
    Enter("levels/monsters/time.json");
    MovingElement& chomper = One("Chomper");
    const glm::ivec2 before = chomper.MainCell()->coords;
    chomper.ReceiveAttack({.damage = 10});
    run->RunFrames(5);
    EndTurn();
    EXPECT_NE(chomper.MainCell()->coords, before);
    EXPECT_EQ(GridTraversal::ManhattanDistance(chomper, One("Shadow")), 1);
}

TEST_F(TrialMonstersTest, ASheepSleepsWhereOthersStandTogether) {
    Enter("levels/monsters/clock.json");
    const auto sheep = All("Sheep"), chompers = All("Chomper");
    const Ref<MovingElement> cuckoo = &One("Cuckoo");
    cuckoo->MainCell()->RemoveElement(*cuckoo);
    sheep[1]->MainCell()->RemoveElement(*sheep[1]);
    Put(*chompers[0], {8, 1});
    Put(*chompers[1], {8, 4});
    for (const Ref<MovingElement>& one : chompers)
        one->Proximity()->SetEnabled(false);
    Put(*sheep[0], {5, 2});
    Wake(*sheep[0]);
    EndTurn();
    EXPECT_TRUE(sheep[0]->Proximity()->IsAlerted()) << "it can't sleep alone";
    EXPECT_LT(sheep[0]->MainCell()->coords.x, 5) << "and goes for the heroes";
    Put(*chompers[1], {8, 2});
    EndTurn();
    EndTurn();
    EXPECT_FALSE(sheep[0]->Proximity()->IsAlerted());
    EXPECT_EQ(run->TakeErrors(), "");
}

}  // namespace
}  // namespace quib
