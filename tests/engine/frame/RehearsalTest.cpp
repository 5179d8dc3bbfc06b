/*
 * Checks that a deed run through Rehearsal leaves the live game as it was. Ask starts the deed for
 * a question and Answer hands over its text once. The deed works on a copy of the game in a
 * process of its own, so memory changed there stays there, while files have to be protected
 * separately. The last test forks a whole game around a rehearsal and looks for processes that
 * outlive it.
 */
#include "engine/frame/Rehearsal.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <functional>
#include <map>
#include <stdexcept>
#include <thread>

#include "engine/EngineTest.h"
#include "engine/basics/WholeFile.h"
#include "engine/data/Preferences.h"
#include "engine/frame/Tasks.h"

namespace engine {
namespace {

struct RehearsalTest : EngineTest {
    ~RehearsalTest() override { std::filesystem::remove(file); }

    const std::string file = testing::TempDir() + "rehearsal" + std::to_string(getpid());
};

TEST_F(RehearsalTest, ItsChangesAffectNeitherTheGameNorTheNextQuestion) {
    std::ofstream(file) << "kept";
    const double start = world.time.Exact(Clock::Scaled);
    int deeds = 0;
    Rehearsal rehearsal([&](const std::string& question) {
        // The disk is shared between processes, so a copied memory alone wouldn't keep this text
        // out. Were it written, the file would grow from 4 to 13 bytes with the first question.
        std::ofstream(file, std::ios::app) << " and lost";
        // Four steps of 0.25 reach start + 1, hence the "4" in the answers. The test's own deeds
        // stays 0, because the deed counts in its copy.
        while (world.time.Exact(Clock::Scaled) < start + 1)
            world.RunFrame(0.25), ++deeds;
        return std::string(100'000, ' ') + question + std::to_string(deeds);
    });
    EXPECT_FALSE(rehearsal.Answer()) << "nobody has asked";
    for (const char* question : {"first ", "second "}) {
        rehearsal.Ask(question);
        EXPECT_EQ(rehearsal.Answer(), std::string(100'000, ' ') + question + "4");
    }
    EXPECT_FALSE(rehearsal.Answer()) << "it has told";
    EXPECT_EQ(deeds, 0);
    EXPECT_EQ(world.time.Exact(Clock::Scaled), start);
    EXPECT_EQ(std::filesystem::file_size(file), 4u);
}

TEST_F(RehearsalTest, DoesntTouchThePlayersFiles) {
    const std::string folder = file + ".kept";
    auto& preferences = world.Part<Preferences>();
    preferences.SetFolder(folder);
    preferences.Set("SaveData", "ours");
    ASSERT_TRUE(preferences.Flush());
    // This file belongs to the folder's state too, so a rehearsal may neither replace nor remove
    // it.
    std::ofstream(folder + "/preferences.json.new") << "another game is writing this";
    auto files = [&] {
        std::map<std::string, std::string> all;
        for (const auto& one : std::filesystem::directory_iterator(folder))
            all[one.path().filename()] = ReadWholeFile(one.path()).value_or("");
        return all;
    };
    const auto before = files();
    Rehearsal rehearsal([&](const std::string&) {
        preferences.Set("SaveData", "what would be");
        preferences.Flush();
        preferences.StartFlush();
        preferences.SaveBrokenText("SaveData", "broken");
        world.RunFrame(0.1);
        world.RunFrame(0.1);
        return std::string("over");
    });
    rehearsal.Ask("");
    EXPECT_EQ(rehearsal.Answer(), "over");
    EXPECT_EQ(files(), before);
    std::filesystem::remove_all(folder);
}

TEST_F(RehearsalTest, RunsTasksWithoutThreadsWhileTheGameGoesOn) {
    world.tasks.StartThreads(2);
    world.time.SetRealClock([] { return 0.0; });
    Rehearsal rehearsal([&](const std::string&) {
        bool isDone = false;
        // Only the forking thread lives on in a forked child. The two workers are missing there,
        // so the frame itself has to run the task.
        world.tasks.Run([&] { isDone = true; });
        world.RunFrame(0.1);
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        return std::string(isDone ? "done" : "left");
    });
    rehearsal.Ask("");
    std::optional<std::string> answer = rehearsal.Answer();
    EXPECT_FALSE(answer);
    // The answer is handed over only once, so the loop keeps it in the variable as it polls.
    while (!(answer = rehearsal.Answer()))
        std::this_thread::yield();
    EXPECT_EQ(answer, "done");
}

TEST_F(RehearsalTest, AFailureTellsNothingAndAnEndlessRunIsForgotten) {
    Rehearsal rehearsal([](const std::string& question) {
        // An exception and a killed process both end as an empty text, which differs from the
        // empty optional that means there is no answer yet.
        if (question == "mistake") throw std::runtime_error(question);
        if (question == "crash") raise(SIGKILL);
        while (question == "endless")
            pause();
        return question;
    });
    for (const char* question : {"mistake", "crash"}) {
        rehearsal.Ask(question);
        EXPECT_EQ(rehearsal.Answer(), "") << question;
    }
    // Odd rounds never end by themselves, and each question replaces the one before. Only "last"
    // may be answered.
    for (int i = 0; i < 100; ++i)
        rehearsal.Ask(i % 2 ? "endless" : "outdated");
    rehearsal.Ask("last");
    EXPECT_EQ(rehearsal.Answer(), "last");
    rehearsal.Ask("endless");
}

/// Waits for all child processes. Returns whether they have ended.
bool HaveAllEnded() {
    pid_t ended = 0;
    for (int i = 0; i < 500 && ended >= 0; ++i) {
        // Zero means that children are still running, a positive number is one just reaped, and -1
        // means none are left. Sleeping only on zero limits the wait to about 5 seconds.
        ended = waitpid(-1, nullptr, WNOHANG);
        if (ended == 0) std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return ended < 0;
}

TEST_F(RehearsalTest, LeavesNoProcessBehind) {
    // Orphaned descendants now become children of this process. Otherwise waitpid couldn't see a
    // rehearsal whose game has died.
    prctl(PR_SET_CHILD_SUBREAPER, 1);
    const struct {
        const char* name;
        std::function<void()> end;
        // This is the raw status from waitpid: 0 for a normal exit with code 0, the signal's
        // number for a killed process.
        int status;
    } cases[] = {{"given up", [&] { RunFrames(1); }, 0},
                 {"the game ends", [&] { world.~World(); }, 0},
                 {"the game is killed", [] { raise(SIGKILL); }, SIGKILL}};
    for (const auto& one : cases) {
        const pid_t game = fork();
        if (game == 0) {
            std::optional<Rehearsal> rehearsal([](const std::string&) -> std::string {
                for (;;)
                    pause();
            });
            rehearsal->Ask("");
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            if (one.status == 0) rehearsal.reset();
            one.end();
            // A child that still runs or was never reaped turns the code into 1. _exit runs no
            // destructors, so the world that a case has destroyed by hand isn't destroyed again.
            _exit(waitpid(-1, nullptr, WNOHANG) < 0 ? 0 : 1);
        }
        int status = 1;
        waitpid(game, &status, 0);
        EXPECT_EQ(status, one.status) << one.name;
        EXPECT_TRUE(HaveAllEnded()) << one.name;
    }
}

}  // namespace
}  // namespace engine
