/*
 * Follows the player's save between memory, the disk and an online store, through slow answers,
 * broken data, full disks and processes that die. The fixture points Preferences at a folder of
 * the test and starts SaveKeeper's loading on a component. The test plays the online store itself:
 * a reading stays open until it is answered by hand, and frames or seconds must then pass for the
 * answer to take effect. Results are checked in the loaded save, on disk and in the text sent to
 * the store. The last tests fork real processes that share one folder.
 */
#include "game/save/SaveKeeper.h"

#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <functional>

#include "engine/basics/WholeFile.h"
#include "engine/data/Preferences.h"
#include "engine/data/Record.h"
#include "engine/frame/Application.h"
#include "engine/frame/Tasks.h"
#include "game/GameTest.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/AutoSave.h"

namespace quib {
namespace {

// A component with nothing of its own, which only serves to run the loading.
class Starter : public Component {
    BOOST_DESCRIBE_CLASS(Starter, (Component), (), (), ())
};
REGISTER_COMPONENT(Starter)

/// An online store that answers when the test says so.
class FarStorage : public Tracked, public StorageBackend {
public:
    using StorageBackend::Load;

    std::string Identifier() const override { return "FarStorage"; }
    int Priority() const override { return 100; }
    // Signing in is finished from the start, unless a test puts an open task here before it
    // registers the store.
    std::shared_ptr<PlatformTask> Load() override { return signingIn; }
    // Keeps only the latest text, whatever its key, and succeeds at once. An empty text therefore
    // means that nothing has been written since the start or since a test cleared it.
    std::shared_ptr<PlatformTask> Save(const std::string&, std::string data) override {
        text = std::move(data);
        return PlatformTask::Done();
    }
    // Each reading gets a new, unfinished task, and "reading" refers to the latest one only. The
    // counter lets tests prove that a reading did or did not take place.
    std::shared_ptr<PlatformTask> Load(const std::string&) override {
        ++readings;
        return reading = std::make_shared<PlatformTask>();
    }
    void Remove(const std::string&) override {}

    std::shared_ptr<PlatformTask> signingIn = PlatformTask::Done();
    std::shared_ptr<PlatformTask> reading;
    int readings = 0;
    std::string text;
};

class SaveKeeperTest : public GameTest {
protected:
    SaveKeeperTest() {
        preferences.SetFolder(Folder());
        Platformer::Current().UseService<Storage>();
    }

    void Load() { starter.Start(saves.Load()); }
    void LoadText(const std::string& text) {
        preferences.Set("SaveData", text);
        Load();
    }
    /// What is on disk.
    std::string Stored() {
        // A new Preferences object has to read the file, whereas the shared one could answer from
        // memory with values that were never written.
        Preferences next;
        next.SetFolder(preferencesFolder.empty() ? Folder() : preferencesFolder);
        return next.Get("SaveData");
    }
    static std::string WithItem(const std::string& item) { return "{\"collectedItems\":[\"" + item + "\"]}"; }
    // The quotes are part of the search, so "one-1" isn't found in "one-10".
    static bool Holds(const std::string& text, const std::string& item) {
        return text.find("\"" + item + "\"") != std::string::npos;
    }

    Preferences& preferences = world.Part<Preferences>();
    SaveKeeper& saves = SaveKeeper::Current();
    Starter& starter = Make<Starter>();
    std::string preferencesFolder;
};

TEST_F(SaveKeeperTest, ChangesAreOnDiskSoonAndAtOnceWhenThePlayerLooksAway) {
    EXPECT_EQ(saves.Save(), nullptr);
    Load();
    ASSERT_NE(saves.Save(), nullptr);
    EXPECT_FALSE(saves.Save()->HasUnsavedChanges());

    // After 11 quiet seconds the first change is written within two frames. The second follows
    // shortly after that write and has to wait: it is still missing after 9 seconds and there
    // after 11.
    RunSeconds(11);
    saves.Save()->SetAdventureFlag("first");
    RunFrames(2);
    EXPECT_TRUE(Holds(Stored(), "first")) << "it was quiet before";
    saves.Save()->SetAdventureFlag("second");
    RunSeconds(9);
    EXPECT_FALSE(Holds(Stored(), "second"));
    RunSeconds(2);
    EXPECT_TRUE(Holds(Stored(), "second"));

    saves.Save()->CollectItem("third");
    // No frame runs between the change and the check, so losing the focus has to write during the
    // call itself. The same holds for quitting below.
    world.Part<Application>().SetFocus(false);
    EXPECT_TRUE(Holds(Stored(), "third"));
    saves.Save()->CollectItem("fourth");
    world.Part<Application>().OnQuitting();
    EXPECT_TRUE(Holds(Stored(), "fourth"));

    // A read-only save can still change in memory, but not even quitting writes it.
    saves.Save()->SetReadOnly(true);
    saves.Save()->CollectItem("fifth");
    world.Part<Application>().OnQuitting();
    EXPECT_FALSE(Holds(Stored(), "fifth"));
}

TEST_F(SaveKeeperTest, VictoriesAndItemsAreOnDiskInTheNextFrame) {
    Open(R"("chapters": [{"class": "BattleChapter", "identifier": "Gear", "levels": [
        {"class": "BattleLevel", "identifier": "1", "objectives": ["Hide"]}]}])");
    Load();
    GameSave& save = *saves.Save();
    // An ordinary change goes first, so the cases below can't count on a long quiet time before
    // them. They have to be written early because of what they are.
    save.SetAdventureFlag("quiet");
    RunFrames(2);
    const struct {
        const char* what;
        std::function<void()> win;
    } cases[] = {
        {"QuibBingo", [&] { save.CollectItem("QuibBingo"); }},
        {R"({"key":"1","value":1})",
         [&] { save.SetLevelState(Level(0, 0), GameSave::LevelState::Unlocked); }},
        {R"({"key":"1","value":2})",
         [&] { save.SetLevelState(Level(0, 0), GameSave::LevelState::Completed); }},
        {"Gear:0:Hide", [&] { save.ClearObjective(Level(0, 0), "Hide"); }},
        {R"(unlockedChapters":["Gear")", [&] { save.UnlockChapter("Gear"); }},
        {R"(completedChapters":["Gear")", [&] { save.CompleteChapter("Gear"); }},
    };
    for (const auto& [what, win] : cases) {
        // The text must be missing before the change, or finding it afterwards would prove
        // nothing. The level is unlocked before it is completed, since its state only rises.
        EXPECT_EQ(Stored().find(what), std::string::npos) << what;
        win();
        RunFrames(2);
        EXPECT_NE(Stored().find(what), std::string::npos) << what;
    }
}

/// Even if the game ended before unlocking the next level was saved.
TEST_F(SaveKeeperTest, AStoredVictoryLeadsOn) {
    Open(R"("chapters": [{"class": "BattleChapter", "identifier": "Sea", "levels": [
        {"class": "BattleLevel", "identifier": "a"}, {"class": "BattleLevel", "identifier": "b"}]}])");
    LoadText(R"({"levels": {"Sea": {"a": 2}}})");
    // The unlock is there as soon as loading ends, before any frame runs.
    EXPECT_TRUE(saves.Save()->IsLevelUnlocked(Level(0, 1)));
}

TEST_F(SaveKeeperTest, AnAbandonedGameDoesntOverwriteTheNextOne) {
    LoadText(WithItem("mine"));
    saves.Save()->CollectItem("unsaved");
    // From here on neither the passing of time nor quitting may write the old save, or it would
    // replace "theirs". Only the next Load makes the keeper write again, as "new" shows.
    saves.Abandon();
    preferences.Set("SaveData", WithItem("theirs"));
    RunSeconds(11);
    world.Part<Application>().OnQuitting();
    Load();
    EXPECT_TRUE(saves.Save()->IsItemCollected("theirs"));
    EXPECT_FALSE(saves.Save()->IsItemCollected("unsaved"));
    saves.Save()->CollectItem("new");
    world.Part<Application>().OnQuitting();
    EXPECT_TRUE(Holds(Stored(), "new"));
}

TEST_F(SaveKeeperTest, TheGameStartsWithAnyStoredData) {
    const std::string sound = WithItem("good");
    // The order matters: the broken texts don't contain "good", so it can only come from the sound
    // save that was loaded before them. Cutting that one after 15 characters leaves
    // {"collectedItem, without any item. The last two cases are readable in part: "new" survives,
    // although a field is unknown or has the wrong type.
    const struct {
        std::string text;
        bool isKeptAside;
        const char* item;  // an item that the player keeps
    } cases[] = {
        {"", false, ""},
        {sound, false, "good"},
        {sound.substr(0, 15), true, "good"},
        {"null", true, "good"},
        {"[1, 2]", true, "good"},
        {std::string(9 << 20, '{'), true, "good"},
        {R"({"collectedItems": ["new"], "pets": ["from a newer game"]})", true, "new"},
        {R"({"collectedItems": ["new"], "levels": 7, "unlockedChapters": [null, "a"]})", true, "new"},
    };
    for (const auto& [text, isKeptAside, item] : cases) {
        // Shortened, because one of the texts is 9 MB long.
        SCOPED_TRACE(text.substr(0, 80));
        LoadText(text);
        ASSERT_NE(saves.Save(), nullptr);
        if (*item) EXPECT_TRUE(saves.Save()->IsItemCollected(item));
        EXPECT_EQ(saves.Save()->HasUnsavedChanges(), isKeptAside) << "a sound one takes its place";
        EXPECT_EQ(TakeErrors().empty(), !isKeptAside);
        std::string aside = Folder() + "/SaveData.broken";
        EXPECT_EQ(std::filesystem::exists(aside), isKeptAside);
        // The whole text is set aside unchanged, including what could not be read.
        if (isKeptAside) EXPECT_EQ(ReadWholeFile(aside), text);
        // The next case checks whether this file exists, so it must not find the one from this
        // case. Clearing the flag below likewise keeps pending changes out of the next case.
        std::filesystem::remove(aside);
        saves.Save()->SetHasUnsavedChanges(false);
    }
}

TEST_F(SaveKeeperTest, CopiesAreMergedBeforeTheyAreWrittenOver) {
    FarStorage far;
    Platformer::Current().RegisterBackend(far);
    LoadText(WithItem("near"));
    EXPECT_EQ(saves.Save(), nullptr) << "the far one hasn't answered";
    far.reading->Succeed(WithItem("far"));
    RunFrames(1);
    ASSERT_NE(saves.Save(), nullptr);
    EXPECT_TRUE(saves.Save()->IsItemCollected("near"));
    EXPECT_TRUE(saves.Save()->IsItemCollected("far"));
    RunSeconds(11);
    EXPECT_TRUE(Holds(Stored(), "far"));
    EXPECT_TRUE(Holds(far.text, "near"));

    // The player goes on playing on another device.
    saves.Save()->CollectItem("here");
    // News about another key must not cause a reading, so the count stays at 1.
    far.OnKeysChangedExternally({"SettingsData"});
    EXPECT_EQ(far.readings, 1);
    far.OnKeysChangedExternally({"SaveData"});
    // Forgets what was sent before, so that the checks at the end can only be met by a new write.
    far.text = "";
    RunFrames(1);
    far.reading->Succeed(WithItem("there"));
    RunFrames(1);
    EXPECT_TRUE(saves.Save()->IsItemCollected("there"));
    EXPECT_TRUE(saves.Save()->HasUnsavedChanges()) << "what was collected here is still to be written";
    world.Part<Application>().OnQuitting();
    EXPECT_TRUE(Holds(far.text, "here"));
    EXPECT_TRUE(Holds(far.text, "there"));
}

/// Or two devices would go on answering each other.
TEST_F(SaveKeeperTest, NewsFromAnotherDeviceAreOnlyAnsweredWithNews) {
    FarStorage far;
    Platformer::Current().RegisterBackend(far);
    LoadText("");
    far.reading->Succeed("");
    RunSeconds(11);
    saves.Save()->SetAdventureFlag("lamp");
    auto hearFromThere = [&] {
        far.OnKeysChangedExternally({"SaveData"});
        RunFrames(1);
        far.reading->Succeed(R"({"adventureVariables": {"lamp": "True", "stove": "True"}})");
        RunFrames(1);
        EXPECT_TRUE(saves.Save()->GetAdventureFlag("stove"));
    };
    // The other device already has the lamp and only adds the stove. The merged save holds nothing
    // that is unknown there, so there is nothing to send back.
    hearFromThere();
    EXPECT_FALSE(saves.Save()->HasUnsavedChanges());
    // Now the two disagree about the lamp. The value of this device wins the merge, and since the
    // other one doesn't have it, the save is marked as unsaved and will be sent.
    saves.Save()->SetAdventureFlag("lamp", false);
    hearFromThere();
    EXPECT_TRUE(saves.Save()->HasUnsavedChanges());
    EXPECT_FALSE(saves.Save()->GetAdventureFlag("lamp")) << "the player has just put it out";
}

TEST_F(SaveKeeperTest, AStoreThatDoesntAnswerNeitherHoldsUpTheGameNorIsWrittenOver) {
    FarStorage far;
    Platformer::Current().RegisterBackend(far);
    LoadText(WithItem("near"));
    // Long enough for the game to give up waiting and start with the copy on disk.
    RunSeconds(4);
    ASSERT_NE(saves.Save(), nullptr);
    saves.Save()->CollectItem("new");
    RunSeconds(11);
    EXPECT_TRUE(Holds(Stored(), "new"));
    // The contents of the far store are still unknown, so writing there could destroy progress.
    // Only the disk gets the new item for now.
    EXPECT_EQ(far.text, "");

    far.reading->Fail("no network");
    RunSeconds(1);
    EXPECT_EQ(TakeErrors(), "GameManager: The save data of FarStorage can't be read now: no network\n");
    // After the failure the store is read again without being asked. Once that succeeds, its item
    // is merged in and both places are written.
    RunSeconds(30);
    EXPECT_EQ(far.readings, 2);
    far.reading->Succeed(R"({"collectedItems": ["near", "new", "far"]})");
    RunSeconds(11);
    EXPECT_TRUE(saves.Save()->IsItemCollected("far"));
    EXPECT_TRUE(Holds(far.text, "new"));
    EXPECT_TRUE(Holds(Stored(), "far"));
}

TEST_F(SaveKeeperTest, AStoreMaySignInLater) {
    FarStorage far;
    far.signingIn = std::make_shared<PlatformTask>();
    Platformer::Current().RegisterBackend(far);
    LoadText(WithItem("near"));
    // A store that hasn't signed in doesn't delay the start, unlike one that is being read. It is
    // read only after the sign-in has succeeded.
    ASSERT_NE(saves.Save(), nullptr);
    EXPECT_EQ(far.readings, 0);
    far.signingIn->Succeed();
    RunFrames(1);
    far.reading->Succeed("");
    saves.Save()->CollectItem("new");
    RunSeconds(11);
    EXPECT_TRUE(Holds(far.text, "near"));
}

TEST_F(SaveKeeperTest, NothingIsLostWhenTheGameGoesBackToItsStart) {
    FarStorage far;
    Platformer::Current().RegisterBackend(far);
    LoadText(WithItem("old"));
    far.reading->Succeed("");
    RunFrames(1);
    saves.Save()->CollectItem("new");
    // Loads again while "new" may not have been written yet. The save is unavailable once more
    // until the far store has answered.
    Load();
    EXPECT_EQ(saves.Save(), nullptr) << "the far copy is still to come";
    RunFrames(3);
    // Answers with what was last written to the store, as a real one would.
    far.reading->Succeed(far.text);
    RunFrames(1);
    ASSERT_NE(saves.Save(), nullptr);
    EXPECT_TRUE(saves.Save()->IsItemCollected("old"));
    EXPECT_TRUE(saves.Save()->IsItemCollected("new"));
}

TEST_F(SaveKeeperTest, TwoGamesAtOnceLoseNothing) {
    Load();
    saves.Save()->CollectItem("ours");
    // Acts as a second game that writes to the same file. The shared Preferences object isn't
    // told, so quitting has to take in what is on disk by then instead of only writing its own
    // state.
    Preferences other;
    other.SetFolder(Folder());
    other.Set("SaveData", WithItem("theirs"));
    EXPECT_TRUE(other.Flush());
    world.Part<Application>().OnQuitting();
    EXPECT_TRUE(Holds(Stored(), "ours"));
    EXPECT_TRUE(Holds(Stored(), "theirs"));
}

TEST_F(SaveKeeperTest, AResetIsNotUndoneByACopy) {
    FarStorage far;
    Platformer::Current().RegisterBackend(far);
    LoadText(WithItem("old"));
    RunSeconds(11);
    saves.Reset();
    // This reading began before the reset, so its answer still has the old progress. Merging it
    // would bring back what the player has just deleted.
    far.reading->Succeed(WithItem("old"));
    RunSeconds(11);
    EXPECT_FALSE(saves.Save()->IsItemCollected("old"));
    EXPECT_FALSE(Holds(far.text, "old"));
    EXPECT_FALSE(Holds(Stored(), "old"));
}

TEST_F(SaveKeeperTest, AFullDiskIsTriedAgain) {
    LoadText(WithItem("old"));
    preferences.Flush();
    RunSeconds(11);
    saves.Save()->SetAdventureVariable("long", std::string(10'000, 'x'));
    // Going over the file size limit raises SIGXFSZ, which ends the process by default. While it
    // is ignored, the write fails with an error instead, much as on a full disk.
    auto before = std::signal(SIGXFSZ, SIG_IGN);
    rlimit limit{};
    getrlimit(RLIMIT_FSIZE, &limit);
    // Smaller than the 10,000 characters of the new variable, so the save can't be written in
    // full. The old limit is put back before the checks.
    rlimit small{5000, limit.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
    RunFrames(3);
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, before);

    EXPECT_NE(TakeErrors().find("can't be written"), std::string::npos);
    EXPECT_TRUE(saves.Save()->HasUnsavedChanges());
    EXPECT_TRUE(Holds(Stored(), "old")) << "the last good state";
    // Nothing changes in the meantime, so the keeper has to try again on its own.
    RunSeconds(11);
    EXPECT_FALSE(saves.Save()->HasUnsavedChanges());
    EXPECT_TRUE(Holds(Stored(), "long"));
}

TEST_F(SaveKeeperTest, ListenersAreCalledInOrderOnceTheSaveIsLoaded) {
    struct Listener : Tracked {
        void Prepare(GameSave&) { heard += "prepare "; }
        void Loaded(GameSave&) { heard += "loaded "; }
        void Ready(GameSave&) { heard += "ready "; }
        void Retired(GameSave&) { heard += "retired "; }
        std::string heard;
    } listener;
    // Subscribed in the opposite order to the calls expected below, which shows that the events
    // decide the order and not the subscriptions.
    saves.OnLoaded.Subscribe(&listener, &Listener::Loaded);
    saves.OnPrepare.Subscribe(&listener, &Listener::Prepare);
    saves.OnReady(&listener, &Listener::Ready);
    saves.OnReady(&listener, &Listener::Retired);
    saves.CancelReady(&listener, &Listener::Retired);
    Load();
    EXPECT_EQ(listener.heard, "prepare loaded ready ");
    // The save is already loaded, so a listener that asks now is called at once.
    saves.OnReady(&listener, &Listener::Ready);
    EXPECT_EQ(listener.heard, "prepare loaded ready ready ");
    // A reset prepares and announces the new save again, but the ready listeners are called only
    // once and stay silent.
    saves.Reset();
    EXPECT_EQ(listener.heard, "prepare loaded ready ready prepare loaded ");
}

/// Another running game with the same folder. It keeps saving progress, and is closed normally in the end.
[[noreturn]] void PlayBeside(World& world, const std::string& name, int start) {
    // A fork takes along only the thread that called it, so the new process has to start its own
    // worker.
    world.tasks.StartThreads(1);
    char go;
    // Waits without a byte ever being sent: once all write ends of the pipe are closed, read
    // returns 0. Only a negative result is an error.
    if (read(start, &go, 1) < 0) _exit(1);
    for (int i = 0; i < 20; ++i) {
        SaveKeeper::Current().Save()->CollectItem(name + std::to_string(i));
        // Leaves some items unsaved when the game is closed. The last frame runs at 18, so the
        // item 19 depends on OnQuitting alone.
        if (i % 3 == 0) world.RunFrame(0.02);
    }
    world.Part<Application>().OnQuitting();
    // Leaves without running destructors or the rest of the test, which belong to the parent
    // process.
    _exit(0);
}

TEST_F(SaveKeeperTest, GamesThatAreClosedInTheSameMomentLoseNothing) {
    Load();
    const std::vector<std::string> names = {"one-", "two-", "three-"};
    int start[2];
    ASSERT_EQ(pipe(start), 0);
    std::vector<pid_t> games;
    for (const std::string& name : names) {
        const pid_t game = fork();
        if (game == 0) {
            // Each child inherits a write end, and as long as it held that open, its own read
            // could never end.
            close(start[1]);
            PlayBeside(world, name, start[0]);
        }
        games.push_back(game);
    }
    close(start[0]);
    close(start[1]);  // starts all games at once
    for (const pid_t game : games) {
        int status = 0;
        waitpid(game, &status, 0);
        EXPECT_EQ(status, 0);
    }
    const std::string stored = Stored();
    // Each game knows only its own 20 items, so one that simply wrote its state over the file
    // would erase those of the others.
    for (const std::string& name : names)
        for (int i = 0; i < 20; ++i)
            EXPECT_TRUE(Holds(stored, name + std::to_string(i))) << name << i;
}

/// Plays until it is killed, and reports progress once it is said to be safely stored. Half of the states are
/// written by another thread, while frames go on.
[[noreturn]] void Play(World& world, int state, int report) {
    world.tasks.StartThreads(1);
    GameSave& save = *SaveKeeper::Current().Save();
    // Without a minimum interval, every frame may write the new state.
    world.Part<AutoSave>().SetMinInterval(0);
    for (;;) {
        ++state;
        save.SetAdventureVariable("state", state);
        // The length goes up and down between 0 and 18,000 characters, for example 15,000 for
        // state 5. A file mixed from two states would therefore not fit its own number.
        save.SetAdventureVariable("filler", std::string(size_t(state % 7) * 3000, 'x'));
        save.SetProgressiveAchievementCount("state", state);
        world.RunFrame(0.02);
        // Odd states are left to the writing during frames and are never reported. Even ones are
        // written by OnQuitting, which must have stored them when it returns, and only then
        // reported.
        if (state % 2) continue;
        world.Part<Application>().OnQuitting();
        if (write(report, &state, sizeof(state)) != sizeof(state)) _exit(1);
    }
}

TEST_F(SaveKeeperTest, IsWholeWheneverTheGameIsKilled) {
    if (std::filesystem::exists("/dev/shm"))  // disks are slow
        preferencesFolder = "/dev/shm/quib-save-test-" + std::to_string(getpid());
    const std::string folder = preferencesFolder.empty() ? Folder() : preferencesFolder;
    int last = 0;
    for (int run = 0; run < 300; ++run) {
        preferences.SetFolder(folder);
        Load();
        const GameSave& save = *saves.Save();
        const int state = save.GetAdventureVariableInt("state");
        // The state may be higher than the last reported one, because the game can be killed after
        // writing and before reporting. It must never be lower.
        ASSERT_GE(state, last) << "it had been said to be safe";
        // The number is stored twice, in a variable and in a counter, and the two agree only if
        // the save is from a single moment.
        ASSERT_EQ(save.GetProgressiveAchievementCount("state"), state);
        if (state > 0) {
            ASSERT_EQ(save.GetAdventureVariable("filler")->size(), size_t(state % 7) * 3000);
        }

        int report[2];
        ASSERT_EQ(pipe(report), 0);
        pid_t player = fork();
        if (player == 0) Play(world, state, report[1]);
        // If the parent kept this end open, the loop that empties the pipe below would wait
        // forever.
        close(report[1]);
        // Waits for one to three reports before the kill: run 5 has a remainder of 2 and reads
        // three.
        for (int states = run % 3; states >= 0; --states)
            ASSERT_EQ(read(report[0], &last, sizeof(last)), ssize_t(sizeof(last)));
        // Moves the kill to a different moment in each run, from no delay at all to 298,103 steps
        // in run 299. The counter is volatile so that the compiler can't drop the empty loop.
        for (volatile int delay = 0; delay < run * 997 % 300'000; delay = delay + 1) {
        }
        kill(player, SIGKILL);
        waitpid(player, nullptr, 0);
        // The player may have reported more states before it died. The newest of them is what the
        // next run has to find at least.
        while (read(report[0], &last, sizeof(last)) > 0) {
        }
        close(report[0]);
    }
    EXPECT_GT(last, 600) << "they had time to play";
    preferences.SetFolder("");  // or they would write it again at the end
    // Without the folder in memory, this names a path below the test's folder that nothing here
    // creates. Removing a missing path is no error.
    std::filesystem::remove_all(preferencesFolder.empty() ? Folder() + "/none" : preferencesFolder);
}

}  // namespace
}  // namespace quib
