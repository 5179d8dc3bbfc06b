/*
 * Checks how the platformer brings services and backends together, whichever comes first, and what
 * becomes of a backend that fails or doesn't answer. The fake store serves as a backend for both
 * achievements and storage and notes what it hears. A test steers its loading through the task
 * that Load() returns: done, still open, failed or null.
 */
#include "game/platform/Platformer.h"

#include "game/GameTest.h"
#include "game/platform/Achievements.h"
#include "game/platform/Storage.h"

namespace quib {
namespace {

// Has no behaviour of its own; it is there because a routine is started on a component.
class Waiting : public Component {
    BOOST_DESCRIBE_CLASS(Waiting, (Component), (), (), ())
};
REGISTER_COMPONENT(Waiting)

class Store : public Tracked, public AchievementsBackend, public StorageBackend {
public:
    using StorageBackend::Load;

    explicit Store(std::string name, int priority = 0) : name(std::move(name)), priority(priority) {}

    std::string Identifier() const override { return name; }
    int Priority() const override { return priority; }
    std::shared_ptr<PlatformTask> Load() override {
        ++loads;
        // The same task goes to every caller, so a test can end it later from outside.
        return loading;
    }
    void Achieved(const std::string& id) override { heard += id + " "; }
    void Achieved(const std::string&, int, int) override {}
    std::shared_ptr<PlatformTask> Save(const std::string&, std::string data) override {
        heard += data + " ";
        return PlatformTask::Done();
    }
    std::shared_ptr<PlatformTask> Load(const std::string&) override {
        return PlatformTask::Done("from " + name);
    }
    void Remove(const std::string&) override {}

    std::string name, heard;
    int priority, loads = 0;
    std::shared_ptr<PlatformTask> loading = PlatformTask::Done();
};

class PlatformerTest : public GameTest {
protected:
    Platformer& platformer = Platformer::Current();
};

TEST_F(PlatformerTest, ServicesAndBackendsFindEachOtherInAnyOrder) {
    // Two of equal priority and one with the default of 0.
    Store early("early", 5), late("late", 5), weak("weak");
    platformer.RegisterBackend(early);
    platformer.UseService<Storage>();
    platformer.UseService<Achievements>();
    auto* storage = platformer.GetService<Storage>();
    EXPECT_EQ(storage->ActiveBackend(), &early);
    platformer.RegisterBackend(late);
    platformer.RegisterBackend(weak);
    EXPECT_EQ(storage->ActiveBackend(), &late) << "the last of equals";
    EXPECT_EQ(early.loads, 1) << "once for both services";
    EXPECT_EQ(storage->Load("key")->Text(), "from late");
    storage->Save("key", "data");
    platformer.GetService<Achievements>()->Achieved({"aid", "", ""});
    // Saves and achievements reach all three backends, while the load above was answered by the
    // active one alone.
    for (Store* store : {&early, &late, &weak})
        EXPECT_EQ(store->heard, "data aid ");

    EXPECT_TRUE(storage->IsBackendRegistered(late));
    platformer.UnregisterBackend(late);
    EXPECT_FALSE(storage->IsBackendRegistered(late));
    // With the last of the equals gone, the other one with priority 5 takes over again, not the
    // weak one.
    EXPECT_EQ(storage->ActiveBackend(), &early);
    platformer.UseService<Storage>();
    EXPECT_EQ(TakeErrors(), "Platformer: Service 'Storage' is already loaded\n");
}

TEST_F(PlatformerTest, ABackendThatFailsIsDropped) {
    Store failing("failing", 100), silent("silent", 100);
    // A task that nobody has ended yet keeps the backend loading until the test fails it below.
    failing.loading = std::make_shared<PlatformTask>();
    // Null instead of a task counts as a failure at once, without waiting.
    silent.loading = nullptr;
    platformer.UseService<Storage>();
    platformer.RegisterBackend(failing);
    platformer.RegisterBackend(silent);
    auto* storage = platformer.GetService<Storage>();
    // A backend may be the active one while it is still loading; it loses the place only when it
    // fails.
    EXPECT_EQ(storage->ActiveBackend(), &failing);
    EXPECT_NE(TakeErrors().find("'silent' failed to load"), std::string::npos);
    failing.loading->Fail("no network");
    EXPECT_EQ(TakeErrors(), "Platformer: Backend 'failing' failed to load\nno network.\n");
    EXPECT_EQ(storage->ActiveBackend()->Identifier(), "PrefsStorage");
    platformer.UseService<Achievements>();
    // A service that starts after the failure isn't offered the dropped backend either.
    EXPECT_TRUE(platformer.GetService<Achievements>()->AllBackends().empty());
}

TEST_F(PlatformerTest, WaitsForBackendsButNotForEver) {
    Store slow("slow"), dead("dead");
    slow.loading = std::make_shared<PlatformTask>();
    platformer.UseService<Storage>();
    platformer.RegisterBackend(slow);
    RoutineHandle wait = Make<Waiting>().Start(platformer.WaitForLoad());
    RunSeconds(2);
    // Two seconds are still within the time that a backend is given.
    EXPECT_TRUE(wait.IsRunning());
    slow.loading->Succeed();
    RunFrames(1);
    EXPECT_FALSE(wait.IsRunning());

    dead.loading = std::make_shared<PlatformTask>();
    // The storage service already runs, so two services now depend on the dead backend. Waiting
    // for them one after the other would add up their limits and take longer than these 11
    // seconds.
    platformer.UseService<Achievements>();
    platformer.RegisterBackend(dead);
    wait = Make<Waiting>().Start(platformer.WaitForLoad());
    RunSeconds(11);
    EXPECT_FALSE(wait.IsRunning()) << "two services wait no longer than one";
    EXPECT_NE(TakeErrors().find("'dead' doesn't answer"), std::string::npos);
}

}  // namespace
}  // namespace quib
