/*
 * Checks that a store of texts kept in preferences.json reaches the disk whole and survives broken
 * files, links, a second running game, a kill and a full disk. The tests change one store, then
 * judge it by opening a fresh one on the same folder, which sees only what has been written and
 * not what the first still holds in memory. Damage is done by hand through the file system, and
 * TakeErrors fetches the messages that follow. Flush writes before it returns, while StartFlush
 * needs RunFrames to finish.
 */
#include "engine/data/Preferences.h"

#include <sys/resource.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/FileTest.h"
#include "engine/TestListener.h"
#include "engine/basics/WholeFile.h"

namespace engine {
namespace {

class PreferencesTest : public FileTest {
protected:
    /// What the next start of the game would find.
    std::string Stored(const std::string& key) { return Stored(key, Folder()); }
    // Reading has effects of its own: a broken file is renamed by it, and several tests rely on
    // that.
    std::string Stored(const std::string& key, const std::string& folder) {
        Preferences preferences;
        preferences.SetFolder(folder);
        return preferences.Get(key);
    }
};

/// Root may read and write everything, so for a moment the tests run as somebody else.
class Nobody {
public:
    Nobody() {
        // Only the effective user changes. The real one stays root, so the destructor is allowed
        // to switch back.
        if (user == 0) EXPECT_EQ(seteuid(65534), 0);
    }
    ~Nobody() {
        if (user == 0) EXPECT_EQ(seteuid(user), 0);
    }
    Nobody(const Nobody&) = delete;

private:
    // Initialised before the constructor's body runs, so it holds the user from before the switch.
    const uid_t user = geteuid();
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
        // These two changes are not flushed, so the next check still finds the old window. The end
        // of the scope destroys the store, and that writes them.
        preferences.Remove("window");
        preferences.Set("settings", "changed");
        EXPECT_EQ(Stored("window"), "1 2");
    }
    EXPECT_EQ(Stored("window"), "") << "the end of the game writes, too";
    EXPECT_EQ(Stored("settings"), "changed");
}

TEST_F(PreferencesTest, WithoutAFolderNothingIsWritten) {
    Preferences preferences;
    preferences.SetFolder(Folder());
    // The empty folder takes back the one before. Flush then has nowhere to write, and still
    // counts as a success.
    preferences.SetFolder("");
    preferences.Set("settings", "forgotten");
    EXPECT_TRUE(preferences.Flush());
    EXPECT_EQ(Stored("settings"), "");
    EXPECT_EQ(Stored("settings", ""), "");
}

TEST_F(PreferencesTest, ABrokenFileIsKeptAndThePreviousOneCounts) {
    Preferences preferences;
    preferences.SetFolder(Folder());
    // Two flushes, so that there is a previous state: the file holds "two", and the state before
    // it is "one".
    for (const char* text : {"one", "two"}) {
        preferences.Set("save", text);
        preferences.Flush();
    }
    // An empty file and one that was cut off both count as broken. Falling back must not use up
    // the previous state, since the second round expects "one" again.
    for (const char* broken : {"", "{\"texts\": {"}) {
        Write("preferences.json", broken);
        EXPECT_EQ(Stored("save"), "one");
        EXPECT_NE(TakeErrors(), "");
        EXPECT_TRUE(std::filesystem::exists(Folder() + "/preferences.json.broken"));
    }
}

TEST_F(PreferencesTest, FilesInTheWayAreRenamed) {
    Write("preferences.json", "first");
    EXPECT_EQ(Stored("save"), "");
    // A folder now has the file's name. The name with .broken already belongs to "first", which
    // the reading above moved aside, so this one has to become .broken-2.
    std::filesystem::create_directory(Folder() + "/preferences.json");
    Preferences preferences;
    preferences.SetFolder(Folder());
    preferences.Set("save", "new");
    EXPECT_TRUE(preferences.Flush());
    EXPECT_NE(TakeErrors().find("preferences.json.broken-2"), std::string::npos);
    EXPECT_EQ(ReadWholeFile(Folder() + "/preferences.json.broken"), "first");
    EXPECT_EQ(Stored("save"), "new");
}

TEST_F(PreferencesTest, TwoGamesWriteOnlyTheirOwnChanges) {
    Preferences idle, played;
    idle.SetFolder(Folder());
    played.SetFolder(Folder());
    played.Set("save", "far");
    played.Set("window", "theirs");
    EXPECT_TRUE(played.Flush());
    // This store was opened before "save" was written and doesn't know of it. If it wrote its
    // whole state instead of its changes, "far" would be lost. Both changed "window", and there
    // the later flush wins.
    idle.Set("window", "ours");
    EXPECT_TRUE(idle.Flush());
    EXPECT_EQ(Stored("save"), "far");
    EXPECT_EQ(Stored("window"), "ours");
}

/// The other game writes after this one has checked the file, but before it writes.
TEST_F(PreferencesTest, TwoGamesThatWriteInTheSameMomentLoseNothing) {
    Preferences one, other;
    one.SetFolder(Folder());
    other.SetFolder(Folder());
    for (const char* text : {"1", "2", "3"}) {
        one.Set("one", text);
        one.StartFlush();  // has checked the file, and writes in the next frame
        other.Set("other", text);
        other.Flush();
        RunFrames(3);
        EXPECT_EQ(Stored("one"), text);
        EXPECT_EQ(Stored("other"), text);
    }
}

TEST_F(PreferencesTest, ALinkIntoAnotherFolderStaysOne) {
    std::filesystem::create_directory(Folder() + "/shared");
    Write("shared/preferences.json", R"({"texts": {"save": "old"}})");
    std::filesystem::create_symlink("shared/preferences.json", Folder() + "/preferences.json");
    Preferences preferences;
    preferences.SetFolder(Folder());
    EXPECT_EQ(preferences.Get("save"), "old");
    preferences.Set("save", "new");
    EXPECT_TRUE(preferences.Flush());
    // Renaming a new file over the link would replace the link itself, and the shared file would
    // stay "old".
    EXPECT_TRUE(std::filesystem::is_symlink(Folder() + "/preferences.json"));
    EXPECT_EQ(Stored("save"), "new");
}

TEST_F(PreferencesTest, NothingUnderTheNewFilesNameLeadsElsewhere) {
    const std::string fresh = Folder() + "/preferences.json.new";
    Write("mine", "precious");
    Preferences preferences;
    preferences.SetFolder(Folder());
    // A write that followed this link would overwrite "mine".
    std::filesystem::create_symlink("mine", fresh);
    preferences.Set("save", "one");
    EXPECT_TRUE(preferences.Flush());
    EXPECT_EQ(ReadWholeFile(Folder() + "/mine"), "precious");
    // This works only if the flush has left the name free, as mkfifo fails on an existing one.
    // Opening a pipe to write normally waits for a reader, so a flush that used it as it stands
    // would hang.
    ASSERT_EQ(mkfifo(fresh.c_str(), 0600), 0);
    preferences.Set("save", "two");
    EXPECT_TRUE(preferences.Flush()) << "nobody reads from that pipe";
    EXPECT_EQ(Stored("save"), "two");
}

/// For example, root's file after somebody once started the game as root.
TEST_F(PreferencesTest, AFileThatMayNotBeReadIsTriedAgainBeforeItIsReplacedAndThenKept) {
    using std::filesystem::perms;
    const std::string theirs = R"({"texts": {"save": "far", "window": "old"}})";
    const std::string file = Folder() + "/preferences.json", aside = file + ".broken";
    std::filesystem::permissions(Folder(), perms::all);
    // In the first round the file can be read by the second flush, so "far" is kept beside the new
    // window. In the second it stays unreadable, and is moved aside to make room.
    for (const bool isReadableLater : {true, false}) {
        SCOPED_TRACE(isReadableLater);
        Write("preferences.json", theirs);
        // Without any permission even the owner can't read it, so the test also works for users
        // other than root.
        std::filesystem::permissions(file, perms::none);
        Preferences preferences;
        {
            const Nobody player;
            preferences.SetFolder(Folder());
            // Nothing has been set yet, so there is nothing to write, and this succeeds although
            // the file couldn't be read.
            EXPECT_TRUE(preferences.Flush());
        }
        EXPECT_TRUE(std::filesystem::exists(file)) << "nothing takes its place yet";
        if (isReadableLater) std::filesystem::permissions(file, perms::all);
        preferences.Set("window", "new");
        {
            const Nobody player;
            EXPECT_TRUE(preferences.Flush());
        }
        EXPECT_EQ(Stored("window"), "new");
        if (isReadableLater) EXPECT_EQ(Stored("save"), "far");
        EXPECT_EQ(std::filesystem::exists(aside), !isReadableLater);
    }
    EXPECT_NE(TakeErrors().find("it is kept as"), std::string::npos);
    // Renaming has kept the file's permissions, so it must be opened up before its content can be
    // compared.
    std::filesystem::permissions(aside, perms::all);
    EXPECT_EQ(ReadWholeFile(aside), theirs);
}

TEST_F(PreferencesTest, AFileBeyondAllMeasureIsNotRead) {
    Write("preferences.json", "");
    // The size is 2 to the power of 40 bytes, but file systems with sparse files need hardly any
    // space for it. The shift needs the wide type, because an int would overflow.
    std::filesystem::resize_file(Folder() + "/preferences.json", uintmax_t(1) << 40);
    EXPECT_EQ(Stored("save"), "");
    EXPECT_NE(TakeErrors().find("it is kept as"), std::string::npos);
}

TEST_F(PreferencesTest, AreWrittenBesideTheFrames) {
    Preferences preferences;
    preferences.SetFolder(Folder());
    std::string results;
    // Declared last, so it is destroyed first: no report from the store's own end can reach the
    // string after that is gone.
    const TestListener listener(preferences.OnFlushed, [&](int number, bool isWritten) {
        results += std::to_string(number) + (isWritten ? " written " : " failed ");
    });
    preferences.Set("save", "one");
    preferences.StartFlush();
    // Set after the start, so it is not part of the state on its way, and the next frame stores
    // "one".
    preferences.Set("save", "two");
    EXPECT_EQ(Stored("save"), "") << "not in this frame";
    RunFrames(1);
    EXPECT_EQ(Stored("save"), "one");

    preferences.StartFlush();
    preferences.Set("save", "three");
    // This overtakes the write of "two" that is still under way, which must not replace "three" in
    // the next frame. The results get one entry for each StartFlush and none for this call.
    preferences.Flush();
    RunFrames(1);
    EXPECT_EQ(Stored("save"), "three") << "the older state came later";
    EXPECT_EQ(results, "1 written 2 written ");

    // Unlike a link or a pipe with this name, a folder is not cleared away, so the write fails.
    std::filesystem::create_directory(Folder() + "/preferences.json.new");
    preferences.Set("save", "four");
    preferences.StartFlush();
    RunFrames(1);
    EXPECT_EQ(results, "1 written 2 written 3 failed ");
    EXPECT_NE(TakeErrors(), "");
    std::filesystem::remove(Folder() + "/preferences.json.new");
    EXPECT_TRUE(preferences.Flush()) << "it still knows that there is something to write";
    EXPECT_EQ(Stored("save"), "four");
}

TEST_F(PreferencesTest, UnreadableDataIsKeptAside) {
    Preferences preferences;
    preferences.SetFolder(Folder());
    EXPECT_TRUE(preferences.SaveBrokenText("save", "first"));
    EXPECT_TRUE(preferences.SaveBrokenText("save", "second"));
    EXPECT_EQ(ReadWholeFile(Folder() + "/save.broken"), "first");
    EXPECT_EQ(ReadWholeFile(Folder() + "/save.broken-2"), "second");
}

/// Writes states until it is killed, and reports each one's number once it is safely stored.
[[noreturn]] void WriteStates(const std::string& folder, int first, int report) {
    Preferences preferences;
    preferences.SetFolder(folder);
    for (int state = first;; ++state) {
        preferences.Set("number", std::to_string(state));
        // The length follows from the number, so a file mixed from two states would be noticed:
        // state 9 gives 9 % 7 = 2, and 6000 characters.
        preferences.Set("filler", std::string(size_t(state % 7) * 3000, 'x'));
        preferences.Set("same number", std::to_string(state));
        // The report follows a successful flush, which is why the reader may demand at least this
        // state. _exit skips the cleanup that the child inherited from the test program.
        if (!preferences.Flush() || write(report, &state, sizeof(state)) != sizeof(state)) _exit(1);
    }
}

TEST_F(PreferencesTest, AreWholeWheneverTheGameIsKilled) {
    // In memory if possible, because disks are slow.
    std::string folder =
        std::filesystem::exists("/dev/shm") ? "/dev/shm/quib-test-" + std::to_string(getpid()) : Folder();
    int last = 0;
    for (int run = 0; run < 200; ++run) {
        int report[2];
        ASSERT_EQ(pipe(report), 0);
        pid_t writer = fork();
        if (writer == 0) WriteStates(folder, last + 1, report[1]);
        // As long as the parent held a writing end itself, the last reading loop would never see
        // the end of the pipe.
        close(report[1]);
        // Waits for one to three reports. At least one is needed, or the first run might find no
        // number to check.
        for (int i = 0; i <= run % 3; ++i)
            ASSERT_EQ(read(report[0], &last, sizeof(last)), ssize_t(sizeof(last)));
        // Moves the kill to another moment in each run: run 1 counts to 997, run 101 to 100,697 %
        // 100,000 = 697. Without volatile the empty loop could be optimised away.
        for (volatile int delay = 0; delay < run * 997 % 100'000; delay = delay + 1) {
        }
        kill(writer, SIGKILL);
        waitpid(writer, nullptr, 0);
        // Reports from before the kill are still in the pipe, and the newest one counts. At the
        // end, read gives 0 and leaves the number alone.
        while (read(report[0], &last, sizeof(last)) > 0) {
        }
        close(report[0]);

        std::string number = Stored("number", folder);
        ASSERT_EQ(Stored("same number", folder), number);
        ASSERT_EQ(Stored("filler", folder).size(), size_t(std::stoi(number) % 7) * 3000);
        ASSERT_GE(std::stoi(number), last) << "it had been said to be safe";
        // The writer may die after storing a state and before reporting it. With 41 as the last
        // report, 41 and 42 are both right.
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

    // A write beyond the limit raises this signal, which would end the process. While it is
    // ignored, the write fails with an error instead, as on a full disk.
    auto before = std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Enough for "good", but not for 10,000 characters. The hard limit stays, since an ordinary
    // user couldn't raise it again.
    rlimit small{5000, limit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    bool isFlushed = preferences.Flush();
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, before);

    EXPECT_FALSE(isFlushed);
    EXPECT_NE(TakeErrors().find("preferences.json can't be written"), std::string::npos);
    EXPECT_EQ(Stored("save"), "good");
    // Nothing was set in between, so this writes only because the failed flush kept the change as
    // pending.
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
    // The unwritten change moves along to the new folder, so the next flush has something to write
    // and can fail.
    preferences.SetFolder(Folder());
    using std::filesystem::perms;
    std::filesystem::permissions(Folder(), perms::owner_read | perms::owner_exec | perms::others_exec);
    {
        const Nobody writer;
        EXPECT_FALSE(preferences.Flush());
    }
    EXPECT_NE(TakeErrors().find("can't be written: Permission denied"), std::string::npos);
    // Given back before the store is destroyed, because it still holds "x" and writes at its end.
    std::filesystem::permissions(Folder(), perms::owner_all);
}

}  // namespace
}  // namespace engine
