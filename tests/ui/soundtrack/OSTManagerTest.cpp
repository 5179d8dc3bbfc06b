/*
 * Checks the soundtrack page as a player meets it: which rows are marked unheard, which one plays,
 * how playback moves on to the next found piece and how the selection travels between rows. The
 * fixture writes an item file per piece, puts two pieces into the save, then loads a page with
 * matching rows. The tests press rows or the page's player and read the result back as joined row
 * names, so "ac" means rows a and c.
 */
#include "ui/soundtrack/OSTManager.h"

#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Mixer.h"
#include "engine/ui/EventSystem.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/SoundDef.h"
#include "ui/soundtrack/UIOstButton.h"
#include "ui/soundtrack/UIOstItem.h"

namespace quib {
namespace {

/// Four pieces of one second each. The player owns the first and the third.
class OSTManagerTest : public FileTest {
protected:
    OSTManagerTest() {
        std::string rows;
        for (const char* name : {"a", "b", "c", "d"}) {
            Write(name + std::string(".json"), R"({"class": "OSTItem", "identifier": ")" + std::string(name) +
                                                   R"(", "soundDef": {"class": "SoundDef"}})");
            // The JSON holds an empty SoundDef, so the clip and group are set on the loaded asset.
            // The rows name the same file and must be given this same object to have anything to
            // play.
            Sounds(name).items.emplace_back().clip = &second;
            Sounds(name).mixerGroup = &group;
            rows +=
                std::string(rows.empty() ? "" : ", ") + R"({"name": ")" + name +
                R"(", "components": [{"class": "UIOstButton", "navigateLeft": "Page"}, {"class": "UIOstItem", "oSTItem": ")" +
                name + R"(.json", "unreadBadge": "Page/)" + name +
                R"("}, {"class": "UIIItemUnreadBadge", "unreadBadge": "Page/)" + name +
                R"(/New"}], "children": [{"name": "New"}]})";
        }
        SaveKeeper::Current().Reset();
        // The reset above comes first, so these two are the only pieces in the save.
        for (const char* found : {"a", "c"})
            SaveKeeper::Current().Save()->CollectItem(found);
        Write("page.json",
              R"([{"name": "Sound", "components": [{"class": "AudioManager"}]},
            {"name": "Page", "components": [{"class": "QuibButton"}, {"class": "OSTManager", "ostSnapshot": {"class": "AudioSnapshot"}}], "children": [)" +
                  rows + "]}]");
        world.scenes.Load("page.json");
        RunFrames(1);
    }

    static SoundDef& Sounds(const std::string& name) {
        return *Assets::Get<OSTItem>(name + ".json")->soundDef;
    }
    Object& Row(const std::string& name) { return *world.scenes.FindObject("Page")->Find(name); }
    // Joins the names in row order, so an empty string means silence and two letters would reveal
    // two rows lit at once.
    std::string Playing() {
        std::string playing;
        for (const char* name : {"a", "b", "c", "d"})
            if (Row(name).Get<UIOstButton>()->IsActive()) playing += name;
        return playing;
    }
    std::string Unheard() {
        std::string unheard;
        for (const char* name : {"a", "b", "c", "d"})
            if (Row(name).Find("New")->IsActive()) unheard += name;
        return unheard;
    }

    // As many samples as the mixer plays in a second. A wait of 1.2 seconds thus ends inside the
    // second piece, 0.8 seconds before its end.
    AudioClip second{Mixer::sampleRate, {std::vector<float>(Mixer::sampleRate, 0.5f)}};
    AudioGroup group;
};

TEST_F(OSTManagerTest, RepeatsTheFoundPiecesUntilItIsStopped) {
    EXPECT_EQ(Unheard(), "ac");
    Row("c").Get<UIOstItem>()->PlayOST();
    EXPECT_EQ(Playing(), "c");
    EXPECT_EQ(Unheard(), "a");
    RunSeconds(1.2);
    // After c comes d, which was not found, so the search wraps round to a.
    EXPECT_EQ(Playing(), "a") << "the next one that was found";
    EXPECT_EQ(Unheard(), "");
    Row("a").Get<UIOstItem>()->PlayOST();
    EXPECT_EQ(Playing(), "") << "pressing it again stops it";
    RunSeconds(1.2);
    EXPECT_EQ(Playing(), "");
    auto& player = *world.scenes.FindFirst<OSTManager>();
    player.PlayOrStop();
    EXPECT_EQ(Playing(), "a") << "the player's own button plays something";
    player.PlayOrStop();
    EXPECT_EQ(Playing(), "");
}

TEST_F(OSTManagerTest, FromTapeToTapeOneGoesUpAndDown) {
    auto& events = world.Part<EventSystem>();
    std::string way;
    events.Select(&Row("a"));
    for (const auto direction : {MoveDirection::Down, MoveDirection::Down, MoveDirection::Up,
                                 MoveDirection::Right, MoveDirection::Left}) {
        events.Move(direction);
        way += events.Selected()->Name() + " ";
    }
    // Down skips b, then wraps past d to a, and Up wraps back to c. Right has no target and stays
    // on c, while Left follows navigateLeft to the page.
    EXPECT_EQ(way, "c a c c Page ");
}

TEST_F(OSTManagerTest, ANewGameHasNoPieces) {
    // The page is already loaded and no frame runs before the checks, so the rows must follow the
    // new save at once.
    SaveKeeper::Current().Reset();
    EXPECT_EQ(Unheard(), "");
    EXPECT_FALSE(Row("a").Get<UIOstButton>()->IsInteractable());
}

}  // namespace
}  // namespace quib
