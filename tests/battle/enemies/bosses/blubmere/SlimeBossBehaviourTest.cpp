/*
 * Checks a boss who sets regions of the floor on fire: two at once on his first turn, then one
 * after another, each marked a turn before it burns. SetUp gives him four small regions, a mark
 * and a fire to copy. The tests compare sorted lists of marked and burning cells after each turn,
 * so the order in which cells are handled doesn't matter.
 */
#include "battle/enemies/bosses/blubmere/SlimeBossBehaviour.h"

#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/blubmere/DragonFireElement.h"

namespace quib {
namespace {

// Does nothing with the signal; being able to receive it is what makes the boss spare its cell.
class FloorButton : public CellElement, public ISignalRecipient<EnableSwitchSignal> {
public:
    void Receive(EnableSwitchSignal&) override {}
    BOOST_DESCRIBE_CLASS(FloorButton, (CellElement), (), (), ())
};
REGISTER_COMPONENT(FloorButton)

/// Four regions of two cells each, far from the heroes.
class SlimeBossBehaviourTest : public BossTest {
protected:
    void SetUp() override {
        BossTest::SetUp();
        Object& fire = Object::Create("Fire");
        // Switched off, so that the pattern itself doesn't burn and only its copies do.
        fire.SetActive(false);
        fire.Add<DragonFireElement>([](DragonFireElement& fire) { fire.burnTurns = 2; });
        behaviour.attackMark = &Object::Create("Mark");
        // Each region is given by two opposite corners. The second names the right one first, so
        // the corners have to be put in order before the cells are walked.
        behaviour.attackRegions = {
            {{0, 0}, {1, 0}}, {{4, 0}, {3, 0}}, {{0, 4}, {1, 4}}, {{3, 4}, {4, 4}}};  // the second is turned
        behaviour.attackCenter = {3, 7};
        behaviour.phases.emplace_back();
        behaviour.phases[0].maxHitpoints = 1;
        behaviour.phases[0].attackFire = &fire;
        boss = &PlaceBoss({3, 7}, behaviour);
    }
    using Places = std::vector<std::pair<int, int>>;
    // Reads the marks of the boss alone, so those of the heroes can't get in.
    Places Marked() const {
        Places places;
        for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
            places.push_back({mark->cell->coords.x, mark->cell->coords.y});
        return Sorted(places);
    }
    Places Burning() const {
        Places places;
        for (const Ref<DragonFireElement>& fire : battle.AllOf<DragonFireElement>())
            places.push_back({fire->MainCell()->coords.x, fire->MainCell()->coords.y});
        return Sorted(places);
    }
    static Places Sorted(Places places) {
        std::ranges::sort(places);
        return places;
    }

    SlimeBossBehaviour behaviour;
    Ref<BossElement> boss;
};

TEST_F(SlimeBossBehaviourTest, BurnsTwoPartsWithoutAWarningAndThenOneAfterTheOtherWithOne) {
    const Places first{{0, 0}, {1, 0}}, second{{3, 0}, {4, 0}}, third{{0, 4}, {1, 4}}, fourth{{3, 4}, {4, 4}},
        none;
    Begin();
    // The second and the fourth region burn after his first turn, before any mark was shown.
    EXPECT_EQ(Burning(), (Places{{3, 0}, {3, 4}, {4, 0}, {4, 4}}));
    // Region n, counted from 0, is marked in turn 2n and burns in turn 2n + 1. Four regions take
    // eight turns, and the ninth begins again with the first. A fire is gone by the turn that
    // marks the next region.
    const struct {
        Places marked, burning;
    } turns[] = {{first, none}, {none, first},  {second, none}, {none, second}, {third, none},
                 {none, third}, {fourth, none}, {none, fourth}, {first, none}};
    for (const auto& turn : turns) {
        EndTurn();
        EXPECT_EQ(Marked(), turn.marked) << &turn - turns;
        EXPECT_EQ(Burning(), turn.burning) << &turn - turns;
    }
}

TEST_F(SlimeBossBehaviourTest, SparesButtonsAndBlockedCellsAndDoesntMarkHoles) {
    behaviour.attackBlocking = Blocking::BigAttack;
    // Four cells, each a different case: (0, 0) has the button, (0, 1) is blocked, (1, 0) is
    // switched off and (1, 1) is free.
    behaviour.attackRegions[0] = {{0, 0}, {1, 1}};
    Place<FloorButton>({0, 0});
    Place<CellElement>({0, 1}).blocking = Blocking::BigAttack;
    At({1, 0}).enabled = false;
    Begin();
    EndTurn();
    EXPECT_EQ(Marked(), (Places{{1, 1}}));
    EndTurn();
    // The cell that is switched off gets no mark but does burn, whereas the button and the blocked
    // cell are spared both times.
    EXPECT_EQ(Burning(), (Places{{1, 0}, {1, 1}}));
}

TEST_F(SlimeBossBehaviourTest, CallsNobodyIntoThePartThatWillBurn) {
    Object& guests = Object::Create("Guest");
    guests.SetActive(false);
    guests.Add<EnemyElement>();
    behaviour.phases[0].monsterSpawnCount = 5;
    behaviour.phases[0].spawnElements = {&guests};
    // Covers rows 0 to 4 over the whole width, so only the rows above are left for new monsters.
    behaviour.attackRegions[0] = {{0, 0}, {7, 4}};
    Begin();
    EndTurn();
    const auto monsters = battle.AllOf<EnemyElement>();
    // The five he calls and the boss himself, who stands in row 7 and passes the check below as
    // well.
    ASSERT_EQ(monsters.size(), 6u);
    for (const Ref<EnemyElement>& monster : monsters)
        EXPECT_GT(monster->MainCell()->coords.y, 4);
}

TEST_F(SlimeBossBehaviourTest, HisFiresGoOutWithHim) {
    Begin();
    // Takes all his 90 hitpoints while the four fires of his first turn are still burning.
    boss->ReceiveAttack({.damage = 90});
    RunToDecision();
    EXPECT_EQ(Burning(), Places());
    EXPECT_EQ(end.hasWon, true);
}

}  // namespace
}  // namespace quib
