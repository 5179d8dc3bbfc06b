/*
 * Checks the course of a turn: its phases, its hooks, the routines queued in it and how it is cut
 * short. Actors stand in for monsters and a Clock listens to the events of the battle; both write
 * what happens into one shared story. Turn clears that story, plays a turn and hands back the
 * text, which the tests compare or search. Some tests step through the frames themselves, to stop
 * or restart a level midway. The last fixture gives both heroes common hitpoints and looks at the
 * defeat.
 */
#include "battle/flow/LevelRun.h"

#include "battle/flow/DefeatSequence.h"
#include "battle/flow/HeroTest.h"
#include "battle/flow/IWalksInEnemyTurn.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/SharedHitpointsModule.h"
#include "engine/TestListener.h"

namespace quib {
namespace {

// Shared by all tests in here and not emptied between them, so a test has to clear it before it
// reads it, by Turn or by hand.
std::string story;
void Tell(const std::string& what) {
    story += what + "\n";
}

/// Logs the calls it receives, and answers in one of many ways.
struct Actor : CellElement, IWalksInEnemyTurn {
    // The subscription lasts as long as the actor is on the grid, but a place in the turn doesn't:
    // Join asks for it anew whenever the event is raised.
    void OnAddedToGrid() override { Battle().OnEnemyQueueTurn.Subscribe(this, &Actor::Join); }
    void OnWillRemoveFromGrid() override {
        CellElement::OnWillRemoveFromGrid();
        Battle().OnEnemyQueueTurn.Unsubscribe(this, &Actor::Join);
    }
    void Join() { Battle().QueueForEnemyTurn(*this); }
    int EnemyTurnPriority() const override { return priority; }
    Routine RolloverEnemyTurn() override { return Say("rolls over"); }
    Routine EnemyTurn() override { return Say("acts"); }
    // Here a behaviour such as "steps, throws" is matched against what is being said, so the fault
    // strikes in that one stage and the others run normally. An actor that dies then waits for
    // ever, so its routine never ends by itself and the turn has to go on without it. The text is
    // taken by value because the routine outlives the call.
    Routine Say(std::string what) {
        Tell(Owner().Name() + " " + what);
        if (behaviour == what + ", throws") throw std::runtime_error("oops");
        co_await NextFrame();
        if (behaviour == what + ", waits for ever") co_await While([] { return true; });
        if (behaviour == what + ", dies") Owner().Destroy();
        if (behaviour == what + ", dies") co_await While([] { return true; });
    }

    bool PrepareMove() override { return steps > 0; }
    void OnPathsDecided() override {}
    void OnStartMove() override {}
    // Having no steps left counts before being blocked. A blocked actor with one step keeps it,
    // and is told so through OnEnemyWasBlocked.
    NextMove CheckNextMove() override {
        return steps == 0                  ? NextMove::Finished
               : behaviour == "is blocked" ? NextMove::Blocked
                                           : NextMove::Step;
    }
    // Not a coroutine itself, so the step is used up at the call, even if the routine it returns
    // throws. With steps at 1, CheckNextMove answers Step once and then Finished.
    Routine MoveOne() override {
        --steps;
        return Say("steps");
    }
    void OnEnemyWasBlocked() override { Tell(Owner().Name() + " gives up"); }
    bool MovesInGroup() const override { return true; }

    int priority = 0;
    int steps = 0;
    std::string behaviour;

    BOOST_DESCRIBE_CLASS(Actor, (CellElement), (), (), ())
};
REGISTER_COMPONENT(Actor)

/// Subscribes to all events of a turn.
struct Clock : Component {
    void OnEnabled() override {
        Battleground& battle = Battleground::Current();
        battle.OnAfterPlayerResolution.Subscribe(this, &Clock::AfterResolution);
        battle.OnBeforeTrapsTurns.Subscribe(this, &Clock::BeforeTraps);
        battle.OnBeforeEnemyTurns.Subscribe(this, &Clock::BeforeEnemies);
        // The battle forgets the listeners of this event after a turn and when a level starts. As
        // the Clock subscribes just once, it hears it in its first turn at most.
        battle.OnBeforeEnemyAttacks.Subscribe(this, &Clock::BeforeAttacks);
        battle.OnAfterEnemyTurns.Subscribe(this, &Clock::AfterEnemies);
        battle.OnAfterHazards.Subscribe(this, &Clock::AfterHazards);
        WhileEnabled(battle.OnPhaseChanged, &Clock::PhaseChanged);
    }
    void PhaseChanged(Phase, Phase to) { Tell("phase " + std::to_string(int(to))); }
    Routine AfterResolution() { return Hook("after resolution"); }
    Routine BeforeTraps() { return Hook("before traps"); }
    Routine BeforeEnemies() { return Hook("before enemies"); }
    Routine BeforeAttacks() { return Hook("before attacks"); }
    Routine AfterEnemies() { return Hook("after enemies"); }
    Routine AfterHazards() { return Hook("after hazards"); }
    // Logs first and fails a frame later, so the exception comes from a routine already under way
    // and the hook still appears in the story.
    Routine Hook(std::string what) {
        Tell(what);
        co_await NextFrame();
        if (what == failsAt) throw std::runtime_error("oops");
    }
    Routine Queued(std::string what) {
        Tell(what);
        co_await NextFrame();
    }
    // The co_return makes this a coroutine, so the inner routine is queued when the queue gets
    // here and not when the test calls it. It is therefore logged after "queued", in spite of its
    // high priority.
    Routine QueuedAndQueues(std::string what) {
        Battle().QueueCoroutine(Queued(what), GridBattle::Priority::High);
        co_return;
    }
    std::string failsAt;

    BOOST_DESCRIBE_CLASS(Clock, (Component), (), (), ())
};
REGISTER_COMPONENT(Clock)

class LevelRunTest : public HeroTest {
protected:
    Actor& PlaceActor(const char* name, glm::ivec2 coords, int priority = 0) {
        auto& actor = Place<Actor>(coords);
        actor.Owner().SetName(name);
        actor.priority = priority;
        return actor;
    }
    // Leaves the story empty again. The check on the phase catches a turn that ran into the frame
    // limit of EndTurn.
    std::string Turn() {
        story.clear();
        EndTurn();
        EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification) << "it hangs";
        return std::exchange(story, "");
    }
};

TEST_F(LevelRunTest, PhasesAndQueuedRoutinesRunInOrder) {
    auto& clock = Make<Clock>();
    // The higher priority goes first, so "quick" with 2 comes before "slow" with 1, both when
    // rolling over and when acting, although it was placed later.
    PlaceActor("slow", {0, 0}, 1).steps = 1;
    PlaceActor("quick", {0, 2}, 2);
    // During planning nothing holds the queue up, so the routine logs within the call. The last 8
    // characters are "at once" and its line break.
    battle.QueueCoroutine(clock.Queued("at once"));
    EXPECT_EQ(story.substr(story.size() - 8), "at once\n");
    battle.EndPlayerMovement();
    battle.QueueCoroutine(clock.Queued("queued"));
    battle.QueueCoroutine(clock.QueuedAndQueues("queued later"));
    const int cancelled = battle.QueueCoroutine(clock.Queued("cancelled"));
    // Queued last, but its priority puts it before the two that are still waiting.
    battle.QueueCoroutine(clock.Queued("queued first"), GridBattle::Priority::High);
    EXPECT_TRUE(battle.CancelQueuedCoroutine(cancelled));
    EXPECT_FALSE(battle.CancelQueuedCoroutine(cancelled));
    // Drops what was logged so far, so that the expected text begins with the hook after the
    // resolution.
    story.clear();
    while (battle.CurrentPhase() != Phase::PlayerPlanification)
        RunFrames(1);
    EXPECT_EQ(std::exchange(story, ""),
              "after resolution\nqueued first\nqueued\nqueued later\nphase 4\nbefore traps\nphase 5\n"
              "before enemies\nquick rolls over\nslow rolls over\nslow steps\nbefore attacks\nquick acts\n"
              "slow acts\nafter enemies\nphase 6\nafter hazards\nphase 2\n");
    EXPECT_EQ(Turn().find("before attacks"), std::string::npos) << "it forgets its listeners each time";
}

TEST_F(LevelRunTest, FaultyMonstersDontStopTheTurn) {
    auto& clock = Make<Clock>();
    // Its priority of 0 puts it behind the faulty one with 1. If "last acts" is in the story, the
    // turn got past the fault.
    PlaceActor("last", {0, 0});
    for (const char* behaviour : {"acts, throws", "rolls over, throws", "steps, throws", "acts, dies",
                                  "rolls over, dies", "steps, dies", "is blocked"}) {
        SCOPED_TRACE(behaviour);
        // Some behaviours destroy the actor during the turn. The Ref then turns empty, which the
        // clean-up below relies on.
        const Ref<Actor> faulty = &PlaceActor("faulty", {0, 2}, 1);
        faulty->behaviour = behaviour;
        // Without a step to take, the actor would neither fail at stepping nor find itself
        // blocked.
        faulty->steps = 1;
        const std::string turn = Turn();
        EXPECT_NE(turn.find("last acts"), std::string::npos) << turn;
        EXPECT_EQ(turn.find("gives up") != std::string::npos, std::string(behaviour) == "is blocked");
        // Taking the errors also empties them, so each round sees its own. An error is expected of
        // the three behaviours that throw; dying and being blocked must cause none with this text.
        EXPECT_EQ(TakeErrors().find("oops") != std::string::npos, std::string(behaviour).ends_with("throws"));
        if (faulty) faulty->Owner().DestroyNow();
        RunFrames(1);
    }
    // Turn itself checks that planning is reached again, so a failing hook must be reported and
    // yet not stop the turn.
    for (const char* hook : {"after resolution", "before traps", "after enemies", "after hazards"}) {
        clock.failsAt = hook;
        Turn();
        EXPECT_NE(TakeErrors().find("oops"), std::string::npos) << hook;
    }
}

TEST_F(LevelRunTest, NothingOfAnEarlierRunIsUnderWayInTheNext) {
    auto& clock = Make<Clock>();
    PlaceActor("slow", {0, 0}, 1).steps = 3;
    // Cuts the turn off after 0 to 140 frames, so that the restart meets it at different stages.
    for (int frames = 0; frames < 150; frames += 10) {
        SCOPED_TRACE(frames);
        battle.EndPlayerMovement();
        battle.QueueCoroutine(clock.Queued("queued"));
        RunFrames(frames);
        battle.StartLevel(*grid);
        EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification);
        // From here on the new run just waits for the players. A phase or a queued routine in the
        // story could only come from the run before.
        story.clear();
        RunSeconds(5);
        EXPECT_EQ(story.find("phase"), std::string::npos) << story;
        EXPECT_EQ(story.find("queued"), std::string::npos) << story;
    }
}

TEST_F(LevelRunTest, HooksForTheMonstersAttacksEndWithTheirLevel) {
    Make<Clock>();
    battle.StartLevel(*grid);
    EXPECT_EQ(Turn().find("before attacks"), std::string::npos);
}

TEST_F(LevelRunTest, TheHeroesBeginWithAtLeastOneHitpoint) {
    // A thousandth of 50 hitpoints is 0.05, which would round to 0 and have the heroes dead at the
    // start. The blueprint is read by StartLevel, so it has to be changed first.
    grid->blueprint->lifeAtStart = 0.001f;
    battle.StartLevel(*grid);
    EXPECT_EQ(quib->Hitpoints()->Hitpoints(), 1);
    EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification);
}

TEST_F(LevelRunTest, TheTurnWaitsForMinesAndEventsInProgress) {
    // Each hold lasts as long as its object, and the optionals let the test release them one by
    // one. The blast keeps the turn in the players' resolution; once it is gone, the event stops
    // it at the traps.
    std::optional<DeathLock::Hold> blast(std::in_place);
    std::optional<GridBattle::EventInProgress> event(std::in_place, battle);
    battle.EndPlayerMovement();
    RunSeconds(5);
    EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerResolution);
    EXPECT_TRUE(battle.IsInputLocked());
    blast.reset();
    RunSeconds(5);
    EXPECT_EQ(battle.CurrentPhase(), Phase::Traps);
    event.reset();
    RunSeconds(2);
    EXPECT_EQ(battle.CurrentPhase(), Phase::PlayerPlanification);
}

/// A trap may have noticed their plan.
TEST_F(LevelRunTest, HeroesStrikeOnlyIfTheyStillCanAfterThePlanning) {
    using Attack = std::shared_ptr<ActionPattern::Context>;
    std::string struck;
    // AfterAttack is raised in both cases. A hero who couldn't strike passes no attack, which is
    // how the two are told apart.
    const TestListener listener(quib->AfterAttack, [&](PlayerElement&, const Attack& attack) {
        struck += attack ? "struck " : "stood still ";
    });
    for (const auto disabled : {ActionPatternMask::None, ActionPatternMask::All}) {
        quib->DisableAttacks(*grid, disabled);
        EndTurn();
    }
    EXPECT_EQ(struck, "struck stood still ");
}

/// A trap may kill them on their way, or the player may start again while he plans.
TEST_F(LevelRunTest, NoPlanStaysOnTheFieldWhenTheLevelEndsBeforeItsHeroHasActed) {
    // Marks are made from templates, so without one there would be no attack marks to find or to
    // miss.
    grid->markTemplates.attackMarks = {{.mark = &Object::Create("mark")}};
    enum End { Won, Lost, Restarted };
    for (const End end : {Won, Lost, Restarted}) {
        SCOPED_TRACE(end);
        Plan(*quib, {{1, 0}});
        Plan(*guest, {{-1, 0}});
        // Makes sure that there is a ghost and a mark to clear away; otherwise the checks below
        // would hold from the start.
        ASSERT_TRUE(guest->Ghost()->Owner().IsActive());
        ASSERT_FALSE(guest->marks.EnumerateMarks(MarkTag::Attack).empty());
        // The level is won or lost right after planning, before a frame lets the heroes act. The
        // restart comes while they still plan.
        if (end != Restarted) battle.EndPlayerMovement();
        if (end == Won) battle.EndLevel();
        if (end == Lost) quib->ReceiveAttack({.damage = 100});
        if (end == Restarted) battle.StartLevel(*grid);
        RunFrames(1);
        EXPECT_FALSE(guest->Ghost()->Owner().IsActive());
        EXPECT_EQ(guest->plan.PathLength(), 0) << "the line to it would stay, too";
        if (end != Restarted)
            EXPECT_TRUE(guest->marks.EnumerateMarks(MarkTag::Attack).empty()) << "he strikes nobody now";
        battle.StartLevel(*grid);
    }
}

/// Otherwise a plan might lead to something other than what was foreseen.
TEST_F(LevelRunTest, ThePlayersPlanningChangesNobodysLuck) {
    // A copy draws the same numbers as the original but leaves it untouched, so this is the number
    // the world would give next. The draw from the world then stands for one made while planning.
    // EndPlayerMovement has to undo it, or the last line would get the second number of the
    // sequence.
    Random luck = world.random;
    const int foreseen = luck.Range(0, 1000);
    world.random.Range(0, 1000);
    battle.EndPlayerMovement();
    EXPECT_EQ(world.random.Range(0, 1000), foreseen);
}

/// Notes where Quib stands after the other hero's attack.
TEST_F(LevelRunTest, BothHeroesMoveBeforeAJointAttack) {
    Cell* quibAt = nullptr;
    const TestListener witness(guest->AfterAttack,
                               [&] { quibAt = Battleground::Current().QuibPlayer()->MainCell(); });
    guest->SetDirection({1, 0});
    for (const bool isTogether : {false, true}) {
        // Quib walks three cells from (2, 2) to (5, 2). With the guest at (6, 2) he ends up next
        // to him and they attack together; with the guest at (6, 5) each attacks alone.
        At({6, isTogether ? 2 : 5}).AddElement(*guest);
        At({2, 2}).AddElement(*quib);
        auto& power = *quib->GetBuff<SpecialAttackBuff>();
        power.config.maxCharge = 3;
        power.SetCharge(3);
        Plan(*guest, {{1, 0}, {-1, 0}});  // so that he acts first
        Plan(*quib, {{1, 0}, {1, 0}, {1, 0}});
        EXPECT_EQ(guest->PlannedAttack(),
                  isTogether ? ActionPatternType::ComboAttack : ActionPatternType::Solo);
        Turn();
        // When alone, the guest strikes before Quib has set out, so Quib is still at (2, 2). In a
        // joint attack he must already have arrived at (5, 2).
        EXPECT_EQ(quibAt, &At({isTogether ? 5 : 2, 2}));
        EXPECT_EQ(quib->GetBuff<SpecialAttackBuff>()->Charge(), isTogether ? 0 : 3) << "it costs all of it";
    }
}

/// Notes whose fall it is asked to show.
struct Witness : Component, DefeatSequence {
    Routine Play(Ref<PlayerElement> hero) override {
        Tell(hero->Owner().Name() + " falls");
        co_return;
    }

    BOOST_DESCRIBE_CLASS(Witness, (Component), (), (), ())
};
REGISTER_COMPONENT(Witness)

class SharedFateTest : public HeroTest {
protected:
    // Both heroes draw on one pool, so its being empty doesn't tell who was struck. That has to be
    // remembered from the blow itself.
    void GiveHitpoints(PlayerElement& hero) override {
        hero.Owner().Add<SharedHitpointsModule>([](SharedHitpointsModule& module) {
            module.hitpointsGroup = "heroes";
            module.hitpoints = module.maxHitpoints = 50;
            module.destroyOnDeath = false;
        });
    }
};

TEST_F(SharedFateTest, TheDefeatShowsTheHeroWhoTookTheLastBlow) {
    battle.Owner().Add<Witness>();
    story.clear();
    for (PlayerElement* struck : {guest.Get(), quib.Get()}) {
        struck->ReceiveAttack({.damage = 100});
        // The sequence gets a frame to log the fall before the restart ends this run and refills
        // the hitpoints.
        RunFrames(1);
        battle.StartLevel(*grid);
    }
    EXPECT_EQ(story, "Guest falls\nQuib falls\n");
}

}  // namespace
}  // namespace quib
