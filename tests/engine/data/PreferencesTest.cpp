#include "engine/data/Preferences.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/FileTest.h"

namespace engine {
namespace {

class PreferencesTest : public FileTest {
protected:
    /// As the next run of the game would find them.
    std::string Stored(const std::string& key) { return Stored(key, Folder()); }
    std::string Stored(const std::string& key, const std::string& folder) {
        Preferences preferences;
        preferences.SetFolder(folder);
        return preferences.Get(key);
    }
};

TEST_F(PreferencesTest, OutlastTheGame) {
    {
        Preferences preferences;
        preferences.SetFolder(Folder());
        EXPECT_EQ(preferences.Get("settings"), "");
        preferences.Set("settings", "{\"name\": \"Zoë\"}\n");
        preferences.Set("window", "1 2");
        EXPECT_TRUE(preferences.Flush());
        EXPECT_EQ(Stored("settings"), "{\"name\": \"Zoë\"}\n");
        preferences.Remove("window");
        preferences.Set("settings", "changed");
        EXPECT_EQ(Stored("window"), "1 2");
    }
    EXPECT_EQ(Stored("window"), "") << "the end of the game writes, too";
    EXPECT_EQ(Stored("settings"), "changed");
}

TEST_F(PreferencesTest, ABrokenFileIsKeptAndThePreviousOneCounts) {
    Preferences preferences;
    preferences.SetFolder(Folder());
    for (const char* text : {"one", "two"}) {
        preferences.Set("save", text);
        preferences.Flush();
    }
    for (const char* broken : {"", "{\"texts\": {"}) {
        Write("preferences.json", broken);
        EXPECT_EQ(Stored("save"), "one");
        EXPECT_NE(TakeErrors(), "");
        EXPECT_TRUE(std::filesystem::exists(Folder() + "/preferences.json.broken"));
    }
}

/// Writes states until it is killed, and says each one's number when it is safe.
[[noreturn]] void WriteStates(const std::string& folder, int first, int report) {
    Preferences preferences;
    preferences.SetFolder(folder);
    for (int state = first;; ++state) {
        preferences.Set("number", std::to_string(state));
        preferences.Set("filler", std::string(size_t(state % 7) * 3000, 'x'));
        preferences.Set("same number", std::to_string(state));
        if (!preferences.Flush() || write(report, &state, sizeof(state)) != sizeof(state)) _exit(1);
    }
}

TEST_F(PreferencesTest, AreWholeWheneverTheGameIsKilled) {
    // In memory if possible, for a disk takes its time with each state.
    std::string folder =
        std::filesystem::exists("/dev/shm") ? "/dev/shm/quib-test-" + std::to_string(getpid()) : Folder();
    int last = 0;
    for (int run = 0; run < 200; ++run) {
        int report[2];
        ASSERT_EQ(pipe(report), 0);
        pid_t writer = fork();
        if (writer == 0) WriteStates(folder, last + 1, report[1]);
        close(report[1]);
        for (int i = 0; i <= run % 3; ++i)
            ASSERT_EQ(read(report[0], &last, sizeof(last)), ssize_t(sizeof(last)));
        for (volatile int delay = 0; delay < run * 997 % 100'000; delay = delay + 1) {
        }
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        while (read(report[0], &last, sizeof(last)) > 0) {
        }
        close(report[0]);

        std::string number = Stored("number", folder);
        ASSERT_EQ(Stored("same number", folder), number);
        ASSERT_EQ(Stored("filler", folder).size(), size_t(std::stoi(number) % 7) * 3000);
        ASSERT_GE(std::stoi(number), last) << "it had been said to be safe";
        ASSERT_LE(std::stoi(number), last + 1);
    }
    std::filesystem::remove_all(folder);
}

TEST_F(PreferencesTest, AFullDiskIsReportedAndLeavesTheLastState) {
    Preferences preferences;
    preferences.SetFolder(Folder());
    preferences.Set("save", "good");
    EXPECT_TRUE(preferences.Flush());
    preferences.Set("save", std::string(10'000, 'x'));

    auto before = std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    rlimit small{5000, limit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    bool isFlushed = preferences.Flush();
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, before);

    EXPECT_FALSE(isFlushed);
    EXPECT_NE(TakeErrors().find("preferences.json can't be written"), std::string::npos);
    EXPECT_EQ(Stored("save"), "good");
    EXPECT_TRUE(preferences.Flush()) << "there is room again";
    EXPECT_EQ(Stored("save").size(), 10'000u);
}

TEST_F(PreferencesTest, AFolderThatCantBeWrittenIsReported) {
    Write("file", "");
    Preferences preferences;
    preferences.SetFolder(Folder() + "/file/inner");
    preferences.Set("save", "x");
    EXPECT_FALSE(preferences.Flush());
    EXPECT_NE(TakeErrors().find("can't be written: Not a directory"), std::string::npos);
    preferences.Remove("save");
    preferences.SetFolder(Folder());
}

}  // namespace
}  // namespace engine
