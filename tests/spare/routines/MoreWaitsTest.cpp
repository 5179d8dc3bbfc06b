/*
 * Checks routine waits and joins against clocks that run, stand still or cannot answer. A small
 * component awaits one wait twice and notes the time after each, and the fixture's instance of it
 * hosts the routines. Time passes while a test calls RunSeconds or RunFrames, so the checks sit
 * just before and just after the moment at which something should end.
 */
#include "spare/routines/MoreWaits.h"

#include "core/time/TimeManager.h"
#include "engine/EngineTest.h"
#include "engine/basics/Time.h"
#include "spare/routines/MoreJoins.h"
#include "spare/routines/WaitAndDispose.h"

namespace quib {
namespace {

class Patient : public Component {
public:
    Routine WaitTwice(GenericWait* wait) {
        for (int i = 0; i < 2; ++i) {
            // The same object is awaited in both rounds, so it must start afresh instead of
            // counting as already elapsed.
            co_await *wait;
            ends.push_back(World::Current().time.Now(Clock::Unscaled));
        }
    }
    std::vector<float> ends;
    BOOST_DESCRIBE_CLASS(Patient, (Component), (), (), ())
};
REGISTER_COMPONENT(Patient)

class MoreWaitsTest : public EngineTest {
protected:
    Patient& host = Make<Patient>();
};

TEST_F(MoreWaitsTest, AWaitBeginsWhenItIsAwaitedAndCanBeAwaitedAgain) {
    TimeManager::SetTimeScale(host, 0, 0);
    GenericWait wait(2, TimeSource::Unscaled);
    // These 3 seconds exceed the wait's 2. Had it counted from its construction, the first end
    // would come at start, not at start + 2.
    RunSeconds(3);
    const float start = world.time.Now(Clock::Unscaled);
    host.Start(host.WaitTwice(&wait));
    RunSeconds(5);
    ASSERT_EQ(host.ends.size(), 2);
    EXPECT_NEAR(host.ends[0], start + 2, 0.03f);
    EXPECT_NEAR(host.ends[1], start + 4, 0.03f);
}

TEST_F(MoreWaitsTest, TheClocksOfStepsStandStillInAPause) {
    RunSeconds(1);
    const float before = GetTime(TimeSource::FixedUnscaled);
    TimeManager::SetTimeScale(host, 0, 0);
    RunSeconds(1);
    EXPECT_NEAR(GetTime(TimeSource::FixedUnscaled), before, 1e-4f);
    // The clock stands still, yet its step length stays positive.
    EXPECT_GT(GetDeltaTime(TimeSource::FixedUnscaled), 0);
}

TEST_F(MoreWaitsTest, NamesAClockThatCannotTell) {
    try {
        GetDeltaTime(TimeSource::Real);
        FAIL();
    } catch (const std::invalid_argument& error) {
        EXPECT_STREQ(error.what(), "GetTime: Invalid delta time source 'Real'");
    }
    EXPECT_THROW(GenericWait(1, TimeSource(9)), std::invalid_argument);
}

TEST_F(MoreWaitsTest, JoinsWhatRunsAlready) {
    const RoutineHandle one = host.Start(Waiter::WaitCoroutine(1)),
                        three = host.Start(Waiter::WaitCoroutine(3));
    // The empty handle in the middle counts as done, so this join lasts as long as its longest
    // member, 3 seconds.
    const RoutineHandle few = Waiter::ForAll(host, one, RoutineHandle(), three);
    const RoutineHandle all = StartCoroutineOn(Waiter::ForAllCoroutine(host, one, three), host);
    RunSeconds(2.9);
    EXPECT_TRUE(few.IsRunning() && all.IsRunning());
    RunSeconds(0.2);
    EXPECT_TRUE(few.HasFinished() && all.HasFinished());
    EXPECT_FALSE(StartCoroutineOn({}, host));
    EXPECT_TRUE(Waiter::ForAll(host, std::vector{one, three}).HasFinished());
    // With an empty handle in the list the join still needs a frame, while the finished pair above
    // was done at once.
    const RoutineHandle withNone = Waiter::ForAll(host, std::vector{one, RoutineHandle()});
    EXPECT_TRUE(withNone.IsRunning());
    RunFrames(1);
    EXPECT_TRUE(withNone.HasFinished());
}

TEST_F(MoreWaitsTest, SeveralFollowOneAnother) {
    PooledList<Routine> waits;
    waits.push_back(Waiter::WaitCoroutine(1));
    // An empty routine takes no time, so the sum is 1 + 2 = 3 seconds, between the checks at 2.9
    // and 3.1.
    waits.push_back(Routine());
    waits.push_back(Waiter::WaitCoroutine(2));
    const RoutineHandle all = host.Start(WaitAndDispose(std::move(waits)));
    RunSeconds(2.9);
    EXPECT_TRUE(all.IsRunning());
    RunSeconds(0.2);
    EXPECT_TRUE(all.HasFinished());
}

}  // namespace
}  // namespace quib
