/*
 * Lets the boss hide with his clones under glitches, opens these by hand and checks when he can be
 * hurt, when he strikes and when he comes out. Tests first mark destinations, since hiding needs
 * one per hider, then call Begin, which already hides him. From there EndTurn takes him from
 * pattern to pattern, while Open and Hit stand for what the heroes do in between. The glitch on
 * his own cell is his; the others belong to clones.
 */
#include "battle/enemies/bosses/duskvane/DuskvaneBossBehaviour.h"

#include "battle/enemies/bosses/BossTest.h"
#include "battle/grid/markers/MarkerElement.h"

namespace quib {
namespace {

using Pattern = DuskvaneContext::Pattern;

/// He starts at (3, 5), out of the heroes' reach, and has one clone.
class DuskvaneBossBehaviourTest : public BossTest {
protected:
    // Two different amounts, so the damage taken tells a strike (3) from a counter (7).
    static constexpr int attackDamage = 3, counterDamage = 7;

    void SetUp() override {
        BossTest::SetUp();
        grid->markTemplates.attackMarks = {{.minDamage = 1, .mark = &Object::Create("Mark")}};
        behaviour.cloneTemplate = &Template<BossPartElement>("Clone");
        behaviour.hideAreaSize = 1;
        // An area up to (7, 7) and partitions of 8 put the whole 8 x 8 board into one partition.
        behaviour.attackAreaMax = {7, 7};
        behaviour.attackPartitionSize = 8;
        behaviour.attackDamage = attackDamage;
        behaviour.counterSize = 1;
        behaviour.counterDamage = counterDamage;
        auto& glitch = Template<GlitchElement>("Glitch");
        // One hitpoint, so the single point of damage in Open is enough.
        glitch.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 1; });
        DuskvanePhase phase;
        phase.maxHitpoints = 1;
        phase.cloneCount = 1;
        phase.hideSpeed = {20, 30};
        phase.glitches = {&glitch};
        phase.attackSize = 14;
        phase.attacksPerPartition = 1;
        behaviour.phases = {phase};
        boss = &PlaceBoss({3, 5}, behaviour, 1000);
    }
    template <class T>
    static T& Template(const char* name) {
        Object& object = Object::Create(name);
        object.SetActive(false);
        return object.Add<T>();
    }
    // Adds to the markers that are already there; a second call doesn't replace the first.
    void MarkDestinations(std::initializer_list<glm::ivec2> places) {
        for (const glm::ivec2 place : places)
            At(place).AddElement(
                Object::Create("Marker", &grid->Owner()).Add<MarkerElement>([](auto& marker) {
                    marker.markerId = "Destination";
                }));
    }

    // The cast to a reference throws if the context is of another kind, so the test fails at once.
    DuskvaneContext& Context() { return dynamic_cast<DuskvaneContext&>(*boss->bossContext); }
    std::vector<Ref<GlitchElement>> Glitches() const { return battle.AllOf<GlitchElement>(); }
    bool IsHisOwn(const GlitchElement& glitch) const { return glitch.MainCell() == boss->MainCell(); }
    // Cleans the first glitch that fits, then gives the reaction 0.1 seconds to run. A glitch may
    // be gone or off the grid, hence the checks. If none fits, nothing is struck and only the time
    // passes.
    void Open(bool hisOwn) {
        for (const Ref<GlitchElement>& glitch : Glitches())
            if (glitch && glitch->MainCell() && IsHisOwn(*glitch) == hisOwn) {
                glitch->ReceiveAttack({.damage = 1, .damageType = DamageType::CleanOnly});
                break;
            }
        RunSeconds(0.1);
    }
    DamageResult Hit() { return boss->ReceiveAttack({.damage = 10, .attacker = quib}); }

    DuskvaneBossBehaviour behaviour;
    Ref<BossElement> boss;
};

TEST_F(DuskvaneBossBehaviourTest, HidesFarFromTheHeroesAndStrikesTheMarkedCells) {
    // Quib at (2, 2) is 1 step from (1, 2), while (0, 6) and (6, 1) are at least 5 steps from both
    // heroes. He and his clone are two hiders, so they must take these two.
    const glm::ivec2 near{1, 2}, far[] = {{0, 6}, {6, 1}};
    MarkDestinations({far[0], near, far[1]});
    Begin();
    ASSERT_EQ(Glitches().size(), 2u);
    for (const glm::ivec2 destination : far)
        EXPECT_TRUE(std::ranges::any_of(Glitches(), [&](const Ref<GlitchElement>& glitch) {
            // Exactly 1, as the marker fills its own cell and an area of 1 leaves its neighbours.
            return GridTraversal::ManhattanDistance(glitch->MainCell()->coords, destination) == 1;
        })) << destination.x;
    EXPECT_EQ(Hit(), DamageResult::Ignored);
    EndTurn();
    EXPECT_EQ(boss->marks.EnumerateMarks(MarkTag::Attack).size(), Context().attackLocations.size());
    // 8 x 8 cells; one listed twice would push the number above 64.
    EXPECT_EQ(Context().attackLocations.size(), 64u) << "each only once";
    EXPECT_EQ(HitpointsLost(*quib), 0);
    EndTurn();
    RunSeconds(1);
    EXPECT_EQ(HitpointsLost(*quib), attackDamage);
    EXPECT_EQ(HitpointsLost(*guest), attackDamage);
    EXPECT_EQ(boss->marks.EnumerateMarks(MarkTag::Attack).size(), 0u);
}

TEST_F(DuskvaneBossBehaviourTest, CanBeHurtOnceEachTimeHeIsFound) {
    MarkDestinations({{0, 6}, {6, 1}});
    Begin();
    // The clone is opened first to show that finding it doesn't expose him.
    Open(false);
    EXPECT_EQ(battle.AllOf<BossPartElement>().size(), 0u) << "that was the clone";
    EXPECT_EQ(Hit(), DamageResult::Ignored);
    Open(true);
    EXPECT_EQ(Hit(), DamageResult::Damaged);
    EXPECT_EQ(Hit(), DamageResult::Ignored);
    EndTurn();
    EXPECT_EQ(Glitches().size(), 2u) << "he has hidden again";
    // Only his own glitch is opened here; the clone and its glitch have to go with him.
    Open(true);
    RunSeconds(0.1);
    EXPECT_EQ(Glitches().size(), 0u) << "all are seen with him";
    EXPECT_EQ(battle.AllOf<BossPartElement>().size(), 0u);
}

TEST_F(DuskvaneBossBehaviourTest, IsNotHurtTwiceByAnAttackThatFindsHim) {
    MarkDestinations({{0, 6}, {6, 1}});
    Begin();
    // Unlike in Open, no time runs before the hit, so he is struck before he has appeared.
    // Appearing afterwards must not grant a second hit.
    for (const Ref<GlitchElement>& glitch : Glitches())
        if (IsHisOwn(*glitch)) glitch->ReceiveAttack({.damage = 1, .damageType = DamageType::CleanOnly});
    EXPECT_EQ(Hit(), DamageResult::Damaged);
    RunSeconds(0.1);  // meanwhile he appears
    EXPECT_EQ(Hit(), DamageResult::Ignored);
}

TEST_F(DuskvaneBossBehaviourTest, StrikesBackIfHeIsLeftDizzy) {
    MarkDestinations({{0, 6}, {6, 1}});
    Begin();
    Open(true);
    // He was found but not hit. The first turn passes without marks, the second marks the cells
    // around him, and the third strikes them and hides him again.
    EndTurn();
    EXPECT_EQ(boss->marks.EnumerateMarks(MarkTag::Attack).size(), 0u) << "he still is";
    EndTurn();
    EXPECT_EQ(Hit(), DamageResult::Ignored);
    const auto marks = boss->marks.EnumerateMarks(MarkTag::Attack);
    // He may hide in the corner (0, 7), where an area reaching one step can hold as few as three
    // cells, so the number isn't fixed.
    ASSERT_GE(marks.size(), 3u);
    // His own cell may be among the marks. If it comes first, the last mark is on another one.
    const Ref<Cell> beside =
        marks.front()->cell == boss->MainCell() ? marks.back()->cell : marks.front()->cell;
    beside->AddElement(*quib);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), counterDamage);
    EXPECT_EQ(HitpointsLost(*guest), 0);
    EXPECT_EQ(Glitches().size(), 2u);
}

TEST_F(DuskvaneBossBehaviourTest, ComesOutIfNobodyFindsHimButStrikesFirst) {
    using enum DuskvaneContext::Pattern;
    MarkDestinations({{0, 6}, {6, 1}});
    // Without damage the heroes lose nothing over the strikes of both cases.
    behaviour.attackDamage = 0;
    // One pattern per EndTurn. With 3 he comes out after Prepare, Attack and Spawn, and the second
    // Spawn hides him anew. With 4 the limit falls on the second Prepare, but he still carries out
    // the Attack announced there before the last Spawn hides him again.
    const struct {
        int maxHiddenRounds;
        std::vector<Pattern> expected;  // the last one already belongs to the next hiding
    } cases[] = {{3, {Prepare, Attack, Spawn, Spawn}}, {4, {Prepare, Attack, Spawn, Prepare, Attack, Spawn}}};
    for (const auto& one : cases) {
        behaviour.phases.front().maxHiddenRounds = one.maxHiddenRounds;
        Begin();
        for (const Pattern expected : one.expected) {
            EndTurn();
            EXPECT_EQ(int(Context().currentPattern), int(expected)) << one.maxHiddenRounds;
        }
        EXPECT_EQ(Context().hiddenRounds, 0);
        // Clears the field for the next case, whose Begin hides him from the start.
        for (const Ref<GlitchElement>& glitch : Glitches())
            glitch->Owner().DestroyNow();
    }
}

TEST_F(DuskvaneBossBehaviourTest, CrossingHidersDontBreakEachOthersGlitches) {
    // He and three clones make four hiders for four destinations, so none is spare. The places lie
    // close together and the layovers lengthen the ways, so that these can cross.
    MarkDestinations({{0, 4}, {0, 6}, {2, 6}, {4, 7}});
    behaviour.phases.front().cloneCount = 3;
    behaviour.phases.front().layoversWhenHiding = 3;
    Begin();
    for (int i = 0; i < 20; ++i) {
        // A glitch lost to another hider passing through would leave fewer than four.
        ASSERT_EQ(Glitches().size(), 4u) << i;
        Open(true);
        Hit();
        EndTurn();
    }
}

TEST_F(DuskvaneBossBehaviourTest, SaysWhyHeCantHide) {
    MarkDestinations({{0, 6}});
    Begin();
    // He and one clone need two destinations.
    EXPECT_EQ(TakeErrors(), "DuskvaneBossBehaviour: Not enough destinations (1 < 2)\n");
    MarkDestinations({{6, 1}});
    // An area of 0 leaves just the marker's own cell, which the marker fills.
    behaviour.hideAreaSize = 0;
    Begin();
    EXPECT_EQ(TakeErrors(), "DuskvaneBossBehaviour: Could not find free cell around destination (0, 6)\n");
    EXPECT_EQ(Glitches().size(), 0u);
}

}  // namespace
}  // namespace quib
