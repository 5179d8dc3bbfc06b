/*
 * Checks waiting for several routines, for their end and for time. A host component runs the
 * routines and writes a name and a frame number into one string whenever something ends, so a
 * single comparison covers both order and timing. Frames count from the host's creation, and a
 * routine runs up to its first wait as soon as it is started, which is why entries with a 0 appear
 * before any frame has run.
 */
#include "core/routines/Waiter.h"

#include "core/events/Invoke.h"
#include "core/time/TimeManager.h"
#include "engine/EngineTest.h"

namespace quib {
namespace {

/// Runs a test's routines, and logs the frame in which each ended.
class Host : public Component {
public:
    // Takes the name by value, since the routine goes on after the caller's string is gone.
    Routine Take(std::string name, int frames) {
        for (int i = 0; i < frames; ++i)
            co_await NextFrame();
        Note(name);
    }
    Routine Fail() {
        // Waits first, so that the exception comes up while frames run and not inside Start.
        co_await NextFrame();
        throw std::runtime_error("it went wrong");
    }
    Routine Await(Routine routine) {
        co_await std::move(routine);
        Note("done");
    }
    // Waits for a routine that was started elsewhere, while the overload above is given one to
    // run.
    Routine Await(RoutineHandle routine) {
        co_await routine;
        Note("done");
    }
    void Note(const std::string& name) {
        ended += name + std::to_string(World::Current().time.Frame() - firstFrame) + " ";
    }

    std::string ended;
    uint32_t firstFrame = World::Current().time.Frame();

private:
    BOOST_DESCRIBE_CLASS(Host, (Component), (), (), ())
};
REGISTER_COMPONENT(Host)

class WaiterTest : public EngineTest {
protected:
    // A negative length stands for an empty routine, 0 for one that ends at once.
    std::vector<Routine> Routines(std::initializer_list<int> lengths) {
        std::vector<Routine> routines;
        for (int frames : lengths)
            routines.push_back(frames < 0 ? Routine() : host.Take("r", frames));
        return routines;
    }

    Host& host = Make<Host>();
};

TEST_F(WaiterTest, AJoinEndsWithTheLastOfAll) {
    host.Start(
        host.Await(Waiter::ForAll(host, host.Take("a", 3), host.Take("b", 0), Routine(), host.Take("c", 1))));
    RunFrames(5);
    // The join ends in frame 3, the same as its longest routine, without a frame in between. The
    // empty routine doesn't hold it up.
    EXPECT_EQ(host.ended, "b0 c1 a3 done3 ");
}

TEST_F(WaiterTest, EmptyRoutinesOnlyTakeAFrameInAList) {
    host.Start(host.Await(Waiter::ForAll(host, Routine(), Routine())));
    host.Start(host.Await(Waiter::ForAll(host, Routines({}))));
    EXPECT_EQ(host.ended, "done0 done0 ");
    host.Start(host.Await(Waiter::ForAll(host, Routines({-1, 0, -1}))));
    RunFrames(2);
    // An empty routine inside a list costs a frame, so this join ends in frame 1 although its only
    // real routine ended in frame 0.
    EXPECT_EQ(host.ended, "done0 done0 r0 done1 ");
}

TEST_F(WaiterTest, AJoinEndsEvenIfARoutineFailsOrIsStopped) {
    Host& other = Make<Host>();
    host.Start(host.Await(Waiter::ForAll(other, other.Fail(), other.Take("other", 5))));
    RunFrames(2);
    EXPECT_NE(TakeErrors().find("it went wrong"), std::string::npos);
    // The failed routine is over, but the join still waits for the one that takes 5 frames.
    EXPECT_EQ(host.ended, "");
    // Keeps the memory of the destroyed host, whose log is read at the end.
    IntrusivePtr<Host> kept = &other;
    other.Owner().Destroy();
    RunFrames(2);
    // Destroying the other host stops its routine before the 5 frames are over. The join must
    // notice this, or its waiter would hang forever.
    EXPECT_EQ(host.ended, "done4 ");
    EXPECT_EQ(kept->ended, "");
}

TEST_F(WaiterTest, TheJoinAsARoutineStartsThemWhenItIsAwaited) {
    Routine join = Waiter::ForAllEnumerator(host, Routines({0, 2}));
    RunFrames(3);
    EXPECT_EQ(host.ended, "");
    // Three frames have passed without the routines starting. They begin only now, so the lengths
    // 0 and 2 end in frames 3 and 5.
    RoutineHandle waiter = host.Start(host.Await(std::move(join)));
    EXPECT_EQ(host.ended, "r3 ");
    waiter.Stop();
    RunFrames(3);
    EXPECT_EQ(host.ended, "r3 r5 ") << "each runs for itself";
}

TEST_F(WaiterTest, AListenersRoutineBeginsBeforeTheNextListenerIsAsked) {
    struct Hooks : Tracked {
        Routine Take() {
            host->Note("asked");
            return host->Take("begun", 0);
        }
        Host* host;
    } hooks;
    hooks.host = &host;
    ListenerList<Routine> event;
    event.Subscribe(&hooks, &Hooks::Take);
    event.Subscribe(&hooks, &Hooks::Take);
    host.Start(host.Await(Waiter::ForAllEnumerator(host, InvokeAndCollect(event))));
    // The event is called step by step while the join starts the routines. Collecting first would
    // give "asked0 asked0 begun0 begun0". The same listener subscribed twice is asked twice.
    EXPECT_EQ(host.ended, "asked0 begun0 asked0 begun0 done0 ");
}

TEST_F(WaiterTest, DoneCallsEvenIfTheRoutineFailsOrIsStopped) {
    host.Start(Waiter::Done(host.Take("a", 1), [this] { host.Note("call"); }));
    host.Start(Waiter::Done(host.Fail(), [this] { host.Note("call"); }));
    RoutineHandle started = host.Start(host.Take("b", 9));
    host.Start(Waiter::Done(started, [this] { host.Note("stopped"); }));
    started.Stop();
    // An empty callback is allowed and simply calls nothing.
    host.Start(Waiter::Done(host.Take("c", 1), nullptr));
    RunFrames(2);
    EXPECT_EQ(host.ended, "a1 call1 call1 stopped1 c1 ");
    EXPECT_NE(TakeErrors(), "");
}

TEST_F(WaiterTest, UnscaledSecondsPassWhileTheGameIsPaused) {
    TimeManager::SetTimeScale(host, 0, 0);
    host.Start(host.Await(Waiter::WaitCoroutine(1)));
    host.Start(Waiter::Done(Wait::ForUnscaledSeconds(0), [this] { host.Note("none"); }));
    host.Start(Waiter::Done(Wait::ForUnscaledSeconds(1), [this] { host.Note("unscaled"); }));
    RunSeconds(3);
    TimeManager::ResetTimeScale(host);
    RunSeconds(2);
    // A frame takes 1/50 s. The unscaled second is over in frame 50. The scaled one begins to pass
    // only after the 150 paused frames and needs 50 more.
    EXPECT_EQ(host.ended, "none0 unscaled50 done200 ");
}

}  // namespace
}  // namespace quib
