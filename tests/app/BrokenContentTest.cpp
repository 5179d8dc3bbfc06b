/*
 * Damages one content file at a time in a temporary copy and checks that the scenes using it
 * report an error that names it. Which scenes those are is found by removing the file and playing
 * every scene. They are then played again with each kind of damage, and the file is restored
 * before the next one is tried. Each play gets an engine of its own, so no errors or loaded assets
 * carry over.
 */
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/EngineTest.h"
#include "engine/basics/WholeFile.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

using namespace engine;
namespace fs = std::filesystem;

/// The real content, with one damaged file.
class BrokenContentTest : public testing::Test {
protected:
    // The process number keeps test runs at the same time from sharing, and deleting, each other's
    // copy.
    BrokenContentTest() : folder(testing::TempDir() + "broken-content" + std::to_string(getpid())) {
        fs::create_directories(folder);
        fs::copy("content", folder + "/content", fs::copy_options::recursive);
        for (const auto& entry : fs::recursive_directory_iterator("content"))
            if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), "content"));
        // Directories are listed in no particular order; sorting makes the same step pick the same
        // files each time.
        std::ranges::sort(files);
    }
    ~BrokenContentTest() override { fs::remove_all(folder); }

    void Write(const std::string& file, std::string_view text) {
        // Copies keep their permissions, so a read-only file couldn't be overwritten in place.
        // Removing one that is already gone does no harm.
        fs::remove(folder + "/content/" + file);
        std::ofstream(folder + "/content/" + file) << text;
    }

    std::vector<std::string> Scenes() const {
        std::vector<std::string> scenes;
        std::ranges::copy_if(files, std::back_inserter(scenes),
                             [](const std::string& file) { return file.starts_with("scenes/"); });
        return scenes;
    }

    /// Runs the scene for a while. Returns all errors.
    std::string Play(const std::string& scene) {
        // Makes the fixture usable as a plain object: it needs a test body to be created, and its
        // members have to be made public.
        struct Run : EngineTest {
            void TestBody() override {}
            using EngineTest::RunFrames;
            using EngineTest::TakeErrors;
            using EngineTest::world;
        } run;
        run.world.assets.SetFolder(folder + "/content");
        run.world.Part<Preferences>().SetFolder(folder);
        run.world.scenes.Load(scene);
        run.RunFrames(60);
        return run.TakeErrors();
    }

    const std::string folder;
    std::vector<std::string> files;
};

/// Breaks a sample of the files. To break all of them, which takes about a minute:
///
///     BROKEN_EVERY=1 ./build/app-tests --gtest_filter='BrokenContent*'
TEST_F(BrokenContentTest, IsReportedAndTheGameGoesOn) {
    const char* every = std::getenv("BROKEN_EVERY");
    // With 300 files, the step is 25 and 12 of them are broken. A value that isn't a number reads
    // as 0 and is raised to 1, since a step of 0 would never end.
    const size_t step = every ? std::max(1, std::atoi(every)) : files.size() / 12;
    int used = 0;
    for (size_t i = 0; i < files.size(); i += step) {
        const std::string& file = files[i];
        SCOPED_TRACE(file);
        const std::string whole = *ReadWholeFile("content/" + file);
        fs::remove(folder + "/content/" + file);
        std::vector<std::string> users = Scenes();
        std::erase_if(users, [&](const std::string& scene) {
            return Play(scene).find(file + ": can't be read") == std::string::npos;
        });
        used += !users.empty();
        // Errors in pictures only show when they are drawn, and half a script may still be valid.
        const bool isQuiet = file.ends_with(".svg") || file.ends_with(".txt");
        // Nothing at all, a file that breaks off halfway, and one that starts with a byte that
        // UTF-8 never contains.
        for (const std::string& text : {std::string(), whole.substr(0, whole.size() / 2), "\xff{]" + whole}) {
            Write(file, text);
            for (const std::string& scene : users)
                EXPECT_TRUE(Play(scene).find(file) != std::string::npos || isQuiet) << text.substr(0, 40);
        }
        Write(file, whole);
    }
    // Files that no scene uses are passed over, so this makes sure that enough of them were really
    // tested.
    EXPECT_GT(used, 3);
}

}  // namespace
}  // namespace quib
