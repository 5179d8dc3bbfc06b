/*
 * Plays the boss turn by turn and checks where he stands, when he aims and what he throws onto the
 * field. The fixture sets up one phase and places him; a test then changes that phase, calls Begin
 * and steps on with EndTurn. What he did is read from the battle itself, from his attack marks and
 * from the cubes counted by weight, so a wrong order of actions shows as a wrong side or number.
 */
#include "battle/enemies/bosses/cogwyn/CogwynBossBehaviour.h"

#include "battle/enemies/bosses/BossTest.h"

namespace quib {
namespace {

using Sequence = CogwynPhase::PatternSequence;

/// He starts at the left edge, and turns the corner at (0, 7).
class CogwynBossBehaviourTest : public BossTest {
protected:
    // The regular gift is a medium cube and the exploding one a light cube, so CountCubes can tell
    // them apart. Tests still change the phase after he has been placed, so its settings must not
    // be read for good before Begin.
    void SetUp() override {
        BossTest::SetUp();
        behaviour.leftPosition = {0, 4};
        behaviour.leftRange = 1;
        behaviour.rightPosition = {3, 7};
        behaviour.rightRange = 1;
        behaviour.attackMark = &Object::Create("Mark");
        behaviour.explodingMarkColor = Color(1, 0, 0, 1);
        behaviour.regularCube = &MakeCube(WeightClass::MediumCube);
        behaviour.explodingCube = &MakeCube(WeightClass::LightCube);
        behaviour.attackLanes = 2;
        behaviour.pushConfig = {.weight = WeightClass::MediumCube, .distance = 2, .speed = 20};
        behaviour.explodingPushRange = {1, 1};
        Phase().maxHitpoints = 1;
        Phase().cubeSpawnCount = 1;
        boss = &PlaceBoss({0, 4}, behaviour);
    }
    // Makes a template. It stays inactive, and the tests rely on it not being counted: Look starts
    // at 0 gifts.
    MovingElement& MakeCube(WeightClass weight) {
        Object& object = Object::Create("Cube");
        object.SetActive(false);
        return object.Add<MovingElement>([=](MovingElement& cube) { cube.weight = weight; });
    }
    // Adds the phase on the first call and hands out the same one later, so SetUp and the tests
    // edit one phase.
    CogwynPhase& Phase() {
        if (behaviour.phases.empty()) behaviour.phases.emplace_back();
        return behaviour.phases.front();
    }

    int CountCubes(WeightClass weight) const {
        return int(std::ranges::count(battle.AllOf<MovingElement>(), weight,
                                      [](const Ref<MovingElement>& one) { return one->weight; }));
    }
    /// His side, "!" if he aims, and the numbers of gifts and monsters: "left! 1 0".
    std::string Look() const {
        // Any column but 0 reads as "top". He is an enemy himself, hence the - 1 for the monsters.
        const bool isAiming = !boss->marks.EnumerateMarks(MarkTag::Attack).empty();
        return std::string(boss->MainCell()->coords.x == 0 ? "left" : "top") + (isAiming ? "! " : " ") +
               std::to_string(CountCubes(WeightClass::MediumCube)) + " " +
               std::to_string(battle.AllOf<EnemyElement>().size() - 1);
    }

    CogwynBossBehaviour behaviour;
    Ref<BossElement> boss;
};

// The turns hold the Look before each EndTurn, so the first entry is the state right after Begin.
struct Cycle {
    Sequence sequence;
    std::vector<std::string> turns;
};

class CogwynCycleTest : public CogwynBossBehaviourTest, public testing::WithParamInterface<Cycle> {};

TEST_P(CogwynCycleTest, DrivesAimsGivesAndCallsInItsOwnOrder) {
    Object& monster = Object::Create("Soldier");
    monster.SetActive(false);
    monster.Add<EnemyElement>();
    Phase().spawnElements = {&monster};
    Phase().monsterSpawnCount = 1;
    Phase().sequence = GetParam().sequence;
    Begin();
    for (const std::string& expected : GetParam().turns) {
        EXPECT_EQ(Look(), expected);
        EndTurn();
    }
}

// In the first cycle he moves and aims, throws, then calls. That takes three turns, so the fourth
// look shows him aiming from the other side, with the first gift and monster still there. In the
// last cycle calling and aiming share a turn, so it is two turns long, and the third look already
// has a second monster.
INSTANTIATE_TEST_SUITE_P(Sequences, CogwynCycleTest,
                         testing::Values(Cycle{Sequence::MovePrepareThenAttackThenSpawn,
                                               {"top! 0 0", "top 1 0", "top 1 1", "left! 1 1", "left 2 1"}},
                                         Cycle{Sequence::PrepareThenAttackMoveThenSpawn,
                                               {"left! 0 0", "top 1 0", "top 1 1", "top! 1 1", "left 2 1"}},
                                         Cycle{Sequence::SpawnPrepareThenAttackMove,
                                               {"left! 0 1", "top 1 1", "top! 1 2", "left 2 2"}}));

TEST_F(CogwynBossBehaviourTest, GiftsStopAtTheEndOfTheirMarks) {
    Phase().cubeSpawnCount = 2;
    Phase().sequence = Sequence::PrepareThenAttackMoveThenSpawn;
    Begin();
    // A push of 2 from x = 0 ends at x = 2, so the marks in that column show where gifts should
    // stop. They are collected before EndTurn, as the attack removes the marks.
    std::vector<glm::ivec2> ends;
    for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
        if (const glm::ivec2 coords = mark->cell->coords; coords.x == 2) ends.push_back(coords);
    ASSERT_EQ(ends.size(), 2u);
    EndTurn();
    for (const glm::ivec2 end : ends)
        EXPECT_EQ(At(end).ElementCount(), 1) << end.y;
}

TEST_F(CogwynBossBehaviourTest, AGiftThatDoesNotGetOntoTheFieldIsGone) {
    Phase().sequence = Sequence::PrepareThenAttackMoveThenSpawn;
    // A wall along x = 1 stops a gift from x = 0 at its first step, whichever lane it takes.
    for (int y = 0; y < 8; ++y)
        Place<CellElement>({1, y});
    Begin();
    EndTurn();
    EXPECT_EQ(Look(), "top 0 0");
}

TEST_F(CogwynBossBehaviourTest, EverySecondTimeOneOfTheGiftsTicks) {
    Phase().cubeSpawnCount = 5;  // more than there are lanes
    Phase().explosiveSpawnFraction = 0.5f;
    Begin();
    EXPECT_EQ(TakeErrors(), "Cogwyn Boss: Spawn count cannot be bigger than available lanes (5 > 2)\n");
    // Totals since the start, as gifts stay on the field. Two are thrown each time, one per lane:
    // the first attack adds 2 and 0, the second 1 and 1, the third 2 and 0.
    const struct {
        int gifts, ticking;
    } attacks[] = {{2, 0}, {3, 1}, {5, 1}};
    for (const auto& attack : attacks) {
        // Earlier ticking gifts are still counted, so a total above this number means that the
        // coming attack holds a new one.
        const int before = CountCubes(WeightClass::LightCube);
        bool isWarned = false;
        for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
            isWarned |= mark->color == behaviour.explodingMarkColor;
        EndTurn();
        EXPECT_EQ(CountCubes(WeightClass::MediumCube), attack.gifts);
        EXPECT_EQ(CountCubes(WeightClass::LightCube), attack.ticking);
        EXPECT_EQ(isWarned, attack.ticking > before) << "its way has a colour of its own";
        // Two more turns bring him back to aiming.
        EndTurn();
        EndTurn();
    }
}

}  // namespace
}  // namespace quib
