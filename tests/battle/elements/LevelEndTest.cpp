/*
 * Checks when a battle is decided and that it is decided once. Deaths can lead to victory in three
 * ways here: by signals straight to the win receiver, through a plain objective, or through one
 * that looks for its targets itself. Begin sets up the way that the parameter names and starts the
 * level, and Ends writes down each change to LevelEnd. The tests without a parameter build longer
 * chains of objectives and ask IsLevelEnding instead.
 */
#include "battle/elements/objectives/ObjectiveFinalElement.h"
#include "battle/elements/objectives/ObjectiveKillAllElement.h"
#include "battle/enemies/EnemyTest.h"
#include "battle/enemies/behaviours/SpawnBehaviour.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/grid/elements/WinReceiver.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "engine/data/Describe.h"

namespace quib {
namespace {

using LevelEndEnemyTest = EnemyTest;

/// What a level demands of its monsters.
enum class Goal { Deaths, Objective, KillAll };

/// A level ends exactly once, whatever happens to those whose death it waits for.
class LevelEndTest : public EnemyTest, public testing::WithParamInterface<Goal> {
protected:
    // Places and links the objectives before the level starts, and connects the deaths after it.
    // Ends subscribes last, so that only phases after the start are recorded. With KillAll no
    // death is connected, since that objective knows its victims by their origin.
    void Begin(std::initializer_list<EnemyElement*> monsters) {
        ObjectiveElement* goal = GetParam() == Goal::KillAll     ? &PlaceKillAll(monsters)
                                 : GetParam() == Goal::Objective ? &Place<ObjectiveElement>({0, 7})
                                                                 : nullptr;
        if (goal) Signals::ConnectSignal<ObjectiveSignal>(*goal, Place<ObjectiveFinalElement>({1, 7}));
        battle.StartLevel(*grid);
        for (EnemyElement* monster : monsters) {
            if (GetParam() == Goal::Deaths)
                Signals::ConnectSignal<DeathSignal>(*monster, WinReceiver::Current());
            if (GetParam() == Goal::Objective) Signals::ConnectSignal<DeathSignal>(*monster, *goal);
        }
        RunFrames(2);
        battle.OnPhaseChanged.Subscribe(&ends, &Ends::PhaseChanged);
    }
    // Marks the monsters as made from the profile and names the same profile as the target.
    // Without the mark the objective couldn't tell that they are meant.
    ObjectiveElement& PlaceKillAll(std::initializer_list<EnemyElement*> monsters) {
        for (EnemyElement* monster : monsters)
            monster->WasInstantiatedFrom(&profile);
        auto& goal = Object::Create("all", &grid->Owner()).Add<ObjectiveKillAllElement>([&](auto& all) {
            all.targets = {&profile};
        });
        At({0, 7}).AddElement(goal);
        return goal;
    }

    struct Ends : Tracked {
        void PhaseChanged(Phase, Phase to) {
            // Adds a word each time, so a level that ended twice would read "won won " and fail
            // the comparison.
            if (to == Phase::LevelEnd) all += Battleground::Current().HasCompletedLevel() ? "won " : "lost ";
        }
        std::string all;
    } ends;
};

TEST_P(LevelEndTest, MonstersThatVanishWithoutDyingAreNotWaitedFor) {
    EnemyElement &first = PlaceMonster({0, 0}), &last = PlaceMonster({7, 0});
    Begin({&first, &last});
    first.ReceiveAttack({.damage = 100});
    last.Owner().Destroy();
    RunFrames(2);
    // The vanished monster sends no death, so nothing has ended yet; the end of the turn has to
    // settle it.
    EXPECT_EQ(ends.all, "");
    EndTurn();
    RunFrames(2);
    EXPECT_EQ(ends.all, "won ");
}

TEST_P(LevelEndTest, LaterDeathsDontChangeTheResult) {
    EnemyElement& last = PlaceMonster({7, 0});
    Begin({&last});
    // With KillAll a hero falls under the same lock as the monster, and the defeat has to prevail.
    // With the other goals the monster dies alone, and the heroes fall only after the victory.
    const bool isLost = GetParam() == Goal::KillAll;
    {
        const DeathLock::Hold lock;  // as in the heroes' turn: the monster dies when the lock is released
        last.ReceiveAttack({.damage = 100});
        if (isLost) quib->ReceiveAttack({.damage = 100});
    }
    quib->ReceiveAttack({.damage = 100});
    guest->ReceiveAttack({.damage = 100});
    // Long enough for a second, wrong end to be written down.
    RunFrames(100);
    EXPECT_EQ(ends.all, isLost ? "lost " : "won ");
}

/// As when a button that is released at the end of a turn closes a door or sets off a trap.
TEST_P(LevelEndTest, TheLastBlowMayFallJustBeforeThePhaseChanges) {
    EnemyElement& last = PlaceMonster({7, 0});
    Begin({&last});
    const bool isLost = GetParam() == Goal::KillAll;
    struct Button : Tracked {
        // Strikes while the phase is about to leave PlayerResolution, so the death falls between
        // two phases.
        void PhaseWillChange(Phase from, Phase) {
            if (from == Phase::PlayerResolution) target->ReceiveAttack({.damage = 100});
        }
        Ref<CellElement> target;
    } button;
    // The first branch is written as a Ref so that both branches have one type.
    button.target = isLost ? Ref<CellElement>(quib) : &last;
    battle.OnBeforePhaseChanged.Subscribe(&button, &Button::PhaseWillChange);
    battle.EndPlayerMovement();
    RunSeconds(5);
    EXPECT_EQ(ends.all, isLost ? "lost " : "won ");
}

TEST_P(LevelEndTest, AGhostInTheLastMonsterDiesWithIt) {
    EnemyElement& host = PlaceMonster({7, 0});
    auto& ghost = Object::Create("Ghost", &grid->Owner()).Add<GhostElement>([&](GhostElement& ghost) {
        ghost.enemyProfile = &profile;
        ghost.Owner().Add<HitpointsModule>(
            [](HitpointsModule& module) { module.hitpoints = module.maxHitpoints = 20; });
    });
    At({7, 1}).AddElement(ghost);
    // The ghost is on the list too, so its death is also waited for. Only the host is attacked
    // later, and that has to be enough for both.
    Begin({&host, &ghost});
    ghost.Possess(host, 2);
    RunFrames(2);
    EndTurn();
    EXPECT_EQ(ends.all, "");
    host.ReceiveAttack({.damage = 100});
    RunFrames(3);
    EXPECT_EQ(ends.all, "won ");
}

TEST_F(LevelEndEnemyTest, WhoHasFallenBeforeHeWasWantedCountsIfTheObjectiveAllowsIt) {
    EnemyElement &monster = PlaceMonster({7, 0}), &other = PlaceMonster({0, 0});
    monster.WasInstantiatedFrom(&profile);
    auto& first = Place<ObjectiveElement>({0, 7});
    // Both objectives follow the first one and want the same victim; they differ only in whether a
    // kill counts that came before their turn.
    auto placeKillAll = [&](glm::ivec2 coords, bool onlyWhenActive) -> ObjectiveElement& {
        auto& all = Object::Create("all", &grid->Owner()).Add<ObjectiveKillAllElement>([&](auto& all) {
            all.targets = {&profile};
            all.reachableOnlyWhenActive = onlyWhenActive;
        });
        At(coords).AddElement(all);
        Signals::ConnectSignal<ObjectiveSignal>(first, all);
        return all;
    };
    ObjectiveElement &patient = placeKillAll({1, 7}, false), &strict = placeKillAll({3, 7}, true);
    Signals::ConnectSignal<ObjectiveSignal>(patient, Place<ObjectiveFinalElement>({2, 7}));
    battle.StartLevel(*grid);
    Signals::ConnectSignal<DeathSignal>(other, first);
    RunFrames(2);
    monster.ReceiveAttack({.damage = 100});
    EndTurn();
    // The victim is dead, but the first objective still waits for the other monster, so neither
    // successor has had its turn.
    EXPECT_FALSE(battle.IsLevelEnding());
    other.ReceiveAttack({.damage = 100});
    EndTurn();
    EXPECT_TRUE(battle.IsLevelEnding());
    // Its only target fell before it became active, so it stays open, while the patient one has
    // led to the end.
    EXPECT_FALSE(HasAny(strict.State(), ObjectiveState::Reached));
}

TEST_F(LevelEndEnemyTest, MonstersCalledLaterHaveToBeKilledToo) {
    EnemyElement& doll = PlaceMonster({0, 7});
    // Switched off, the doll is just the model for those that the mother calls.
    doll.Owner().SetActive(false);
    SpawnBehaviour spawn;
    spawn.phases.push_back({1, {&doll.Owner()}});
    profile.behaviours = {&spawn};
    EnemyElement& mother = PlaceMonster({7, 0});
    mother.WasInstantiatedFrom(&profile);
    auto& all = Object::Create("all", &grid->Owner()).Add<ObjectiveKillAllElement>([&](auto& all) {
        all.targets = {&profile, &doll.Owner()};
    });
    At({1, 7}).AddElement(all);
    Signals::ConnectSignal<ObjectiveSignal>(all, Place<ObjectiveFinalElement>({2, 7}));
    battle.StartLevel(*grid);
    RunFrames(2);
    EndTurn();
    mother.ReceiveAttack({.damage = 100});
    EndTurn();
    // The mother is dead, but those she called are targets as well, by way of the doll, and still
    // live.
    EXPECT_FALSE(battle.IsLevelEnding());
    for (const Ref<EnemyElement>& called : battle.AllOf<EnemyElement>())
        called->ReceiveAttack({.damage = 100});
    EndTurn();
    EXPECT_TRUE(battle.IsLevelEnding());
}

INSTANTIATE_TEST_SUITE_P(Goals, LevelEndTest, testing::Values(Goal::Deaths, Goal::Objective, Goal::KillAll));

}  // namespace
}  // namespace quib
