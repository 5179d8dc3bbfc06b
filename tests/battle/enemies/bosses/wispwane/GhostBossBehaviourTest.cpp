/*
 * Follows a boss who brings minions, marks lanes and strikes them, and who can be hurt only for
 * some turns after enough bells have been rung. A bell signals a transmitter, whose triggers count
 * towards opening her, and a heavy enough hit takes her to a next stage with bells of its own.
 * Tests adjust behaviour, place her and her bells, and call Begin, after which each EndTurn moves
 * her on.
 */
#include "battle/enemies/bosses/wispwane/GhostBossBehaviour.h"

#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/InvisibleBossPhaseTrigger.h"
#include "battle/enemies/bosses/signals/BossSignalTransmitterElement.h"
#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"
#include "battle/enemies/bosses/wispwane/WispmaidBossElement.h"
#include "battle/enemies/spawners/SpawnerElement.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

using Pattern = GhostBossContext::Pattern;

/// She floats above (3, 7), and both of her bells have to be rung.
class GhostBossBehaviourTest : public BossTest {
protected:
    void SetUp() override {
        BossTest::SetUp();
        grid->markTemplates.attackMarks = {{.mark = &Object::Create("Mark")}};
        Object& minion = Object::Create("Minion");
        minion.SetActive(false);
        minion.Add<EnemyElement>();
        AddHitpoints(minion);
        behaviour.minionElement = &minion;
        // Even with a limit of 0 one minion is there after Begin, so tests that don't set a limit
        // still count 1.
        behaviour.spawnLimits = {{.element = &minion, .spawnLimit = 0}};
        behaviour.minionsSpawnFrontBossDistance = 0;
        behaviour.attackDamage = 20;
        behaviour.bossYAttackRange = {2, 2};
        // The two stages get the ids 1 and 2 as the list grows. A single hit of 40 is enough to
        // reach the second one, at 0.6.
        for (const float limit : {1.0f, 0.6f}) {
            GhostBossPhase& phase = behaviour.phases.emplace_back();
            phase.maxHitpoints = limit;
            phase.id = int(behaviour.phases.size());
            phase.numberOfAttacks = 2;
            phase.triggerNumberForHit = 2;
            phase.vulnerabilityTurns = 2;
            phase.bossXAttackRange = {0, 7, 6};
        }
    }
    static void AddHitpoints(Object& object) {
        object.Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    }
    // Kept out of SetUp because the tests start her at different heights, in row 7 or row 5.
    void PlaceHer(glm::ivec2 coords) { boss = &PlaceBoss<WispmaidBossElement>(coords, behaviour); }
    SwitchElementBossGhost& PlaceBell(glm::ivec2 coords, BossSignalTransmitterElement& transmitter) {
        auto& bell = Place<SwitchElementBossGhost>(coords);
        Signals::ConnectSignal<TriggerSignal>(bell, transmitter);
        Signals::ConnectSignal<TriggerSignal>(transmitter, bell);
        return bell;
    }
    // The same bell may be listed twice. The blows land before the turn ends, so their effect on
    // her can be checked on return.
    void Ring(std::initializer_list<SwitchElementBossGhost*> bells) {
        for (SwitchElementBossGhost* bell : bells)
            bell->ReceiveAttack({.damage = 1, .attacker = quib});
        EndTurn();
    }
    GhostBossContext& Context() const { return dynamic_cast<GhostBossContext&>(*boss->bossContext); }
    std::set<int> MarkedColumns() const {
        std::set<int> columns;
        for (const Ref<CellMark>& mark : boss->marks.EnumerateMarks(MarkTag::Attack))
            columns.insert(mark->cell->coords.x);
        return columns;
    }
    // The boss is an enemy too and is taken off the count, so she has to be in the battle already.
    int MonsterCount() const { return int(battle.AllOf<EnemyElement>().size()) - 1; }

    GhostBossBehaviour behaviour;
    Ref<WispmaidBossElement> boss;
};

TEST_F(GhostBossBehaviourTest, StrikesHeroesWhoStayInTheirMarkedLanesAtAnyDistance) {
    PlaceHer({3, 7});
    Begin();
    EXPECT_EQ(Context().currentPattern, Pattern::Spawn);
    EXPECT_EQ(MonsterCount(), 1);
    EXPECT_EQ(MarkedColumns(), std::set<int>());
    EndTurn();
    EXPECT_EQ(MarkedColumns(), (std::set{2, 6}));
    EXPECT_EQ(boss->marks.EnumerateMarks(MarkTag::Attack).size(), 2u * 3);
    // The guest steps from column 6 to column 7, out of his lane, while Quib stays in column 2.
    Plan(*guest, {{1, 0}});
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 20) << "he stands below the marks, in the lane";
    EXPECT_EQ(HitpointsLost(*guest), 0);
    EXPECT_EQ(MarkedColumns(), std::set<int>());
    EndTurn();
    EXPECT_EQ(Context().currentPattern, Pattern::Spawn);
}

TEST_F(GhostBossBehaviourTest, AimsAtAsManyHeroesAsItHasLanesAndNeverTwiceAtAColumn) {
    // Six strikes follow, and at 0 damage they leave both heroes standing as targets.
    behaviour.attackDamage = 0;
    PlaceHer({3, 7});
    Begin();
    // With one lane for two heroes either may be picked, so no column is demanded. Columns 3 to 5
    // hold neither hero, yet one lane is marked. Columns 5 to 6 are just two, so 4 attacks give 2
    // lanes and an error.
    const struct {
        int attacks;
        Range columns;
        size_t expected;
        std::set<int> heroes;  // the heroes' columns among them
    } cases[] = {{1, {0, 7, 6}, 1, {}},  {2, {0, 7, 6}, 2, {2, 6}}, {3, {0, 7, 6}, 3, {2, 6}},
                 {1, {4, 7, 2}, 1, {6}}, {1, {3, 5, 1}, 1, {}},     {4, {5, 6, 0}, 2, {5, 6}}};
    for (const auto& one : cases) {
        behaviour.phases[0].numberOfAttacks = one.attacks;
        behaviour.phases[0].bossXAttackRange = one.columns;
        EndTurn();
        const std::set<int> marked = MarkedColumns();
        EXPECT_EQ(marked.size(), one.expected) << &one - cases;
        EXPECT_TRUE(std::ranges::includes(marked, one.heroes)) << &one - cases;
        for (const int column : marked)
            EXPECT_TRUE(one.columns.IsInRange(float(column)));
        // These two turns strike and bring her back to Spawn, so the next case starts with aiming.
        EndTurn();
        EndTurn();
    }
    EXPECT_NE(TakeErrors().find("too few for 4 attacks"), std::string::npos);
}

TEST_F(GhostBossBehaviourTest, HerMinionsComeInARowBeforeHerUpToTheirLimit) {
    behaviour.spawnLimits[0].spawnLimit = 3;
    PlaceHer({3, 7});
    At({1, 6}).enabled = false;
    Begin();
    std::vector<glm::ivec2> places;
    for (const auto& monster : battle.AllOf<EnemyElement>())
        if (!(monster == boss)) places.push_back(monster->MainCell()->coords);
    // The row just below her fills from the left. Column 1 is skipped, so the third minion ends up
    // in column 3.
    EXPECT_EQ(places, (std::vector<glm::ivec2>{{0, 6}, {2, 6}, {3, 6}})) << "nobody stands on a hole";
    // Without a limit the row of 8 fills up except for the hole and the guest's column 6, which
    // leaves 6.
    behaviour.spawnLimits.clear();
    EndTurn();
    EXPECT_EQ(MonsterCount(), 6) << "the guest stands there, too";
}

TEST_F(GhostBossBehaviourTest, EnoughBellsLetHerBeHurtForSomeTurnsThenTheyCanBeRungAnew) {
    PlaceHer({3, 7});
    auto& transmitter = Place<BossSignalTransmitterElement>({0, 0});
    auto& left = PlaceBell({0, 1}, transmitter);
    auto& right = PlaceBell({7, 1}, transmitter);
    Begin();
    EndTurn();
    auto probe = [&] { return boss->ReceiveAttack({.damage = 1, .isProbe = true}); };
    left.ReceiveAttack({.damage = 1, .isProbe = true});
    EndTurn();
    EXPECT_TRUE(left.IsArmed());
    // Two blows on one bell count once, so the 2 triggers she needs are not reached.
    Ring({&left, &left});
    EXPECT_FALSE(left.IsArmed());
    EXPECT_EQ(probe(), DamageResult::Ignored) << "one bell, however often it is struck";
    EndTurn();
    EXPECT_FALSE(MarkedColumns().empty());
    // The second trigger opens her by the end of this turn. With vulnerabilityTurns at 2 she is
    // still open one turn later and closed after the next.
    Ring({&right});
    EXPECT_TRUE(MarkedColumns().empty()) << "she strikes nobody now";
    EXPECT_EQ(HitpointsLost(*quib), 20) << "from the time before";
    EXPECT_EQ(probe(), DamageResult::Damaged);
    EndTurn();
    EXPECT_EQ(probe(), DamageResult::Damaged);
    EndTurn();
    EXPECT_EQ(probe(), DamageResult::Ignored);
    EXPECT_TRUE(left.IsArmed() && right.IsArmed());
    EXPECT_EQ(Context().currentPattern, Pattern::Spawn);
}

TEST_F(GhostBossBehaviourTest, UntilHerBellsHaveRungABlowIsShownToBeInVain) {
    Object& tink = Object::Create("Tink");
    tink.SetActive(false);
    PlaceHer({3, 7});
    boss->shrugOff.instantiate = {&tink};
    Begin();
    boss->ReceiveAttack({.damage = 40, .attacker = quib});
    RunFrames(2);
    EXPECT_TRUE(world.scenes.FindObject("Tink"));
}

TEST_F(GhostBossBehaviourTest, AHitClearsTheFieldAndSheMovesOnToBellsOfHerNextStage) {
    behaviour.phases[0].triggerNumberForHit = 1;
    behaviour.phases[1].moveYOnHit = 2;
    PlaceHer({3, 5});
    auto& transmitter = Place<BossSignalTransmitterElement>({0, 0});
    auto& bell = PlaceBell({0, 1}, transmitter);
    auto& old = PlaceBell({7, 1}, transmitter);
    auto& nextTransmitter = Place<BossSignalTransmitterElement>({2, 0});
    // This is the id of the second stage, so a ring through it doesn't count during the first.
    nextTransmitter.bossPhase = 2;
    auto& next = PlaceBell({5, 1}, nextTransmitter);
    auto& trigger = Place<InvisibleBossPhaseTrigger>({1, 0});
    Signals::ConnectSignal<TriggerSignal>(trigger, bell);
    Signals::ConnectSignal<TriggerSignal>(trigger, old);
    // The spawner isn't one of her minions, but the hit that clears the field has to remove it,
    // too.
    Ref<SpawnerElement> hole =
        &Object::Create("Hole", &grid->Owner()).Add<SpawnerElement>([](SpawnerElement& hole) {
            AddHitpoints(hole.Owner());
        });
    At({7, 7}).AddElement(*hole);
    EXPECT_EQ(boss->ReceiveAttack({.damage = 40}), DamageResult::Ignored) << "the level hasn't started";
    Begin();
    EXPECT_EQ(boss->ReceiveAttack({.damage = 40}), DamageResult::Ignored);
    EXPECT_FALSE(boss->ShouldShowTargetMark({}));
    EXPECT_EQ(MonsterCount(), 1);
    // One trigger is enough here, so the first bell opens her by itself, while the other is struck
    // a stage too early.
    Ring({&bell, &next});
    EXPECT_TRUE(boss->ShouldShowTargetMark({}));
    EXPECT_EQ(boss->ReceiveAttack({.damage = 40, .attacker = quib}), DamageResult::Damaged);
    EXPECT_EQ(boss->ReceiveAttack({.damage = 40, .attacker = quib}), DamageResult::Ignored) << "only once";
    RunFrames(1);
    EXPECT_EQ(HitpointsLost(*boss), 40);
    EXPECT_EQ(MonsterCount(), 0);
    // Either outcome will do: the spawner is destroyed, or it is only off the grid.
    EXPECT_TRUE(!hole || !hole->MainCell());
    // Notes her place when the Traps phase ends, which happens inside EndTurn, where the test
    // itself can't look.
    struct Watcher : Tracked {
        void PhaseChanged(Phase from, Phase) {
            if (from == Phase::Traps) afterTraps = boss->MainCell()->coords;
        }
        Ref<BossElement> boss;
        glm::ivec2 afterTraps{0};
    } watcher;
    watcher.boss = boss;
    battle.OnPhaseChanged.Subscribe(&watcher, &Watcher::PhaseChanged);
    EndTurn();
    EXPECT_EQ(watcher.afterTraps, glm::ivec2(3, 5)) << "the traps don't wait for her";
    EXPECT_EQ(boss->MainCell()->coords, glm::ivec2(3, 7)) << "her own turn does";
    EXPECT_EQ(Context().currentPattern, Pattern::Spawn);
    EXPECT_FALSE(old.IsArmed()) << "it belongs to the stage before";
    EXPECT_TRUE(next.IsArmed()) << "it was rung too early to count";
    // Both bells belong to the first stage, so in the second they add nothing to the count.
    Ring({&bell, &old});
    EXPECT_EQ(Context().triggerThisPhase, 0);
}

}  // namespace
}  // namespace quib
