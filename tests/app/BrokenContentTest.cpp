#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/data/WholeFile.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

using namespace engine;
namespace fs = std::filesystem;

/// The real content, with one file of it damaged.
class BrokenContentTest : public testing::Test {
protected:
    BrokenContentTest() : folder(testing::TempDir() + "broken-content" + std::to_string(getpid())) {
        fs::create_directories(folder);
        fs::copy("content", folder + "/content", fs::copy_options::recursive);
        for (const auto& entry : fs::recursive_directory_iterator("content"))
            if (entry.is_regular_file()) files.push_back(fs::relative(entry.path(), "content"));
        std::ranges::sort(files);
    }
    ~BrokenContentTest() override { fs::remove_all(folder); }

    void Write(const std::string& file, std::string_view text) {
        fs::remove(folder + "/content/" + file);
        std::ofstream(folder + "/content/" + file) << text;
    }

    /// Looks into every scene for a while. Gives all errors.
    std::string Play() {
        std::string errors;
        for (const std::string& scene : files)
            if (scene.starts_with("scenes/")) errors += Play(scene);
        return errors;
    }

    const std::string folder;
    std::vector<std::string> files;

private:
    std::string Play(const std::string& scene) {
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
};

/// Takes a few of the files. All of them, which takes a minute or so:
///
///     BROKEN_EVERY=1 ./build/app-tests --gtest_filter='BrokenContent*'
TEST_F(BrokenContentTest, IsNamedAndTheGameGoesOn) {
    const char* every = std::getenv("BROKEN_EVERY");
    const size_t step = every ? std::max(1, std::atoi(every)) : files.size() / 12;
    int used = 0;
    for (size_t i = 0; i < files.size(); i += step) {
        const std::string& file = files[i];
        SCOPED_TRACE(file);
        const std::string whole = *ReadWholeFile("content/" + file);
        fs::remove(folder + "/content/" + file);
        const bool isUsed = Play().find(file + ": can't be read") != std::string::npos;
        used += isUsed;
        // A picture's mistakes are found when it is drawn, and half a script may be a whole one.
        const bool isRead = isUsed && !file.ends_with(".svg") && !file.ends_with(".txt");
        for (const std::string& text : {std::string(), whole.substr(0, whole.size() / 2), "\xff{]" + whole}) {
            Write(file, text);
            EXPECT_TRUE(Play().find(file) != std::string::npos || !isRead) << text.substr(0, 40);
        }
        Write(file, whole);
    }
    EXPECT_GT(used, 3);
}

}  // namespace
}  // namespace quib
