#include "app/Monkey.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "engine/EngineTest.h"
#include "engine/basics/Random.h"
#include "engine/data/Assets.h"
#include "engine/data/Preferences.h"
#include "engine/drawing/Window.h"
#include "engine/input/Tape.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

using namespace engine;

/// The result of a run: the log, and the positions of everything at intervals.
struct Outcome {
    std::string history;
    std::string errors;
};

int FromEnvironment(const char* name, int otherwise) {
    const char* value = std::getenv(name);
    return value ? std::atoi(value) : otherwise;
}

class Player : public Tracked {
public:
    explicit Player(Outcome& run) : run(run) { OnLogged().Subscribe(this, &Player::Hear); }
    ~Player() override { OnLogged().Unsubscribe(this, &Player::Hear); }

    void Play(const std::string& scene, const std::string& text, const std::string& home) {
        std::optional<Tape> tape = Tape::Read(text, "the monkey's tape");
        ASSERT_TRUE(tape);
        World world;
        std::optional<Window> window;
        if (FromEnvironment("MONKEY_DRAWS", 0))
            window.emplace(WindowOptions{.title = "Monkey", .isOffscreen = true});
        world.assets.SetFolder("content");
        world.Part<Preferences>().SetFolder(home);
        world.random.Seed(tape->Seed());
        world.scenes.Load(scene);
        for (int frame = 0; !tape->IsOver(); ++frame) {
            world.RunFrame(tape->StartFrame());
            if (frame % 50 == 0) Look(world);
        }
        Look(world);
        if (window) Look(window->TakePicture());
    }

private:
    void Hear(LogLevel level, std::string_view text) {
        run.history += fmt::format("{}\n", text);
        const bool isAlone = text.find("tried out alone") != text.npos;
        if (level >= LogLevel::Error && !isAlone) run.errors += fmt::format("{}\n", text);
    }

    void Look(World& world) {
        run.history += fmt::format("-- frame {}\n", world.time.Frame());
        for (const Ref<Scene>& scene : world.scenes.Loaded())
            for (Object* root : scene->Roots())
                Look(*root);
    }
    void Look(const Pixels& picture) {
        run.history += fmt::format("{} x {}", picture.size.x, picture.size.y);
        run.history.append(reinterpret_cast<const char*>(picture.data.data()), 4 * picture.data.size());
    }
    void Look(const Object& object) {
        glm::vec3 place = object.transform.WorldPosition();
        run.history += fmt::format("{} {} {} {} {}\n", object.Path(), object.IsActiveInTree(), place.x,
                                   place.y, place.z);
        for (const Object* child : object.Children())
            Look(*child);
    }

    Outcome& run;
};

Outcome Play(const std::string& scene, const std::string& tape) {
    std::string home = testing::TempDir() + "monkey" + std::to_string(getpid());
    std::filesystem::create_directories(home);
    Outcome run;
    Player(run).Play(scene, tape, home);
    std::filesystem::remove_all(home);
    return run;
}

/// Other builds must print the same numbers. For longer runs, or a single scene:
///
///     MONKEY_FRAMES=30000 MONKEY_SEEDS=10 MONKEY_SCENE=title ./build/app-tests --gtest_filter='Monkey*'
///
/// MONKEY_FIRST=7 begins with that seed, MONKEY_DRAWS=1 also draws each frame.
TEST(MonkeyTest, RandomInputBreaksNothingAndItsTapeReplaysTheSame) {
    const int frames = FromEnvironment("MONKEY_FRAMES", 200);
    const int first = FromEnvironment("MONKEY_FIRST", 1);
    const int last = first + FromEnvironment("MONKEY_SEEDS", 1) - 1;
    std::vector<std::string> scenes;
    const char* only = std::getenv("MONKEY_SCENE");
    for (const auto& file : std::filesystem::directory_iterator("content/scenes"))
        if (!only || file.path().stem() == only)
            scenes.push_back("scenes/" + file.path().filename().string());
    std::ranges::sort(scenes);
    ASSERT_FALSE(scenes.empty());
    for (int seed = first; seed <= last; ++seed) {
        for (const std::string& scene : scenes) {
            std::string tape = Monkey(seed).MakeTape(frames);
            Outcome run = Play(scene, tape);
            fmt::print("{} {}: {:x}\n", scene, seed, std::hash<std::string>()(run.history));
            bool isSame = Play(scene, tape).history == run.history;
            EXPECT_TRUE(isSame);
            EXPECT_EQ(run.errors, "");
            if (isSame && run.errors.empty()) continue;
            std::string file = fmt::format("{}monkey-{}.tape", testing::TempDir(), seed);
            std::ofstream(file) << tape;
            ADD_FAILURE() << "see it with ./play --scene " << scene << " --tape " << file;
        }
    }
}

}  // namespace
}  // namespace quib
