/*
 * Opens small catalogs from JSON and checks how chapters, levels, rooms and scenes are found. Most
 * tests write the settings with Open, which also links levels to their chapters, and then ask
 * through Chapter and Level. Mistakes in the data are logged rather than thrown, so tests read
 * them with TakeErrors, while wrong use in code throws. The last two tests need no catalog and
 * check how the input type decides between dialogues and flags.
 */
#include "engine/scenes/Scenes.h"
#include "game/GameTest.h"
#include "game/catalog/GameSaveReference.h"
#include "game/catalog/InputType.h"

namespace quib {
namespace {

class CatalogTest : public GameTest {
protected:
    /// A chapter with these levels.
    BattleChapter& OpenChapter(const std::string& levels, const std::string& more = "") {
        // The second text goes into the chapter's object right behind the closed list of levels,
        // so it has to begin with a comma.
        Open(R"("chapters": [{"class": "BattleChapter", "identifier": "Gear", "levels": [)" + levels + "]" +
             more + "}]");
        return Chapter(0);
    }
    static std::string IdentifierOf(const BattleLevel* level) { return level ? level->identifier : "none"; }
};

TEST_F(CatalogTest, AChapterKnowsWhichLevelComesNext) {
    BattleChapter& gear = OpenChapter(R"({"class": "BattleLevel", "identifier": "a"},
        {"class": "BattleLevel", "identifier": "b", "includeInModes": ["Demo", "Exhibition"]}, null,
        {"class": "BattleLevel", "identifier": "c"})");
    // The empty entry is reported but keeps its index, so "c" is found at 3 and not at 2.
    EXPECT_EQ(TakeErrors(), "Missing level reference on chapter settings at index 2\n");
    BattleLevel& a = Level(0, 0);
    BattleLevel& c = Level(0, 3);
    EXPECT_EQ(a.chapter, &gear);
    EXPECT_EQ(gear.FindLevel(3), &c);
    EXPECT_EQ(gear.FindLevel("c"), &c);
    EXPECT_EQ(IdentifierOf(gear.GetNextLevel(a)), "c") << "the one between is locked";
    EXPECT_EQ(IdentifierOf(gear.GetNextLevel(c)), "none");
    EXPECT_FALSE(gear.IsLastLevel(a));
    EXPECT_TRUE(gear.IsLastLevel(c));

    // Opening the same settings in another mode unlocks "b", with no change to the chapter itself.
    Catalog::Current().Open(Catalog::Current().Settings(), GameMode::Demo);
    EXPECT_EQ(IdentifierOf(gear.GetNextLevel(a)), "b");

    // Without an order there is no next level, and so no last one either.
    gear.nonSequentialLevels = true;
    EXPECT_EQ(gear.GetNextLevel(a), nullptr);
    EXPECT_FALSE(gear.IsLastLevel(c));
}

TEST_F(CatalogTest, ALevelBelongsToOneChapterOnly) {
    Write("shared.json", R"({"class": "BattleLevel", "identifier": "shared"})");
    // The empty entry puts the shared level at index 1 of the second chapter. Its index of 0 below
    // thus shows that the first chapter kept it. The gap is reported as well, so the check looks
    // for a part of the errors only.
    Open(R"("chapters": [
        {"class": "BattleChapter", "identifier": "Gear", "levels": ["shared.json"]},
        {"class": "BattleChapter", "identifier": "Time", "levels": [null, "shared.json"]}])");
    EXPECT_NE(TakeErrors().find("Level shared cannot belong to both"), std::string::npos);
    EXPECT_EQ(Level(0, 0).chapter, &Chapter(0));
    EXPECT_EQ(Level(0, 0).levelIndex, 0);
}

TEST_F(CatalogTest, PlacesAreStoredAndFoundAgain) {
    Open(R"("chapters": [{"class": "BattleChapter", "identifier": "Gear", "levels":
                [{"class": "BattleLevel"}, {"class": "BattleLevel"}]}],
            "rooms": [{"class": "RoomAsset", "identifier": "Kitchen"}],
            "spaceShip": {"class": "RoomAsset", "identifier": "Ship"})");

    // The level has no identifier here; the chapter's name and the index are enough to find it
    // again.
    auto level = GameLoadReference::FromLevel(Level(0, 1)).ToSaveReference();
    EXPECT_EQ(level.chapterId, "Gear");
    EXPECT_EQ(level.ToLoadReference().level, &Level(0, 1));

    RoomAsset& ship = *Catalog::Current().Settings()->spaceShip;
    auto room = GameLoadReference::FromRoom(ship, "door").ToSaveReference();
    // The ship is a field of its own in the settings, so a search through the rooms alone would
    // miss it.
    EXPECT_EQ(room.ToLoadReference().room, &ship) << "it isn't among the rooms";
    EXPECT_EQ(room.ToLoadReference().spawnPoint, "door");

    // An empty place can't be stored, which is an error in the code. An empty stored place can be
    // read, though, and gives one that isn't set, with nothing logged.
    EXPECT_THROW(GameLoadReference().ToSaveReference(), std::logic_error);
    EXPECT_FALSE(GameSaveReference().ToLoadReference().IsSet());
    EXPECT_EQ(TakeErrors(), "");
    // The fields are chapter, level index, room and spawn point. The chapter has two levels, so
    // index 7 is past its end. Each place that is gone gives an unset reference and exactly one
    // error.
    const std::pair<GameSaveReference, const char*> gone[] = {
        {{"Gear", 7, "", ""}, "GameSaveReference: Level index 7 out of range for chapter 'Gear'\n"},
        {{"Sea", 0, "", ""}, "GameSaveReference: Could not find chapter with id 'Sea'\n"},
        {{"", 0, "Cellar", ""}, "GameSaveReference: Could not find room asset with id 'Cellar'\n"},
    };
    for (const auto& [place, error] : gone) {
        EXPECT_FALSE(place.ToLoadReference().IsSet());
        EXPECT_EQ(TakeErrors(), error);
    }
}

TEST_F(CatalogTest, ScenesAreLoadedByTheirReference) {
    SceneReference kitchen("kitchen.json");
    EXPECT_FALSE(SceneReference().IsSet());
    // Whether it is set depends on the file, too. The same reference becomes valid below once the
    // file is written.
    EXPECT_FALSE(kitchen.IsSet()) << "there is no such scene";
    EXPECT_THROW(kitchen.LoadAsync(), std::logic_error);

    Write("kitchen.json", R"({"name": "Kitchen"})");
    EXPECT_TRUE(kitchen.IsSet());
    // The scene exists by now but isn't loaded, so there is nothing to unload.
    EXPECT_THROW(kitchen.UnloadAsync(), std::logic_error);
    kitchen.LoadAsync();
    // Loading needs a frame before the scene is there, whereas unloading below takes effect at
    // once.
    RunFrames(1);
    ASSERT_NE(kitchen.Scene(), nullptr);
    kitchen.UnloadAsync();
    EXPECT_EQ(kitchen.Scene(), nullptr);
}

TEST_F(CatalogTest, DialoguesFitTheControls) {
    DialogueProject project;
    InputDialogueReference help;
    help.dialogue = {&project, "any"};
    help.touchDialogue = {&project, "touch"};
    help.keyboardDialogue = {&project, "keys"};
    // An unknown device is treated like touch. The gamepad has no dialogue of its own here and
    // falls back to the general one.
    EXPECT_EQ(help.Choose(InputType::Undefined).nodeName, "touch");
    EXPECT_EQ(help.Choose(InputType::Touch).nodeName, "touch");
    EXPECT_EQ(help.Choose(InputType::Gamepad).nodeName, "any");
    EXPECT_EQ(help.Choose(InputType::MouseAndKeyboard).nodeName, "keys");
}

TEST_F(CatalogTest, DevicesAndTheirFlagsTurnIntoEachOther) {
    EXPECT_EQ(ToFlag(InputType::MouseAndKeyboard), InputTypeMask::MouseAndKeyboard);
    EXPECT_EQ(ToValue(InputTypeMask::MouseAndKeyboard), InputType::MouseAndKeyboard);
    // Two flags at once can't be turned into a single device, so this throws instead of picking
    // one.
    EXPECT_THROW(ToValue(InputTypeMask::Touch | InputTypeMask::Gamepad), std::invalid_argument);
}

}  // namespace
}  // namespace quib
