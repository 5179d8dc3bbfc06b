/*
 * Foresight tells what the planned turn will do to an element before it happens. The tests plan a
 * turn, let a few frames pass so that the outcomes can arrive, and read them with Foresight::Of.
 * Some then end the turn and compare what really happens, while others listen to battle events to
 * hurt or move Quib at a chosen moment of the turn.
 */
#include "battle/flow/foresight/Foresight.h"

#include <sys/resource.h>

#include "battle/flow/HeroTest.h"
#include "battle/flow/effects/CE_Vorn_assist.h"
#include "battle/flow/heroes/MirelleActionPattern.h"

namespace quib {
namespace {

class ForesightTest : public HeroTest {
protected:
    void SetUp() override {
        HeroTest::SetUp();
        battle.Owner().Add<Foresight>([&](Foresight& foresight) { foresight.stopMark = &stopMark; });
    }
    MovingElement& PlaceCrate(glm::ivec2 coords) {
        auto& crate = Object::Create("Crate", &grid->Owner()).Add<MovingElement>([](MovingElement& crate) {
            crate.weight = WeightClass::Medium;
            crate.blocking = Blocking::Attack | Blocking::Target;
            // The module is added within the crate's initializer, so the crate has its hitpoints
            // from the start.
            crate.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
        });
        At(coords).AddElement(crate);
        return crate;
    }

    Object& stopMark = Object::Create("Stop");
};

TEST_F(ForesightTest, KnowsWherePushedElementsStopAndWhatTheyHit) {
    CE_Vorn_assist push;
    // From (2, 4) a push of 3 would end at (2, 7), where the second crate stands. The first one
    // therefore stops at (2, 6), and the bump costs the second one 4 hitpoints.
    push.push = {{.weight = WeightClass::Medium, .distance = 3, .speed = 20, .bumpDamage = 4}};
    patterns[0].cells = {{.position = {0, 1}, .effect = &push}};
    MovingElement &pushed = PlaceCrate({2, 4}), &struck = PlaceCrate({2, 7}), &other = PlaceCrate({5, 5});
    EXPECT_FALSE(Foresight::Of(pushed));
    Plan(*quib, {{0, 1}});
    RunFrames(3);
    EXPECT_EQ(pushed.MainCell(), &At({2, 4})) << "it hasn't happened yet";
    for (MovingElement* one : {&pushed, &struck, &other})
        ASSERT_TRUE(Foresight::Of(*one));
    // Copies are taken because the turn is played out below, and its results are held against what
    // was foreseen before it.
    const ElementOutcome outcomes[] = {*Foresight::Of(pushed), *Foresight::Of(struck), *Foresight::Of(other)};
    EXPECT_EQ(outcomes[0].place, glm::ivec2(2, 6));
    EXPECT_EQ(outcomes[1].lost, 4);
    EXPECT_FALSE(outcomes[2].isStruck);
    ASSERT_EQ(At({2, 6}).Marks().size(), 1u);

    EndTurn();
    int i = 0;
    for (MovingElement* one : {&pushed, &struck, &other}) {
        EXPECT_EQ(one->MainCell()->coords, outcomes[i].place);
        EXPECT_EQ(10 - one->Hitpoints()->Hitpoints(), outcomes[i].lost);
        ++i;
    }
    EXPECT_TRUE(At({2, 6}).Marks().empty());
}

TEST_F(ForesightTest, KnowsWhatABlowDuringTheMonstersTurnWillDo) {
    MirelleActionPattern late;
    // The guest's blow hits the same cells as the usual pattern and differs only in when it falls.
    late.cells = patterns[0].cells;
    guestProfile.actionPatterns[0] = &late;
    MovingElement& struck = PlaceCrate({6, 7});
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    RunFrames(5);
    ASSERT_TRUE(Foresight::Of(struck));
    EXPECT_EQ(Foresight::Of(struck)->lost, hit.damage);
}

TEST_F(ForesightTest, AHeroWithNobodyLeftToStrikeShowsNoAttack) {
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    for (PlayerActionPattern& pattern : patterns)
        pattern.requireTarget = true;
    PlaceCrate({4, 4}).Hitpoints()->Container().ignoresDeathLock = true;
    // One hit takes all 10 hitpoints of the crate, so whoever strikes second finds no target,
    // which his pattern requires.
    hit.damage = 10;
    const auto marks = [](const PlayerElement& hero) {
        return hero.marks.EnumerateMarks(MarkTag::Attack).size();
    };
    // She walks from (6, 6) to (5, 4) and faces the crate at (4, 4) from the right. Quib later
    // walks to (3, 4) and faces it from the left.
    Plan(*guest, {{0, -1}, {0, -1}, {-1, 0}});
    RunFrames(5);
    EXPECT_EQ(marks(*guest), 1);
    Plan(*quib, {{0, 1}, {0, 1}, {1, 0}});
    RunFrames(5);
    EXPECT_EQ(marks(*guest), 1) << "he is first";
    EXPECT_EQ(marks(*quib), 0);
}

TEST_F(ForesightTest, AHeroWhoRunsToTheExitIsNotShownAsStruck) {
    struct Exit : Tracked {
        // Quib is taken to the corner after the hazards, and the level is completed if victory can
        // be claimed. His leaving the turn this way must not count as a blow.
        Routine Open() {
            MovingElement& hero = *Battle().QuibPlayer();
            hero.CurrentGrid()->CellAt({7, 7}).AddElement(hero);
            if (Battle().ClaimVictory()) Battleground::Current().CompleteLevel(nullptr);
            return {};
        }
    } exit;
    battle.OnAfterHazards.Subscribe(&exit, &Exit::Open);
    Plan(*quib, {{0, 1}});
    RunFrames(5);
    ASSERT_TRUE(Foresight::Of(*quib));
    EXPECT_FALSE(Foresight::Of(*quib)->isStruck);
}

/// He walks into goo, for example, while somebody else catches the shot.
TEST_F(ForesightTest, AMarkedCellWhoseHeroIsOnlyHurtInHisOwnTurnIsSafe) {
    // Quib's cell is marked for an attack, but he is hurt right after the players' part of the
    // turn, and the mark is withdrawn after the hazards without a shot.
    struct Archer : Tracked {
        Routine HurtHero() {
            Battle().QuibPlayer()->ReceiveAttack({.damage = 5, .origin = self, .attacker = self});
            return {};
        }
        Routine PutBowAway() {
            self->marks.ClearMarks();
            return {};
        }
        CellElement* self;
    } archer;
    archer.self = &Place<CellElement>({4, 4});
    archer.self->marks.MarkCell({2, 2}, {.mark = stopMark, .tag = MarkTag::Attack, .color = Color()});
    battle.OnAfterPlayerResolution.Subscribe(&archer, &Archer::HurtHero);
    battle.OnAfterHazards.Subscribe(&archer, &Archer::PutBowAway);
    battle.heroes.ChooseAndMarkAttacks(nullptr);
    RunFrames(5);
    ASSERT_TRUE(Foresight::Of(*quib));
    EXPECT_TRUE(Foresight::Of(*quib)->isStruck);
    // The turn is never ended here, so the mark vanishes because of what was foreseen, although
    // Quib is foreseen to be struck.
    EXPECT_TRUE(archer.self->marks.EnumerateMarks(MarkTag::Attack).empty());
}

TEST_F(ForesightTest, WhereTheSystemMakesNoCopiesOnlyTheMarksOfTheAttacksAreSeen) {
#if defined(__has_feature)
#if __has_feature(undefined_behavior_sanitizer)
    GTEST_SKIP() << "the sanitizer opens files to look at memory, too";
#endif
#endif
    rlimit usual;
    getrlimit(RLIMIT_NOFILE, &usual);
    // With a soft limit of 0 no new file descriptor can be opened. The hard limit stays as it was,
    // because the soft one can only be raised again up to it.
    const rlimit none{0, usual.rlim_max};
    setrlimit(RLIMIT_NOFILE, &none);
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
    MovingElement& struck = PlaceCrate({2, 4});
    Plan(*quib, {{0, 1}});
    RunFrames(5);
    EXPECT_FALSE(Foresight::Of(struck));
    EXPECT_EQ(At({2, 4}).Marks().size(), 1u);
    // The limit holds for the whole process, so it must be restored before the test ends. A fatal
    // assertion further up would return too early and leave it at 0 for later tests.
    setrlimit(RLIMIT_NOFILE, &usual);
    EndTurn();
    EXPECT_LT(struck.Hitpoints()->Hitpoints(), 10);
}

}  // namespace
}  // namespace quib
