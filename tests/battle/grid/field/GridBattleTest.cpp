/*
 * Drives a battle through its phases and records what listeners are told and which phase is
 * current at that moment. The before event runs with the old phase still in place, the after event
 * with the new one, and the first start of a level calls its ready listeners in between. The other
 * tests cover the routine tied to a phase, listeners that throw or subscribe again during an
 * event, and the count of events in progress.
 */
#include "battle/grid/field/GridBattle.h"

#include "battle/grid/BattleTest.h"

namespace quib {
namespace {

using GridBattleTest = BattleTest;

struct Watcher : Component {
    void Before(Phase from, Phase to) { Tell("before", from, to); }
    void After(Phase from, Phase to) {
        Tell("after", from, to);
        // Changes the phase from within the event, so a second change starts before the first call
        // to SetCurrentPhase has returned.
        if (to == next) Battle().SetCurrentPhase(Phase::Enemies);
    }
    // Phases are written as their numbers: "before 14, now 1" is told on the way from phase 1 to
    // phase 4, while 1 is still current.
    void Tell(const char* when, Phase from, Phase to) {
        story += std::string(when) + " " + std::to_string(int(from)) + std::to_string(int(to)) + ", now " +
                 std::to_string(int(Battle().CurrentPhase())) + "\n";
    }
    void Forbidden(Phase, Phase) { Battle().SetCurrentPhase(Phase::Hazards); }
    void Ready() { story += "ready\n"; }

    std::string story;
    Phase next = Phase::Other;  // a phase to change to from within the event

    BOOST_DESCRIBE_CLASS(Watcher, (Component), (), (), ())
};
REGISTER_COMPONENT(Watcher)

TEST_F(GridBattleTest, APhaseChangeIsToldBeforeAndAfter) {
    auto& watcher = Make<Watcher>();
    battle.OnBeforePhaseChanged.Subscribe(&watcher, &Watcher::Before);
    battle.OnPhaseChanged.Subscribe(&watcher, &Watcher::After);
    battle.OnLevelReady(&watcher, &Watcher::Ready);
    battle.SetCurrentPhase(Phase::LevelStart);
    // Setting the current phase again tells nobody, so the text below has one change, not two.
    battle.SetCurrentPhase(Phase::LevelStart);
    EXPECT_EQ(std::exchange(watcher.story, ""), "before 01, now 0\nready\nafter 01, now 1\n");

    battle.OnLevelReady(&watcher, &Watcher::Ready);  // called at once, and only once
    watcher.next = Phase::Traps;
    battle.SetCurrentPhase(Phase::Traps);
    EXPECT_EQ(std::exchange(watcher.story, ""),
              "ready\nbefore 14, now 1\nafter 14, now 4\nbefore 45, now 4\nafter 45, now 5\n");
    battle.SetCurrentPhase(Phase::LevelEnd);
    // The level has ended, so this listener isn't called at once but waits for the next start.
    // Retiring it before then means it isn't called at all.
    battle.OnLevelReady(&watcher, &Watcher::Ready);
    battle.RetireOnLevelReady(&watcher, &Watcher::Ready);
    battle.SetCurrentPhase(Phase::LevelStart);
    EXPECT_EQ(watcher.story.find("ready"), std::string::npos);
}

TEST_F(GridBattleTest, ANewPhaseEndsTheRoutineOfTheLastOne) {
    struct Turn {
        static Routine Take(Ref<Watcher> watcher) {
            co_await NextFrame();
            // The phase change ends this very routine while it is running. It can't be cut off in
            // the middle, so it goes on to its next co_await and stops there.
            Battle().SetCurrentPhase(Phase::Enemies);
            watcher->story += "goes on to its next wait";
            co_await NextFrame();
            watcher->story += " and further";
        }
    };
    auto& watcher = Make<Watcher>();
    // Kept in phaseRoutine, which is what ties it to the phase. Its own change of phase would not
    // stop it otherwise.
    battle.Start(Turn::Take(&watcher), battle.phaseRoutine);
    RunFrames(5);
    EXPECT_EQ(watcher.story, "goes on to its next wait");
}

TEST_F(GridBattleTest, ListenersCannotChangeThePhaseBeforeItHasChanged) {
    auto& watcher = Make<Watcher>();
    battle.OnBeforePhaseChanged.Subscribe(&watcher, &Watcher::Forbidden);
    battle.SetCurrentPhase(Phase::Traps);
    // The listener's attempt fails with an error that is reported, and the change that was under
    // way is still carried out.
    EXPECT_EQ(battle.CurrentPhase(), Phase::Traps);
    EXPECT_EQ(
        TakeErrors(),
        "object: Watcher, OnBeforePhaseChanged: Cannot change phase during OnBeforePhaseChanged! (Trying to "
        "change to Hazards)\n");
}

struct Lamp : Component {
    void OnEnabled() override { WhileEnabled(Battle().OnPhaseChanged, &Lamp::PhaseChanged); }
    void PhaseChanged(Phase, Phase to) {
        // Counted before anything can throw, so a call that ends in the exception is included.
        ++heard;
        if (to == Phase::Traps) {
            // Ends and renews the subscription while the event is being sent out. The lamp must
            // neither miss a later phase nor hear the current one twice.
            SetEnabled(false);
            SetEnabled(true);
        }
        if (to == Phase::Hazards) throw std::runtime_error("burnt out");
    }
    int heard = 0;

    BOOST_DESCRIBE_CLASS(Lamp, (Component), (), (), ())
};
REGISTER_COMPONENT(Lamp)

TEST_F(GridBattleTest, FaultyListenersDontKeepOthersFromHearingOfAPhase) {
    auto &first = Make<Lamp>("first"), &second = Make<Lamp>("second");
    for (Phase phase : {Phase::Traps, Phase::Enemies, Phase::Hazards, Phase::Traps})
        battle.SetCurrentPhase(phase);
    // Four changes make four calls. A renewed subscription that was served in the same event would
    // raise the count, and an exception that stopped the event would lower it for the second lamp.
    EXPECT_EQ(first.heard, 4);
    EXPECT_EQ(second.heard, 4);
    EXPECT_EQ(TakeErrors(),
              "first: Lamp, OnPhaseChanged: burnt out\nsecond: Lamp, OnPhaseChanged: burnt out\n");
}

TEST_F(GridBattleTest, AnEventInProgressEndsWithItsRoutine) {
    struct Camera {
        static Routine Move() {
            // Lives in the coroutine's frame, so the count falls when the routine is destroyed,
            // even though the ten seconds are far from over.
            GridBattle::EventInProgress moving(Battle());
            co_await Wait::ForSeconds(10);
        }
    };
    auto& host = Make<Watcher>();
    host.Start(Camera::Move());
    // Already 1 without a frame having passed, because Start runs the routine up to its first
    // wait.
    EXPECT_EQ(battle.EventsInProgress(), 1);
    host.Owner().DestroyNow();
    RunFrames(1);
    EXPECT_EQ(battle.EventsInProgress(), 0);
}

}  // namespace
}  // namespace quib
