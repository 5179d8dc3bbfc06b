/*
 * Makes saving fail and checks that a note appears after the first failure, goes away by itself
 * and doesn't come back after the second.
 */
#include "ui/notices/SaveFailedNotice.h"

#include <fstream>

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/objects/Copy.h"

namespace quib {
namespace {

TEST(UnsavedNoticeTest, TellsThePlayerOnceThatNothingCanBeSaved) {
    // The fixture is created and its body called by hand, so its constructor and destructor run,
    // but not SetUp or TearDown.
    struct Run : EngineTest {
        void TestBody() override {
            // A plain file stands where a folder is needed, so nothing can be created below it.
            // The process ID keeps parallel runs apart.
            const std::string file = testing::TempDir() + "no-folder" + std::to_string(getpid());
            std::ofstream(file) << "a file can't be a home";
            world.assets.SetFolder("content");
            auto& preferences = world.Part<Preferences>();
            preferences.SetFolder(file + "/home");
            Object& note = *Copy(*Assets::Get<Object>("global/unsaved.json")).Find("Note");
            auto save = [&](const char* what) {
                preferences.Set("SaveData", what);
                preferences.StartFlush();
                RunFrames(3);
                // Shows that the flush really failed, and takes the error out of the record.
                EXPECT_NE(TakeErrors(), "");
            };
            EXPECT_FALSE(note.IsActive());
            save("something");
            EXPECT_TRUE(note.IsActive());
            RunSeconds(16);
            EXPECT_FALSE(note.IsActive());
            save("more");
            EXPECT_FALSE(note.IsActive());
            preferences.SetFolder("");
            std::remove(file.c_str());
        }
    };
    Run().TestBody();
}

}  // namespace
}  // namespace quib
