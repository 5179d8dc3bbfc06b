/*
 * Tries out a boss in small battles: which blows hurt him, how his hitpoints choose his phase,
 * whom he calls and how his death ends the level. A test places him with a behaviour that it owns,
 * changes his data and usually calls Begin, which starts the level anew and lets him act once.
 * Things that work through the boss, such as a proxy, know him only after that start. Results are
 * read from lost hitpoints, from counted signals or from the outcome kept at the end of the level.
 */
#include "battle/enemies/bosses/BossElement.h"

#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/bosses/BossTest.h"
#include "battle/enemies/bosses/InvisibleBossPhaseTrigger.h"
#include "battle/enemies/bosses/LaserBossBehaviour.h"
#include "battle/enemies/bosses/parts/BossDamageOnlyElement.h"
#include "battle/enemies/bosses/parts/BossPhaseActivator.h"
#include "battle/enemies/bosses/parts/BossProxyElement.h"
#include "battle/enemies/bosses/parts/BossSpawnBlockerElement.h"
#include "battle/enemies/bosses/signals/BossSignalTransmitterElement.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/markers/RegionMarkerElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/animation/SpriteClip.h"
#include "engine/data/Describe.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

/// Calls monsters every turn.
class CallingBoss : public BossBehaviour<BossPhase, BaseBossContext, LaserBossBehaviour> {
public:
    // The limits are shares of the full hitpoints, in falling order.
    CallingBoss() {
        for (const float limit : {1.0f, 0.66f, 0.33f})
            phases.push_back({.maxHitpoints = limit});
    }
    int turns = 0;

protected:
    // This isn't a coroutine itself, so the turn is counted at the call, before the routine of
    // Spawn runs.
    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<BaseBossContext>, BossPhase phase) override {
        ++turns;
        return Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
    }
};

// Takes 0.2 seconds to answer a trigger, long enough for a test to see whether the sender waits
// for him.
class HearingBoss : public BossElement {
public:
    Routine ReceiveTrigger(bool, Ref<CellElement>) override {
        hasBegun = true;
        co_await Wait::ForSeconds(0.2);
    }
    bool hasBegun = false;

    BOOST_DESCRIBE_CLASS(HearingBoss, (BossElement), (), (), ())
};
REGISTER_COMPONENT(HearingBoss)

class BossElementTest : public BossTest {
protected:
    // The object is switched off before it gets its components, since it only serves as a pattern
    // for copies. With 10 hitpoints, one blow of 10 kills a copy.
    CellElement& MonsterTemplate() {
        Object& object = Object::Create("Minion");
        object.SetActive(false);
        auto& monster = object.Add<EnemyElement>();
        object.Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
        return monster;
    }
    // Bosses are listed among the enemies too, so they are taken off.
    int MonsterCount() const {
        return int(battle.AllOf<EnemyElement>().size()) - int(battle.AllOf<BossElement>().size());
    }

    CallingBoss behaviour;
};

TEST_F(BossElementTest, OnlyTakesTheDamageTypesInItsData) {
    using enum DamageType;
    // One shared type is enough: Boss with Pierce hurts a boss who takes Boss. Regular blows get
    // through by the flag, even if the types name only Boss. In the last case the fixed damage
    // turns 50 into 1.
    const struct {
        bool regular;
        DamageType types, attack;
        int fixed, expected;  // out of 50
    } cases[] = {{true, Regular, Regular, 0, 50},
                 {true, Regular, Boss, 0, 0},
                 {false, Boss, Regular, 0, 0},
                 {false, Boss, Boss | Pierce, 0, 50},
                 {true, Boss, Regular, 1, 1}};
    for (const auto& one : cases) {
        auto& boss = PlaceBoss({3, 7}, behaviour);
        boss.damagedByRegularType = one.regular;
        boss.damagedByTypes = one.types;
        boss.fixReceivedDamage = one.fixed;
        // A probe only asks, so it must not cost hitpoints.
        boss.ReceiveAttack({.damage = 50, .damageType = one.attack, .isProbe = true});
        EXPECT_EQ(HitpointsLost(boss), 0);
        boss.ReceiveAttack({.damage = 50, .damageType = one.attack});
        EXPECT_EQ(HitpointsLost(boss), one.expected) << int(one.attack);
        // Destroyed at once, because the next case puts its boss on the same cell.
        boss.Owner().DestroyNow();
    }
}

TEST_F(BossElementTest, ShowsThatABlowWasInVain) {
    Object& tink = Object::Create("Tink");
    tink.SetActive(false);
    auto& boss = PlaceBoss({3, 7}, behaviour);
    boss.shrugOff.instantiate = {&tink};
    // The blow that hurts comes first, since a copy of the effect left by the vain one could spoil
    // its check.
    for (const bool isInVain : {false, true}) {
        boss.damagedByRegularType = !isInVain;
        boss.ReceiveAttack({.damage = 1, .attacker = quib});
        RunFrames(2);
        EXPECT_EQ(bool(world.scenes.FindObject("Tink")), isInVain);
    }
}

TEST_F(BossElementTest, ItsPartsDieWithIt) {
    auto& boss = PlaceBoss({3, 7}, behaviour, 10);
    // The claw hangs below the grid and not below the boss, so it doesn't vanish merely because
    // his object does. The blow hits only him, and the claw's 50 hitpoints have to go by his
    // death.
    auto& claw = Object::Create("Claw", &grid->Owner()).Add<BossPartElement>([](BossPartElement& claw) {
        claw.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 50; });
    });
    At({1, 7}).AddElement(claw);
    Begin();
    // The reference is empty once the claw is destroyed, so being gone and being depleted both
    // count.
    const Ref<BossPartElement> left = &claw;
    boss.ReceiveAttack({.damage = 100, .attacker = quib});
    RunFrames(100);
    EXPECT_TRUE(!left || left->IsDepleted());
}

TEST_F(BossElementTest, ItsHitpointsSayHowFarTheFightIs) {
    auto& boss = PlaceBoss({3, 7}, behaviour, 100);
    // The last phase whose limit isn't below his share of hitpoints applies. Of 100, 67 is above
    // 0.66 and stays in phase 0, while 66 just reaches phase 1 and 33 phase 2.
    const struct {
        int hitpoints, expected;
    } cases[] = {{100, 0}, {67, 0}, {66, 1}, {50, 1}, {33, 2}, {1, 2}};
    for (const auto& one : cases) {
        boss.Hitpoints()->Container().ChangeHitpoints(one.hitpoints, {});
        EXPECT_EQ(behaviour.FindCurrentPhaseIndex(boss), one.expected) << one.hitpoints;
    }
    // Leaves 0.66 and 0.33 as limits, and a full boss is above both.
    behaviour.phases.erase(behaviour.phases.begin());
    boss.Hitpoints()->Container().ChangeHitpoints(100, {});
    EXPECT_EQ(behaviour.FindCurrentPhaseIndex(boss), -1) << "none is meant for so many";
    Begin();
    EXPECT_EQ(behaviour.turns, 1) << "he acts all the same";
}

TEST_F(BossElementTest, AHitCountsOnceARoundIfDataSaySoAndSetsOffTheTriggersOfItsNewPhase) {
    struct Listener : Tracked, ISignalRecipient<TriggerSignal> {
        void Receive(TriggerSignal&) override { ++count; }
        int count = 0;
    } second, third;
    auto& boss = PlaceBoss({3, 7}, behaviour);
    boss.damageOncePerRound = true;
    auto& trigger = Place<InvisibleBossPhaseTrigger>({0, 0});
    Signals::ConnectSignal<TriggerSignal>(trigger, second);
    auto& later = Place<InvisibleBossPhaseTrigger>({0, 1});
    // The boss only gets to phase 1 here, so this trigger has to stay silent.
    later.phase = 3;
    Signals::ConnectSignal<TriggerSignal>(later, third);
    Begin();
    EXPECT_EQ(behaviour.turns, 1) << "it begins";
    // The probe must not use up the one hit of this round, or the next blow would be ignored.
    boss.ReceiveAttack({.damage = 40, .isProbe = true});
    EXPECT_EQ(boss.ReceiveAttack({.damage = 40}), DamageResult::Damaged);
    EXPECT_EQ(boss.ReceiveAttack({.damage = 40}), DamageResult::Ignored);
    // 90 - 40 leaves 50 hitpoints, a share of about 0.56, which lies between 0.66 and 0.33. The
    // ignored blow would have left 10 and led to phase 2.
    EXPECT_EQ(boss.CurrentBossPhase(), 1);
    EndTurn();
    EXPECT_EQ(second.count, 1);
    EXPECT_EQ(third.count, 0);
    // The new round has forgotten the hit, so he could be hurt again.
    EXPECT_FALSE(boss.WasDamagedThisRound());
    EndTurn();
    // He is still in the same phase, and only entering it sets off the trigger.
    EXPECT_EQ(second.count, 1);
}

TEST_F(BossElementTest, CallsMonstersWhereTheyMayComeAndNoMoreThanThat) {
    auto& boss = PlaceBoss({3, 7}, behaviour);
    CellElement& minion = MonsterTemplate();
    BossPhase& phase = behaviour.phases.front();
    phase.monsterSpawnCount = 3;
    phase.spawnElements = {&minion.Owner()};
    // Three are asked for, but no more than two may be there at a time.
    behaviour.spawnLimits = {{.element = &minion.Owner(), .spawnLimit = 2, .cooldown = 1}};
    auto mark = [&](glm::ivec2 coords, RegionMarkerElement::RegionBound bound) {
        At(coords).AddElement(
            Object::Create("Marker", &grid->Owner()).Add<RegionMarkerElement>([&](auto& marker) {
                marker.markerId = "Spawn";
                marker.regionBound = bound;
            }));
    };
    // The two markers are opposite corners of a region of 2 x 3 cells. The blocker takes (0, 6),
    // and a distance of 5 from Quib at (2, 2) rules out (0, 4), (1, 4) and (1, 5). That leaves (0,
    // 5) and (1, 6), just enough for the two monsters allowed.
    mark({0, 4}, RegionMarkerElement::RegionBound::Min);
    mark({1, 6}, RegionMarkerElement::RegionBound::Max);
    Place<BossSpawnBlockerElement>({0, 6});
    behaviour.spawnPlayerMinDistance = 5;
    Begin();
    EXPECT_EQ(MonsterCount(), 2);
    for (const auto& monster : battle.AllOf<EnemyElement>()) {
        if (monster == &boss) continue;
        const glm::ivec2 coords = monster->MainCell()->coords;
        EXPECT_TRUE(coords.x <= 1 && coords.y >= 4 && coords.y <= 6 && coords != glm::ivec2(0, 6));
        EXPECT_GE(GridTraversal::ManhattanDistance(coords, quib->MainCell()->coords), 5);
    }
    for (const auto& monster : battle.AllOf<EnemyElement>())
        if (!(monster == &boss)) monster->ReceiveAttack({.damage = 10});
    // With a cooldown of 1 the dead ones fill the limit for one more turn, so new ones come only
    // in the turn after.
    EndTurn();
    EXPECT_EQ(MonsterCount(), 0) << "they still count";
    EndTurn();
    EXPECT_EQ(MonsterCount(), 2);
}

TEST_F(BossElementTest, ItsEndIsThatOfTheLevelAndComesWhenTheHeroesHaveFinished) {
    auto& boss = PlaceBoss({3, 7}, behaviour);
    auto& part = Place<BossPartElement>({1, 7});
    part.Owner().Add<HitpointsModule>(
        [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
    Ref<EnemyElement> minion = &PlaceMonster({7, 0});
    Begin();
    {
        // As long as the lock is held, a death isn't carried out: the boss has lost all 90
        // hitpoints but keeps his cell, and the level goes on.
        const DeathLock::Hold lock;
        boss.ReceiveAttack({.damage = 90});
        RunFrames(5);
        EXPECT_FALSE(battle.IsLevelEnding());
        EXPECT_EQ(boss.MainCell(), &At({3, 7}));
    }
    // No frame runs in between, so releasing the lock is itself what lets the level end.
    EXPECT_TRUE(battle.IsLevelEnding());
    EXPECT_EQ(battle.CurrentPhase(), Phase::Other);
    quib->ReceiveAttack({.damage = 50});
    RunToDecision();
    EXPECT_EQ(end.hasWon, true) << "a death after the victory changes nothing";
    // The other monster was never hit; it has to leave the field with the boss.
    EXPECT_TRUE(!minion || !minion->MainCell());
}

TEST_F(BossElementTest, HeAndTheGhostInHimDieTogether) {
    Object& tink = Object::Create("Tink");
    tink.SetActive(false);
    // An Exorcise blow of 20 is far below the boss's own 90 but equals the hitpoints of the ghost,
    // and it must still kill both.
    const struct {
        int damage;
        DamageType type;
    } cases[] = {{180, DamageType::Regular}, {20, DamageType::Exorcise}};
    for (const auto& one : cases) {
        const Ref<BossElement> boss = &PlaceBoss({3, 7}, behaviour);
        boss->damagedByTypes = one.type;
        boss->shrugOff.instantiate = {&tink};
        const Ref<GhostElement> ghost = &Place<GhostElement>({3, 6});
        ghost->Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
        // The module was added after the ghost was placed, so he is switched off and on to start
        // again with it, and then put on his cell once more.
        ghost->SetEnabled(false);
        ghost->SetEnabled(true);
        At({3, 6}).AddElement(*ghost);
        Begin();
        ghost->Possess(*boss, 2);
        // The first case has already won, and its result must not pass for that of the second.
        end.hasWon = {};
        {
            // Puts off what follows the deaths, so that both can be seen depleted right after the
            // blow.
            const DeathLock::Hold heroesAreStriking;
            EXPECT_EQ(boss->ReceiveAttack({.damage = one.damage, .damageType = one.type, .attacker = quib}),
                      DamageResult::Died);
            EXPECT_TRUE(boss->IsDepleted());
            EXPECT_TRUE(ghost->IsDepleted());
        }
        RunFrames(2);
        EXPECT_FALSE(world.scenes.FindObject("Tink")) << "the blow wasn't in vain";
        RunSeconds(2);
        EXPECT_EQ(end.hasWon, true);
        // The reference is empty because the ghost's object has been destroyed.
        EXPECT_FALSE(ghost);
    }
}

TEST_F(BossElementTest, HisDeathTakesAsLongAsItsClipOnTheSideThatWeSee) {
    // One picture against twelve: at twelve pictures a second the front clip lasts 1/12 of a
    // second.
    SpriteClip front(std::vector<Ref<Sprite>>(1), 1, false, {});
    SpriteClip back(std::vector<Ref<Sprite>>(12), 1, false, {});  // a second
    behaviour.deathAnimation = {.down = &front, .up = &back};
    for (const bool isSeenFromBehind : {false, true}) {
        const Ref<BossElement> boss = &PlaceBoss({3, 7}, behaviour);
        Object& figure = Object::Create("Figure", &boss->Owner());
        figure.Add<SpriteRenderer>();
        boss->Owner().Add<AnimationModule>([&](AnimationModule& module) { module.visualRoot = &figure; });
        // Starts the element again, now that the animation module is beside it.
        boss->SetEnabled(false);
        boss->SetEnabled(true);
        At({3, 7}).AddElement(*boss);
        // Up is away from us, so this direction chooses the back clip.
        boss->SetDirection({0, isSeenFromBehind ? 1 : -1});
        Begin();
        end.hasWon = {};
        boss->ReceiveAttack({.damage = 90});
        // This moment lies between the lengths of the two clips. The short front one is over and
        // the level won, while the back one still plays; after 1.4 seconds both have to be over.
        RunSeconds(0.7);
        EXPECT_EQ(end.hasWon.has_value(), !isSeenFromBehind);
        RunSeconds(0.7);
        EXPECT_EQ(end.hasWon, true);
    }
}

TEST_F(BossElementTest, IfTheHeroesDieFirstTheLevelIsLost) {
    auto& boss = PlaceBoss({3, 7}, behaviour);
    Begin();
    // Both blows fall without a frame in between, so their order decides. Quib's death is enough
    // to lose, although the guest isn't hit.
    quib->ReceiveAttack({.damage = 50});
    boss.ReceiveAttack({.damage = 90});
    RunSeconds(2);
    EXPECT_EQ(end.hasWon, false);
}

TEST_F(BossElementTest, AProxyPassesAttacksAndMarksToTheBoss) {
    auto& boss = PlaceBoss({3, 7}, behaviour);
    auto& proxy = Place<BossProxyElement>({4, 7});
    EXPECT_EQ(proxy.ReceiveAttack({.damage = 7}), DamageResult::Ignored) << "there is no boss yet";
    Begin();
    proxy.ReceiveAttack({.damage = 7});
    EXPECT_EQ(HitpointsLost(boss), 7);
    Object& look = Object::Create("mark");
    // The mark is set on the proxy's cell and counted on the boss's, so it has to be handed on.
    // Clearing the marks must take away the one handed on as well.
    quib->marks.MarkCell(At({4, 7}), {look, MarkTag::Attack});
    EXPECT_EQ(boss.MainCell()->Marks().size(), 1u);
    quib->marks.ClearMarks();
    EXPECT_TRUE(boss.MainCell()->Marks().empty());
}

TEST_F(BossElementTest, SomeThingsOnlyItCanBreak) {
    auto& boss = PlaceBoss({3, 7}, behaviour);
    // Adds hitpoints to an element that is already placed, and switches it off and on so that it
    // starts again with them.
    auto withHitpoints = [](CellElement& element) {
        element.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 10; });
        element.SetEnabled(false);
        element.SetEnabled(true);
    };
    auto& part = Place<BossPartElement>({1, 7});
    part.onlyDamagedByBoss = true;
    auto& wall = Place<BossDamageOnlyElement>({2, 7});
    withHitpoints(part);
    withHitpoints(wall);
    // The part looks at who strikes: the same blow is ignored from Quib and hurts when it comes
    // from the boss.
    EXPECT_EQ(part.ReceiveAttack({.damage = 1, .attacker = quib}), DamageResult::Ignored);
    EXPECT_EQ(part.ReceiveAttack({.damage = 1, .attacker = &boss}), DamageResult::Damaged);
    EXPECT_EQ(wall.ReceiveAttack({.damage = 1, .attacker = quib}), DamageResult::Ignored);
    // No attacker is named here, so for the wall the damage type alone is enough.
    EXPECT_EQ(wall.ReceiveAttack({.damage = 1, .damageType = DamageType::Boss}), DamageResult::Damaged);
}

TEST_F(BossElementTest, SwitchesReachItThroughATransmitterAndCanWaitForIt) {
    auto& boss = PlaceBoss<HearingBoss>({3, 7}, behaviour);
    auto& transmitter = Place<BossSignalTransmitterElement>({0, 0});
    Begin();
    TriggerSignal greeting{{.sender = &transmitter}, true};
    // An initial signal only reports the state at the start and must not reach the boss as a
    // trigger.
    greeting.initial = true;
    transmitter.Receive(greeting);
    EXPECT_FALSE(boss.hasBegun) << "nothing has changed";
    TriggerSignal signal{{.sender = &transmitter}, true};
    // Has to be set before the signal is sent, so that the answer of the boss can be joined to
    // what the sender waits for.
    signal.canWaitOnCoroutines = true;
    transmitter.Receive(signal);
    const RoutineHandle waiting = boss.Start(signal.SenderWaitCoroutine());
    EXPECT_TRUE(boss.hasBegun);
    EXPECT_TRUE(waiting.IsRunning());
    // The boss takes 0.2 seconds, so the sender's wait is over after 0.3.
    RunSeconds(0.3);
    EXPECT_FALSE(waiting.IsRunning());
}

TEST_F(BossElementTest, ObjectsBelowItAreThereInTheirPhases) {
    auto& boss = PlaceBoss({3, 7}, behaviour);
    Object& crown = Object::Create("crown", &boss.Owner());
    // The same object is listed for phases 0 and 2, so one matching entry has to be enough. If
    // each entry switched it in turn, the second would hide it in phase 0.
    boss.Owner().Add<BossPhaseActivator>(
        [&](BossPhaseActivator& activator) { activator.targets = {{&crown, 0}, {&crown, 2}}; });
    for (const auto& [phase, isThere] : {std::pair(-1, false), {0, true}, {1, false}, {2, true}}) {
        boss.SetCurrentBossPhase(phase);
        EXPECT_EQ(crown.IsActive(), isThere) << phase;
    }
    // The crown is active in phase 2 just before, so only his defeat can hide it. The damage goes
    // straight to the hitpoints, past his damage types.
    boss.Hitpoints()->Container().Damage({.damage = 1000});
    EXPECT_FALSE(crown.IsActive()) << "he is beaten";
}

TEST_F(BossElementTest, ItsLanesBeginBelowItAndGoDown) {
    behaviour.attackWidth = 2;
    // Lanes come column by column, from the row below the start downwards, and a distance of 1
    // gives two rows. Columns 8 and -1 are off the field and left out, and a start in row 0 has
    // nothing below it. The largest int stands for no limit and must not overflow when it is added
    // to a row.
    const struct {
        glm::ivec2 start;
        int maxDistance;
        std::vector<glm::ivec2> expected;
    } cases[] = {{{4, 7}, 1, {{4, 6}, {4, 5}, {5, 6}, {5, 5}}},
                 {{7, 2}, std::numeric_limits<int>::max(), {{7, 1}, {7, 0}}},
                 {{-1, 3}, 0, {{0, 2}}},
                 {{4, 0}, 9, {}}};
    for (const auto& one : cases) {
        std::vector<glm::ivec2> lanes;
        for (const Cell* cell : behaviour.IterateLanes(*grid, one.start, one.maxDistance))
            lanes.push_back(cell->coords);
        EXPECT_EQ(lanes, one.expected) << one.start.x;
    }
}

}  // namespace
}  // namespace quib
