/*
 * Runs frames by hand and checks what happens in them and in which order. Hooks, listeners,
 * routines and tasks add a word to the shared string order, which a test clears before the part it
 * is interested in and then compares as a whole. The other tests are about time, that is its
 * limits, its scale and its exactness, and about random numbers, the parts of a world and the
 * logging of mistakes. RunFrame takes the seconds that have passed, so nothing depends on the
 * speed of the machine.
 */
#include "engine/FileTest.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Screen.h"
#include "engine/frame/Application.h"
#include "engine/frame/Tasks.h"
#include "engine/scenes/Scenes.h"

namespace engine {
namespace {

std::string order;
void Note(std::string_view word) {
    order += std::string(word) + " ";
}

class Clerk : public Component {
public:
    // Waits before it writes, so starting it leaves no word and each word stands for one completed
    // wait.
    Routine WriteInSteps() {
        while (true) {
            co_await NextStep();
            Note("step-routine");
        }
    }
    // Passes two points in each frame, one after the frame hooks and one after drawing, so order
    // shows both.
    Routine Write() {
        while (true) {
            co_await NextFrame();
            Note("routine");
            co_await EndOfFrame();
            Note("end-routine");
        }
    }
    void SceneLoaded(Scene*) { Note("scene"); }
    void Devices() { Note("devices"); }
    void Ui() { Note("ui"); }
    void AfterSteps() { Note("after-steps"); }
    void Overlaps() { Note("overlaps"); }
    void AfterFrames() { Note("after-frames"); }
    void Clips() { Note("clips"); }
    void AfterLate() { Note("after-late"); }
    void BeforeDraw() { Note("before-draw"); }
    void Draw() { Note("draw"); }

protected:
    void OnFirstFrame() override { Note("first"); }
    void OnStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDestroyed() override { Note("destroyed"); }

private:
    BOOST_DESCRIBE_CLASS(Clerk, (Component), (), (), ())
};
REGISTER_COMPONENT(Clerk)

class Faulty : public Component {
public:
    void Draw() { throw std::runtime_error("no paint"); }

protected:
    void OnFrame() override { throw std::runtime_error("oops"); }

private:
    BOOST_DESCRIBE_CLASS(Faulty, (Component), (), (), ())
};
REGISTER_COMPONENT(Faulty)

class FrameTest : public FileTest {};

TEST_F(FrameTest, RunsItsPartsInOrder) {
    Clerk& clerk = Make<Clerk>();
    world.scenes.OnLoaded.Subscribe(&clerk, &Clerk::SceneLoaded);
    world.OnReadDevices.Subscribe(&clerk, &Clerk::Devices);
    world.OnUiEvents.Subscribe(&clerk, &Clerk::Ui);
    world.OnStep.Subscribe(&clerk, &Clerk::AfterSteps);
    world.OnOverlaps.Subscribe(&clerk, &Clerk::Overlaps);
    world.OnFrame.Subscribe(&clerk, &Clerk::AfterFrames);
    world.OnPlayClips.Subscribe(&clerk, &Clerk::Clips);
    world.OnLateFrame.Subscribe(&clerk, &Clerk::AfterLate);
    world.OnBeforeDraw.Subscribe(&clerk, &Clerk::BeforeDraw);
    world.OnDraw.Subscribe(&clerk, &Clerk::Draw);
    clerk.Start(clerk.WriteInSteps());
    clerk.Start(clerk.Write());
    // Gets the first frame over with, so that "first" and the start of the routines don't mix with
    // the order below.
    RunFrames(1);
    // Destroying waits for the end of the frame. That is why the clerk still hears all of the next
    // one and "destroyed" comes last.
    clerk.Destroy();
    Write("empty.json", "[]");
    world.scenes.Load("empty.json");
    world.tasks.Run([] { Note("task"); });
    world.tasks.Run([] { Note("second-task"); });
    world.tasks.CallNextFrame([] { Note("call"); });
    order.clear();
    // Time for two steps, and each runs in full, with hook, listeners and routines, before the
    // next begins.
    world.RunFrame(2 * Time::stepSeconds);
    EXPECT_EQ(order,
              "scene task second-task call devices ui "
              "step after-steps step-routine step after-steps step-routine overlaps "
              "frame after-frames routine clips late after-late before-draw draw end-routine destroyed ");
}

TEST_F(FrameTest, AnExceptionInAHookIsLoggedAndTheFrameGoesOn) {
    Faulty& faulty = Make<Faulty>("faulty");
    Clerk& clerk = Make<Clerk>();
    world.OnDraw.Subscribe(&faulty, &Faulty::Draw);
    // Subscribed after the faulty one, so its "draw" shows that an exception doesn't keep the
    // event from the others.
    world.OnDraw.Subscribe(&clerk, &Clerk::Draw);
    order.clear();
    RunFrames(1);
    EXPECT_EQ(TakeErrors(), "faulty: Faulty, OnFrame: oops\nfaulty: Faulty, OnDraw: no paint\n");
    EXPECT_EQ(order, "first step frame late draw ");
    faulty.Owner().DestroyNow();
    RunFrames(1);  // destroyed components get no events
}

/// Gets the system's events, after another handler has thrown.
struct Citizen : Tracked {
    explicit Citizen(World& world) {
        auto& application = world.Part<Application>();
        for (auto* event : {&application.OnFocusChanged, &application.OnPausedChanged}) {
            // The handler that throws comes first, so hearing anything at all proves that the
            // event went on.
            event->Subscribe(this, &Citizen::Throw);
            event->Subscribe(this, &Citizen::Hear);
        }
        world.Part<Screen>().OnChanged.Subscribe(this, &Citizen::ThrowAtScreen);
        world.Part<Screen>().OnChanged.Subscribe(this, &Citizen::SeeScreen);
    }
    void Throw(bool) { throw std::runtime_error("too much"); }
    void Hear(bool value) { Note(value ? "yes" : "no"); }
    void ThrowAtScreen() { Throw(true); }
    void SeeScreen() { Note("screen"); }
};

TEST_F(FrameTest, SystemChangesAreAnnouncedOnceToAllListeners) {
    Citizen citizen(world);
    auto& application = world.Part<Application>();
    order.clear();
    // The first round sets what is already the case, and the third repeats the second, so neither
    // announces anything. Focus and pause get opposite values, hence "no yes" and later "yes no".
    for (bool value : {true, false, false, true}) {
        application.SetFocus(value);
        application.SetPaused(!value);
        world.Part<Screen>().SetPixels({value ? 1280 : 0, 720});
    }
    EXPECT_EQ(order, "no yes screen yes no screen ");
    EXPECT_NE(TakeErrors().find("OnFocusChanged: too much\nOnPausedChanged: too much\nOnChanged: too much"),
              std::string::npos);
}

TEST_F(FrameTest, AfterALongPauseTheGameOnlyCatchesUpAMoment) {
    order.clear();
    Make<Clerk>();
    // An hour counts as 0.25 seconds, which is room for 12 steps. Without the limit the game would
    // have to make up for all of it in one frame.
    world.RunFrame(3600);
    EXPECT_EQ(world.time.Now(Clock::Unscaled), 0.25f);
    EXPECT_EQ(order, "first step step step step step step step step step step step step frame late ");
}

TEST_F(FrameTest, TheScaleSlowsTheGameButNotTheOtherClocks) {
    world.time.SetScale(0.5);
    RunSeconds(2);
    EXPECT_NEAR(world.time.Now(), 1, 1e-5);
    EXPECT_NEAR(world.time.Now(Clock::Fixed), 1, 1e-5);
    EXPECT_NEAR(world.time.Now(Clock::Unscaled), 2, 1e-5);
    EXPECT_NEAR(world.time.Now(Clock::Real), 2, 1e-5);
}

TEST_F(FrameTest, RealTimeGoesOnWithinAFrameButWaitsLookAtItOnce) {
    // It has to be static, as Work belongs to a local struct and couldn't reach an ordinary local
    // variable.
    static double now = 0;
    struct Sleeper : Tracked {
        static Routine Sleep(double seconds, bool* isAwake) {
            co_await Wait::ForRealSeconds(seconds);
            *isAwake = true;
        }
        void Work() { now += 0.3; }
    };
    world.time.SetRealClock([] { return now; });
    Sleeper sleeper;
    world.OnFrame.Subscribe(&sleeper, &Sleeper::Work);
    bool isAwake = false;
    Make<Clerk>().Start(Sleeper::Sleep(0.5, &isAwake));
    // The frames begin at 0 and 0.3, and each works for 0.3 seconds. When the routine gets its
    // turn in the second one, the clock already says 0.6, but the wait for 0.5 goes by the
    // beginning of the frame. The third begins at 0.6 and wakes it.
    RunFrames(2);
    EXPECT_EQ(world.time.Now(Clock::Real), 0.6f);
    EXPECT_FALSE(isAwake) << "the frame began before its time";
    RunFrames(1);
    EXPECT_TRUE(isAwake);
}

TEST_F(FrameTest, WaitsStayExactInALongGame) {
    struct Count {
        static Routine Ticks(int* ticks) {
            // Counts after the wait, so one that is still running at the end doesn't count.
            for (;; ++*ticks)
                co_await Wait::ForSeconds(0.1);
        }
    };
    int ticks = 0;
    Clerk& clerk = Make<Clerk>();
    RoutineHandle counting = clerk.Start(Count::Ticks(&ticks));
    RunSeconds(100);
    // The routine writes through a pointer to the local ticks, so it has to stop before that goes
    // away.
    counting.Stop();
    // If rounding made waits end a frame late and the next ones started from there, the delays
    // would add up and ticks would be missing.
    EXPECT_EQ(ticks, 1000);
}

TEST_F(FrameTest, TheSameSeedGivesTheSameNumbersWithinTheirBounds) {
    Random random;
    auto draw = [&](uint64_t seed) {
        random.Seed(seed);
        std::string drawn;
        for (int i = 0; i < 1000; ++i) {
            // Whole numbers exclude the upper bound, so this gives -2 to 2, whereas real numbers
            // may reach it. An empty range like 4 to 4 gives its lower bound.
            int whole = random.Range(-2, 3);
            float real = random.Range(1.0f, 2.0f);
            EXPECT_TRUE(whole >= -2 && whole < 3 && real >= 1 && real <= 2);
            drawn += std::to_string(whole) + " " + std::to_string(real) + " ";
        }
        return drawn;
    };
    EXPECT_EQ(draw(5), draw(5));
    EXPECT_NE(draw(5), draw(6));
    EXPECT_EQ(random.Range(4, 4), 4);
}

struct Pump : WorldPart {
    ~Pump() { Note("pump-ends"); }
    int strokes = 0;
};
struct Fountain : WorldPart {
    // Asks for the Pump while the Fountain is still being made, so the Pump is finished first.
    // Parts end in the opposite order, and the Fountain could still use the Pump in its
    // destructor.
    Fountain() { ++World::Current().Part<Pump>().strokes; }
    ~Fountain() { Note("fountain-ends"); }
};

TEST(WorldPartTest, IsMadeOncePerWorldAndOutlivesItsUsers) {
    order.clear();
    for (int i = 0; i < 2; ++i) {
        World world;
        EXPECT_EQ(&world.Part<Fountain>(), &world.Part<Fountain>());
        // Asking twice made one Fountain, and the second world got a Pump of its own, otherwise
        // this would be 2.
        EXPECT_EQ(world.Part<Pump>().strokes, 1);
    }
    EXPECT_EQ(order, "fountain-ends pump-ends fountain-ends pump-ends ");
}

TEST_F(FrameTest, ACheckLogsAndGoesOn) {
    EXPECT_TRUE(Check(true, "unseen"));
    EXPECT_FALSE(Check(false, "{0} has {1} of {2}", "cell", 3, 4.5));
    // A message that can't be formatted is logged as it stands, so a mistake in it neither throws
    // nor hides the failed check.
    Check(false, "a wrong {placeholder");
    EXPECT_EQ(TakeErrors(), "cell has 3 of 4.5\na wrong {placeholder\n");
}

}  // namespace
}  // namespace engine
