/*
 * Tests routines that run under a name on a host, with conditions, sequels and repeated waits.
 * Beacon provides the routines, which count in integers of the test, so a counter that stands
 * still shows that its routine has stopped. Starting runs a routine up to its first wait within
 * the call, and the counts rely on that.
 */
#include "spare/routines/Koroutine.h"

#include "engine/EngineTest.h"

namespace quib {
namespace {

class Beacon : public Component {
public:
    Routine Count(int* steps) {
        // Waits before it counts, so the number equals the frames since the start.
        for (;; ++*steps)
            co_await NextFrame();
    }
    Routine CountTo(int last, int* steps) {
        while (*steps < last) {
            // Counts before it waits: the first step falls within the start, and the end is
            // noticed one frame after the last.
            ++*steps;
            co_await NextFrame();
        }
    }
    /// Another routine takes over its name.
    Routine Replace(int* steps) {
        EXPECT_TRUE(Koroutine::IsRunning(*this, "blink"));
        // A name that is taken turns newcomers away unless they may overwrite. This holds even
        // while the routine that has the name is still in its first step.
        EXPECT_FALSE(Koroutine::Start(*this, Count(steps), "blink"));
        EXPECT_TRUE(Koroutine::Start(*this, Count(steps), "blink", Koroutine::Overwrite::Yes));
        co_await NextFrame();
        ADD_FAILURE() << "it was replaced";
    }
    BOOST_DESCRIBE_CLASS(Beacon, (Component), (), (), ())
};
REGISTER_COMPONENT(Beacon)

class KoroutineTest : public EngineTest {
protected:
    Beacon& host = Make<Beacon>();
    Beacon& other = Make<Beacon>();
    int steps = 0, later = 0;
};

TEST_F(KoroutineTest, ANameRunsOnceOnEachHost) {
    Koroutine::Start(host, host.Count(&steps), "blink");
    EXPECT_FALSE(Koroutine::Start(host, host.Count(&later), "blink"));
    EXPECT_TRUE(Koroutine::Start(other, other.Count(&later), "blink"));
    RunFrames(3);
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(later, 3);

    Koroutine::Start(host, host.CountTo(5, &later), "blink", Koroutine::Overwrite::Yes);
    Koroutine::Stop(other, "blink");
    RunFrames(5);
    EXPECT_EQ(steps, 3);
    // The new routine goes on from 3: it counts 4 at the start and 5 in the first frame, and then
    // ends. The old one on this host stays at 3.
    EXPECT_EQ(later, 5);
    EXPECT_FALSE(Koroutine::IsRunning(host, "blink"));
    EXPECT_FALSE(Koroutine::IsRunning(other, "blink"));
}

TEST_F(KoroutineTest, ANameIsKnownFromTheFirstStep) {
    // The routine replaces itself before its first wait, so the handle that comes back is already
    // finished with, while the name runs on with Count.
    EXPECT_FALSE(Koroutine::Start(host, host.Replace(&steps), "blink").IsRunning());
    RunFrames(2);
    EXPECT_EQ(steps, 2);
    Koroutine::Stop(host, "blink");
    RunFrames(2);
    EXPECT_EQ(steps, 2);
}

TEST_F(KoroutineTest, EndsWithItsConditionAndThenHasNoSequel) {
    bool isLit = true;
    int ends = 0;
    Koroutine::Start(host, host.Count(&steps), [&] { ++ends; }, [&] { return isLit; });
    Koroutine::Start(host, host.CountTo(3, &later), [&] { ++ends; });
    RunFrames(2);
    isLit = false;
    RunFrames(3);
    EXPECT_EQ(steps, 2);
    // Just the second routine ran to its end and calls its sequel. The first was broken off by its
    // condition, which doesn't count as an end.
    EXPECT_EQ(ends, 1);
    // The condition is false from the beginning, so nothing is started.
    EXPECT_FALSE(Koroutine::StartWhile(host, host.Count(&steps), [&] { return isLit; }));
}

TEST_F(KoroutineTest, WaitsAgainAndAgain) {
    int asked = 0;
    RoutineHandle waiting =
        host.Start(Koroutine::Until([&asked] { return ++asked > 2; }, Wait::ForSeconds(0.1)));
    RunSeconds(0.16);
    EXPECT_TRUE(waiting.IsRunning());
    RunSeconds(0.06);
    EXPECT_TRUE(waiting.HasFinished());
}

TEST_F(KoroutineTest, AnActionWaitsForItsTurn) {
    // Making the routine runs none of it; the step is taken within Start, without a frame.
    Routine action = Koroutine::Action([&] { ++steps; });
    EXPECT_EQ(steps, 0);
    host.Start(std::move(action));
    EXPECT_EQ(steps, 1);
}

}  // namespace
}  // namespace quib
