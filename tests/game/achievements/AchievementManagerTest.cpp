/*
 * Checks what the AchievementManager reports to the stores registered with the Platformer. The
 * manager is called or hears an event, the Achievements service passes the report on, and a Store
 * notes it as a line of text. Progress and finished chapters come from the saved game, which is
 * reset before each test. A test takes the noted lines out with Heard, so each check sees only
 * what is new.
 */
#include "game/achievements/AchievementManager.h"

#include "game/GameTest.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

// Stands in for a platform's store. Its name can be changed, as the choice of an identifier
// depends on it, and its loading is finished unless a test puts in another task.
class Store : public Tracked, public AchievementsBackend {
public:
    std::string Identifier() const override { return name; }
    std::shared_ptr<PlatformTask> Load() override { return loading; }
    void Achieved(const std::string& id) override { heard += id + "\n"; }
    // Reports with progress are noted as "id 99/100", so they can be told from plain ones.
    void Achieved(const std::string& id, int current, int target) override {
        heard += id + " " + std::to_string(current) + "/" + std::to_string(target) + "\n";
    }

    std::string name = "Store", heard;
    std::shared_ptr<PlatformTask> loading = PlatformTask::Done();
};

class AchievementManagerTest : public GameTest {
protected:
    // The service has to be in use before a backend can register for it. Resetting the save keeps
    // counts and finished chapters of one test out of the next.
    AchievementManagerTest() {
        Platformer::Current().UseService<Achievements>();
        Platformer::Current().RegisterBackend(store);
        SaveKeeper::Current().Reset();
    }
    // Returns the notes and clears them in one step.
    std::string Heard() { return std::exchange(store.heard, ""); }

    Store store;
    AchievementManager& manager = Make<AchievementManager>();
};

using Manager = AchievementManager;

TEST_F(AchievementManagerTest, SomeCountUpInTheSavedGame) {
    GameSave& save = *SaveKeeper::Current().Save();
    save.SetProgressiveAchievementCount("aid_kill_100", 98);
    // Starting from 98, three reports give 99, 100 and 100. The count stops at its target, but the
    // store is still told.
    for (const char* heard : {"aid_kill_100 99/100\n", "aid_kill_100 100/100\n", "aid_kill_100 100/100\n"}) {
        manager.Achieved(Manager::AID_KILL_100, Manager::progressive);
        EXPECT_EQ(Heard(), heard);
    }
    EXPECT_EQ(save.GetProgressiveAchievementCount("aid_kill_100"), 100);
}

TEST_F(AchievementManagerTest, ChaptersAndTheWholeGameHaveAchievements) {
    const std::pair<const char*, const char*> chapters[] = {{"Tutorial", "of_tutorial"},
                                                            {"Vorn", "vorn"},
                                                            {"Time", "time"},
                                                            {"Spy", "spy"},
                                                            {"Gear", "gear"},
                                                            {"Quandril", "quandril"},
                                                            {"Hell", "hell"},
                                                            {"Slime", "slime"},
                                                            {"Ghost", "ghost"}};
    for (const auto& [chapter, name] : chapters) {
        // The names don't follow from one rule, as Tutorial becomes "of_tutorial", so each is
        // listed.
        manager.AchievedChapter(chapter);
        EXPECT_EQ(Heard(), std::string("aid_end_") + name + "\n");
    }
    // Neither is reported: Bonus isn't completed in the saved game yet, and the lower case
    // "quandril" is not the chapter's name.
    manager.AchievedChapter("Bonus");
    manager.AchievedChapter("quandril");
    EXPECT_EQ(Heard(), "");
    SaveKeeper::Current().Save()->CompleteChapter("Bonus");
    manager.AchievedChapter("Bonus");
    EXPECT_EQ(Heard(), "aid_end_secret\n");
    // Nobody calls the manager here; it has to be listening to the catalog's event.
    Catalog::Current().OnCompleted();
    EXPECT_EQ(Heard(), "aid_complete_game\n");
}

TEST_F(AchievementManagerTest, StoresHaveTheirOwnNames) {
    // Its texts are the common name and those for GooglePlay and GameCore. GameCenter gets the
    // common one with "grp." in front, and a store that isn't known gets it unchanged.
    constexpr AchievementId id{"ours", "play", "7", 0, true};
    const std::pair<const char*, const char*> names[] = {
        {"GooglePlay", "play"}, {"GameCore", "7"}, {"GameCenter", "grp.ours"}, {"Other", "ours"}};
    for (const auto& [name, expected] : names) {
        store.name = name;
        EXPECT_EQ(id.GetIdentifierFor(store), expected);
    }
}

TEST_F(AchievementManagerTest, AStoreThatIsStillLoadingHearsNothing) {
    Store slow;
    // A new task isn't done, unlike the one from PlatformTask::Done(), so this store never
    // finishes loading. The report is dropped with an error instead of being kept for later.
    slow.loading = std::make_shared<PlatformTask>();
    Platformer::Current().RegisterBackend(slow);
    manager.Achieved(Manager::AID_PET_DOG, Manager::unique);
    EXPECT_EQ(slow.heard, "");
    EXPECT_EQ(TakeErrors(),
              "Achievements.Achieve: Cannot report 'aid_pet_dog' to 'Store', backend still loading\n");
}

}  // namespace
}  // namespace quib
