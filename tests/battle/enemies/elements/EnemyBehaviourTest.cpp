/*
 * Plays whole turns and checks what a monster's attack settings and behaviours make it do. The
 * attack tests change the fixture's shared attack before they place a monster, while the behaviour
 * tests hang a local behaviour into the shared profile. Results are read from Quib's lost
 * hitpoints, from the monsters' cells and from the number of elements in the battle. Quib stands
 * at (2, 2), so a monster at (2, 3) can strike him without walking.
 */
#include "battle/enemies/elements/EnemyBehaviour.h"

#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/behaviours/EatSmallMonstersBehaviour.h"
#include "battle/enemies/behaviours/ReturnToStartBehaviour.h"
#include "battle/enemies/behaviours/SpawnBehaviour.h"
#include "battle/grid/buffs/InvisibilityBuff.h"
#include "battle/grid/buffs/PlayerBuff.h"

namespace quib {
namespace {

struct Minion : EnemyElement {
    // The flag is added to the base kinds instead of replacing them, so a minion still passes as
    // an enemy too.
    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::Minion; }

    BOOST_DESCRIBE_CLASS(Minion, (EnemyElement), (), (), ())
};
REGISTER_COMPONENT(Minion)

class EnemyBehaviourTest : public EnemyTest {
protected:
    // Returns a Ref instead of a plain reference, so that a test can ask afterwards whether the
    // prey still exists.
    Ref<Minion> PlacePrey(glm::ivec2 coords) {
        auto& prey = Object::Create("prey", &grid->Owner()).Add<Minion>([](Minion& prey) {
            prey.Owner().Add<HitpointsModule>(
                [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 5; });
        });
        At(coords).AddElement(prey);
        return &prey;
    }
};

/// Lists the turns in which the monster hits Quib, who stands next to it.
TEST_F(EnemyBehaviourTest, AttacksCanBeSeenComing) {
    // A delay of 1 gives "0101", one turn of warning before each hit. Attacking before the move
    // puts the first hit off by one more turn: "1111" becomes "0111" and "0101" becomes "0010".
    const struct {
        int delayTurns;
        bool attackBeforeMove;
        const char* expected;  // 1 for each turn with a hit
    } cases[] = {
        {0, false, "1111"}, {1, false, "0101"}, {0, true, "0111"}, {1, true, "0010"}, {2, false, "0010"}};
    for (const auto& one : cases) {
        attack.delayTurns = one.delayTurns;
        attack.attackBeforeMove = one.attackBeforeMove;
        auto& monster = PlaceMonster({2, 3});
        std::string hits;
        for (int turn = 0; turn < 4; ++turn) {
            // Comparing with the loss before the turn keeps earlier hits from being counted again.
            const int before = HitpointsLost(*quib);
            EndTurn();
            hits += HitpointsLost(*quib) > before ? '1' : '0';
        }
        EXPECT_EQ(hits, one.expected) << one.delayTurns << one.attackBeforeMove;
        monster.Owner().DestroyNow();
        // Four hits of 5 cost at most 20, so this makes up for the worst case before the next
        // round.
        quib->Hitpoints()->Heal(50);
    }
}

TEST_F(EnemyBehaviourTest, AnAttackIsGivenUpIfItsTargetVanishesOrLuresIt) {
    // The first turn only announces the attack and the second would strike, which leaves a gap in
    // which the buff can be added.
    attack.delayTurns = 1;
    for (const bool isLured : {false, true}) {
        // One of the two switches is on in each round, so the attack has to be given up for the
        // reason that fits the buff.
        attack.abortWhenLuredIn = isLured;
        attack.abortWhenPlayerInvisible = !isLured;
        auto& monster = PlaceMonster({2, 3});
        EndTurn();
        EXPECT_TRUE(monster.ProfileCtx().HasAttack());
        ElementBuff* buff =
            isLured ? AttractEnemiesBuffConfig().AddBuff(*quib) : InvisibilityBuffConfig().AddBuff(*quib);
        EndTurn();
        EXPECT_EQ(HitpointsLost(*quib), 0);
        monster.Owner().DestroyNow();
        // The invisibility of the first round could otherwise spoil the second, where Quib has to
        // be a visible target.
        buff->Expire();
        RunFrames(1);
    }
}

TEST_F(EnemyBehaviourTest, InvisibleHeroesAreOnlyFoundBySmell) {
    // Both heroes are hidden, so the monster can't simply turn to the other one.
    for (PlayerElement* hero : {quib.Get(), guest.Get()})
        InvisibilityBuffConfig().AddBuff(*hero);
    PlaceMonster({2, 3});
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 0);
    PlaceMonster({2, 1},
                 [](EnemyElement& nose) {
                     // This one notices invisible heroes up to a distance of 1, just where it
                     // stands from Quib. It has to be woken as well, since the module lets it
                     // sleep. The 5 hitpoints lost are its blow alone: the first monster still
                     // finds nobody.
                     auto& senses = nose.Owner().Add<EnemyProximityDetectionModule>();
                     senses.gridInvisibleDetectionDistance = 1;
                 })
        .Proximity()
        ->Activate();
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), 5);
}

TEST_F(EnemyBehaviourTest, AShooterKeepsItsDistanceAndNeedsAClearLine) {
    attack.rangedAttack = {.minRange = 2, .maxRange = 4, .blocking = Blocking::Sight};
    attack.cells = {{.position = {0, 3}, .effect = &hit}};
    auto& walker = PlaceMonster({2, 7});
    EndTurn();
    // One step from (2, 7) leaves it four cells from Quib, which is the maximum range, so it stops
    // there although it has steps left.
    EXPECT_EQ(walker.MainCell(), &At({2, 6}));
    walker.Owner().DestroyNow();

    // Without steps it has to shoot from where it stands, at a distance of 3, and can't walk round
    // the wall that comes later.
    auto& tower = PlaceMonster({2, 5}, [](EnemyElement& tower) { tower.stepsPerTurn = 0; });
    // The walker may have shot already, so only the loss from here on counts.
    const int before = HitpointsLost(*quib);
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), before + 5);
    // The wall stands in the same column between the tower and Quib, and the loss must stay as it
    // was.
    auto& wall = Place<CellElement>({2, 4});
    wall.blocking = Blocking::Sight;
    EndTurn();
    EXPECT_EQ(HitpointsLost(*quib), before + 5);
    EXPECT_EQ(tower.MainCell(), &At({2, 5}));
}

TEST_F(EnemyBehaviourTest, CallsOthersAtEachShareOfItsHitpoints) {
    SpawnBehaviour spawn;
    auto& minion = Object::Create("minion");
    minion.SetActive(false);
    minion.Add<CellElement>();
    for (float share : {1.0f, 0.5f, 0.25f})
        spawn.phases.push_back({share, {&minion}});
    spawn.spawnDistance = 2;
    profile.behaviours = {&spawn};
    auto& mother = PlaceMonster({4, 4});
    size_t known = battle.AllElements().size();
    // Of 20 hitpoints the shares are 20, 10 and 5. At 20 the first phase calls a minion, but only
    // once; 8 is below 10 and 2 is below 5, so each calls another, while 6 and 1 cross no new
    // limit.
    for (const auto& [hitpoints, spawned] : {std::pair(20, 1), {20, 0}, {8, 1}, {6, 0}, {2, 1}, {1, 0}}) {
        // This sets the hitpoints to the number given; it doesn't add to them.
        mother.Hitpoints()->Container().ChangeHitpoints(hitpoints, {});
        EndTurn();
        // The exchange returns the old count and keeps the new one for the next row, so each row
        // sees just its own newcomers.
        EXPECT_EQ(battle.AllElements().size() - std::exchange(known, battle.AllElements().size()),
                  size_t(spawned))
            << hitpoints;
    }
}

TEST_F(EnemyBehaviourTest, AllWhomItCallsComeEvenIfNotAtOnce) {
    SpawnBehaviour spawn;
    auto& minion = Object::Create("minion");
    minion.SetActive(false);
    minion.Add<CellElement>();
    spawn.phases = {{1, {&minion, &minion, &minion, &minion}}};
    // Each minion may come up to 0.3 seconds late, so the test runs for that long before it looks.
    spawn.randomSpawnDelay = 0.3f;
    profile.behaviours = {&spawn};
    PlaceMonster({4, 4});
    EndTurn();
    RunSeconds(0.3f);
    // Four minions and four neighbouring cells: one in each shows that none was lost and no two
    // share a cell.
    for (const glm::ivec2 beside : {glm::ivec2(3, 4), {5, 4}, {4, 3}, {4, 5}})
        EXPECT_EQ(At(beside).Elements().size(), 1u);
}

TEST_F(EnemyBehaviourTest, EatsMinionsWhenItIsWeak) {
    EatSmallMonstersBehaviour eat;
    eat.maxHitpoints = 10;
    eat.maxDistance = 4;
    eat.healHitpoints = 6;
    profile.behaviours = {&eat};
    auto& eater = PlaceMonster({4, 4});
    const Ref<Minion> prey = PlacePrey({6, 4});
    // At 11 the monster is above its limit of 10 and leaves the prey alone; at 10 it eats, so the
    // limit itself counts as weak. The meal then heals 6, which makes 16.
    for (const int hitpoints : {11, 10}) {
        eater.Hitpoints()->Container().ChangeHitpoints(hitpoints, {});
        EndTurn();
        EXPECT_EQ(bool(prey), hitpoints == 11);
    }
    EXPECT_EQ(eater.Hitpoints()->Hitpoints(), 16);
}

/// The prey on the right is closer to its right side, but farther from its main cell.
TEST_F(EnemyBehaviourTest, AWideMonsterEatsThePreyClosestToAnyOfItsCells) {
    EatSmallMonstersBehaviour eat;
    eat.maxHitpoints = 20;
    eat.maxDistance = 4;
    profile.behaviours = {&eat};
    // It covers (3, 5), (4, 5) and (5, 5). The left prey is 3 cells from the main cell, the right
    // one 4 from there but only 2 from (5, 5).
    PlaceMonster({3, 5}, [](EnemyElement& eater) { eater.multiCell = {{1, 0}, {2, 0}}; });
    const Ref<Minion> left = PlacePrey({0, 5}), right = PlacePrey({7, 5});
    EndTurn();
    EXPECT_TRUE(left);
    EXPECT_FALSE(right);
}

TEST_F(EnemyBehaviourTest, GoesBackToSleepWhereItCameFrom) {
    ReturnToStartBehaviour goBack;
    goBack.waitTurnsBeforeReturn = 1;
    profile.behaviours = {&goBack};
    auto& monster = PlaceMonster(
        {0, 7}, [](EnemyElement& monster) { monster.Owner().Add<EnemyProximityDetectionModule>(); });
    monster.Proximity()->Activate();
    // The start remains (0, 7), four cells away and thus more than the three steps of one turn, so
    // the way back takes two stretches.
    At({0, 3}).AddElement(monster);
    std::string places;
    for (int turn = 0; turn < 5; ++turn) {
        EndTurn();
        places += std::to_string(monster.MainCell()->coords.y);
    }
    // It waits at 3, walks to 6, waits there, walks to 7 and stays.
    EXPECT_EQ(places, "36677") << "it rests before each stretch";
    EXPECT_FALSE(monster.Proximity()->IsAlerted());
}

}  // namespace
}  // namespace quib
