/*
 * Checks the Google Play backend against a fake phone that records the calls it gets in one
 * string. Calls go from the backend through the client to the phone; answers come back when a test
 * calls the listener, and they take effect in the next frame. Tests therefore run a frame between
 * an answer and its check.
 */
#include "game/platform/GooglePlay.h"

#include <thread>

#include "game/GameTest.h"
#include "game/platform/GooglePlayClient.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"

namespace quib {
namespace {

/// Replaces the native part on an Android phone.
class Phone : public GooglePlayBridge {
public:
    void setListener(GooglePlayClient& value) override { listener = &value; }
    void start() override { calls += "start "; }
    void signIn() override { calls += "signIn "; }
    void signOut() override {}
    void unlock(const std::string& id) override { calls += "unlock:" + id + " "; }
    void setSteps(const std::string& id, int steps) override {
        calls += id + ":" + std::to_string(steps) + " ";
    }
    void showAchievements() override {}
    void writeSaveFile(const std::string& name, const std::string& text) override {
        calls += name + "=" + text + " ";
    }
    void readSaveFile(const std::string& name) override { calls += "read:" + name + " "; }

    std::string calls;
    GooglePlayClient* listener = nullptr;
};

class GooglePlayTest : public GameTest {
protected:
    GooglePlayTest() {
        // The phone has to be in place before the component below exists, or its first calls would
        // go elsewhere.
        GooglePlayClient::Current().SetBridge(&phone);
        Platformer::Current().UseService<Storage>();
        Platformer::Current().UseService<Achievements>();
        play = &Make<GooglePlay>();
        RunFrames(1);
    }

    Phone phone;
    Ref<GooglePlay> play;
};

TEST_F(GooglePlayTest, AsksThePlayerOnceToSignIn) {
    // The first sign-out answers the silent start, and the backend reacts by asking the player
    // with signIn.
    phone.listener->onSignOut();
    RunFrames(1);
    std::thread([this] { phone.listener->onSignIn(); }).join();  // phones call it on another thread
    // The thread has ended, so the answer has arrived, but it waits for the main thread's next
    // frame.
    EXPECT_FALSE(play->IsLoaded());
    RunFrames(1);
    EXPECT_TRUE(play->IsLoaded());
    EXPECT_EQ(phone.calls, "start signIn ");

    play->Achieved("aid");
    play->Achieved("aid", 7, 100);
    play->Save("SaveData", "{}");
    // Partial progress is sent as plain steps, 7, without the 100.
    EXPECT_EQ(phone.calls, "start signIn unlock:aid aid:7 SaveData={} ");
    // A name that leads out of the folder is refused.
    EXPECT_TRUE(play->Save("../SaveData", "{}")->HasFailed());
}

TEST_F(GooglePlayTest, IsDroppedIfThePlayerDoesntWant) {
    auto* storage = Platformer::Current().GetService<Storage>();
    EXPECT_EQ(storage->ActiveBackend(), play);
    phone.listener->onSignOut();
    // The second refusal answers the explicit question, so there is no third attempt: the storage
    // service turns to the preferences instead.
    phone.listener->onSignOut();
    RunFrames(1);
    EXPECT_EQ(phone.calls, "start signIn ");
    EXPECT_EQ(storage->ActiveBackend()->Identifier(), "PrefsStorage");
    EXPECT_NE(TakeErrors().find("GooglePlay: Explicit sign in failed"), std::string::npos);
}

TEST_F(GooglePlayTest, ReadsFilesByTheirNames) {
    phone.listener->onSignIn();
    RunFrames(1);
    auto one = play->Load("SaveData");
    // Two requests for one file are open at once; the answer for another file ends neither, and a
    // single answer for theirs ends both.
    auto same = play->Load("SaveData");
    phone.listener->onSaveFileRead("SettingsData", "other");
    RunFrames(1);
    EXPECT_FALSE(one->IsOver());
    phone.listener->onSaveFileRead("SaveData", "{}");
    RunFrames(1);
    EXPECT_EQ(one->Text(), "{}");
    EXPECT_TRUE(same->HasSucceeded());
}

}  // namespace
}  // namespace quib
