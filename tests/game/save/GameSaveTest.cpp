/*
 * Pins down how a save is stored, which calls count as changes, how progress is queried, how two
 * saves are merged and what is derived from victories. Most tests share a game of two chapters,
 * where Level(1, 0) is the level "d" of "Gear"; the last one opens a game of its own. Saves are
 * written as short JSON and compared through ToJson, so a difference in any stored field shows.
 * Where a test provokes errors, it takes them from the log and compares them too.
 */
#include "game/save/GameSave.h"

#include "engine/TestListener.h"
#include "engine/data/Record.h"
#include "game/GameTest.h"

namespace quib {
namespace {

using GameSaveGameTest = GameTest;

using State = GameSave::LevelState;

// Gives the JSON files a registered class to name, so that a DialogueProject can be loaded as an
// asset here.
class TestProject : public DialogueProject {
    BOOST_DESCRIBE_CLASS(TestProject, (DialogueProject), (), (), ())
};
REGISTER_ASSET(TestProject)

/// A game with two chapters: "Tutorial" with the levels a, b and c, and "Gear" with d, which has a chest and
/// two quests.
class GameSaveTest : public GameTest {
protected:
    // "house.json" gets an ID in dialogueProjectIDs and "cellar.json" deliberately gets none,
    // which the dialogue test relies on. The objectives of "d" have an empty entry between the two
    // real ones, and it must not count as a quest that is still open.
    GameSaveTest() {
        Write("house.json", R"({"class": "TestProject"})");
        Write("cellar.json", R"({"class": "TestProject"})");
        Open(R"("chapters": [
            {"class": "BattleChapter", "identifier": "Tutorial", "levels": [
                {"class": "BattleLevel", "identifier": "a"}, {"class": "BattleLevel", "identifier": "b"},
                {"class": "BattleLevel", "identifier": "c"}]},
            {"class": "BattleChapter", "identifier": "Gear", "countLevelsAsQuests": true, "levels": [
                {"class": "BattleLevel", "identifier": "d", "objectives": ["Hide", "", "Seek"],
                 "chestItem": {"class": "UnlockableItem", "identifier": "ost_01"}}]}],
            "dialogueProjectIDs": {"House": "house.json"})");
    }

    static GameSave Read(const std::string& text) {
        GameSave save;
        EXPECT_TRUE(FromJson(save, text, "save"));
        return save;
    }
    /// Whether this change marks the save as unsaved.
    template <class Change>
    bool Marks(Change change) {
        // An earlier change would leave the flag set, so it is cleared first and the result speaks
        // for this change alone.
        save.SetHasUnsavedChanges(false);
        change();
        return save.HasUnsavedChanges();
    }

    GameSave save;
};

TEST_F(GameSaveTest, KeepsItsFormOnDisk) {
    save.SetLastBattleLocation(GameSaveReference::FromLevel(Level(1, 0)));
    save.UnlockChapter("Gear");
    save.CollectItem("QuibBingo");
    save.SetLevelState(Level(1, 0), State::Completed);
    save.ClearObjective(Level(1, 0), "Seek");
    save.SetAdventureVariable("steps", 3);
    save.SetProgressiveAchievementCount("aid_kill_100", 7);
    const std::string place = R"({"chapterId":"Gear","levelIndex":0,"roomId":"","spawnPoint":""})";
    const std::string nowhere = R"({"chapterId":"","levelIndex":0,"roomId":"","spawnPoint":""})";
    // Compares the exact text, so renamed or reordered keys fail here. Dictionaries are lists of
    // key and value under "serializedData", nested once more for levels. The variable 3 is stored
    // as the text "3", while the counter 7 stays a number and the state Completed is written as 2.
    EXPECT_EQ(
        ToJson(save),
        R"({"continuePoint":)" + place + R"(,"lastAdventureLocation":)" + nowhere +
            R"(,"lastBattleLocation":)" + place +
            R"(,"unlockedChapters":["Gear"],"completedChapters":[],"playedDialogs":[],)"
            R"("dialogVariables":{"serializedData":[]},"collectedItems":["QuibBingo"],)"
            R"("adventureVariables":{"serializedData":[{"key":"steps","value":"3"}]},)"
            R"("levels":{"serializedData":[{"key":"Gear","value":{"serializedData":)"
            R"([{"key":"d","value":2}]}}]},"clearedObjectives":["Gear:0:Seek"],)"
            R"("progressiveAchievementCounters":{"serializedData":[{"key":"aid_kill_100","value":7}]}})");
    EXPECT_TRUE(AreEqual(Read(ToJson(save)), save));
    // A clone starts without unsaved changes, even though the save it was made from has just been
    // changed many times.
    EXPECT_FALSE(save.Clone().HasUnsavedChanges());
}

TEST_F(GameSaveTest, AllStandsForEveryOneOnlyWhileItIsAlone) {
    // An empty save already counts "Tutorial" as unlocked. Unlocking it explicitly must not spoil
    // that after a round trip through JSON.
    EXPECT_TRUE(save.IsChapterUnlocked("Tutorial"));
    EXPECT_FALSE(save.IsChapterUnlocked("Gear"));
    save.UnlockChapter("Tutorial");
    EXPECT_TRUE(Read(ToJson(save)).IsChapterUnlocked("Tutorial"));

    GameSave all = Read(R"({"unlockedChapters": ["All"], "collectedItems": ["All"]})");
    EXPECT_TRUE(all.IsChapterUnlocked("Gear"));
    EXPECT_TRUE(all.IsItemCollected("anything"));
    // Beside another entry, "All" loses its special meaning: "Gear" is unlocked because it is
    // listed, and "Time" is not.
    GameSave some = Read(R"({"unlockedChapters": ["All", "Gear"]})");
    EXPECT_TRUE(some.IsChapterUnlocked("Gear"));
    EXPECT_FALSE(some.IsChapterUnlocked("Time"));
}

TEST_F(GameSaveTest, OnlyChangesAreMarked) {
    EXPECT_TRUE(Marks([&] { save.CollectItem("a"); }));
    EXPECT_FALSE(Marks([&] { save.CollectItem("a"); }));
    EXPECT_TRUE(Marks([&] { save.CompleteChapter("Gear"); }));
    EXPECT_TRUE(Marks([&] { save.ClearObjective(Level(1, 0), "Hide"); }));
    EXPECT_FALSE(Marks([&] { save.ClearObjective(Level(1, 0), "Hide"); }));
    EXPECT_TRUE(Marks([&] { save.SetLevelState(Level(0, 0), State::Completed); }));
    // Without the third argument a state can only rise, so going from Completed to Unlocked is
    // ignored and marks nothing. With true as the third argument the same call lowers it, and then
    // even down to None.
    EXPECT_FALSE(Marks([&] { save.SetLevelState(Level(0, 0), State::Unlocked); })) << "no way back";
    EXPECT_EQ(save.GetLevelState(Level(0, 0)), State::Completed);
    EXPECT_TRUE(Marks([&] { save.SetLevelState(Level(0, 0), State::Unlocked, true); }));
    EXPECT_TRUE(Marks([&] { save.SetLevelState(Level(0, 0), State::None, true); }));
    EXPECT_FALSE(save.IsLevelUnlocked(Level(0, 0)));
}

TEST_F(GameSaveTest, LevelsAreUnlockedOneByOneOrByTheChapter) {
    // The two queries differ for an untouched chapter: the first level counts as the last unlocked
    // one, giving 0, while no level has a stored state, giving -1.
    EXPECT_EQ(save.GetLastUnlockedLevel(Chapter(0)), 0);
    EXPECT_EQ(save.GetLastLevelWithState("Tutorial", State::Unlocked), -1);
    save.SetLevelState(Level(0, 1), State::Completed);
    EXPECT_EQ(save.GetLastUnlockedLevel(Chapter(0)), 1);

    // Raises a and c to Unlocked but leaves b Completed. The last unlocked level thus moves from 1
    // to 2, while the last completed one stays at 1.
    save.SetLevelStateForWholeChapter("Tutorial", State::Unlocked);
    EXPECT_EQ(save.GetLastUnlockedLevel(Chapter(0)), 2);
    EXPECT_TRUE(save.IsLevelCompleted(Level(0, 1))) << "that is more";
    EXPECT_EQ(save.GetLastLevelWithState("Tutorial", State::Completed), 1);
    // None is the exception to the rule that states only rise: it clears the whole chapter,
    // including the completed level b.
    save.SetLevelStateForWholeChapter("Tutorial", State::None);
    EXPECT_EQ(save.GetLastLevelWithState("Tutorial", State::Unlocked), -1);

    // "All" as chapter and level completes everything, so setting a lower state changes nothing.
    // The last level is then reported as 9999, not as the index 2 of the last level in "Tutorial",
    // so callers can't use the result as an index unchecked.
    GameSave all = Read(R"({"levels": {"All": {"All": 2}}})");
    EXPECT_TRUE(all.IsLevelCompleted(Level(1, 0)));
    all.SetLevelState(Level(1, 0), State::Unlocked);
    EXPECT_FALSE(all.HasUnsavedChanges());
    EXPECT_EQ(all.GetLastLevelWithState("Tutorial", State::Completed), 9999);
}

TEST_F(GameSaveTest, DialoguesAreKnownByProjectAndNode) {
    DialogueReference stove{Assets::Get<DialogueProject>("house.json"), "stove"};
    DialogueReference rat{Assets::Get<DialogueProject>("cellar.json"), "rat"};
    EXPECT_EQ(GameSave::GetDialogueIdentifier(stove), "House_stove");
    save.MarkDialogAsPlayed(stove);
    EXPECT_TRUE(save.HasDialogBeenPlayed(stove));
    constexpr std::string_view both[] = {"House_stove", "cellar_rat"};
    // All the given dialogues must have been played; one of the two is not enough.
    EXPECT_FALSE(save.AreDialogsMarkedAsPlayed(both));
    save.MarkDialogAsPlayed(rat);
    EXPECT_TRUE(save.AreDialogsMarkedAsPlayed(both));
    // Without an ID the name of the project stands in, so the rat is stored as "cellar_rat". The
    // error is expected exactly once, and "House_stove" causes none.
    EXPECT_EQ(
        TakeErrors(),
        "DialogueReference.Identifier: No ID defined for DialogueProject cellar, falling back to name\n");
    save.MarkAllDialogsAsPlayed();
    EXPECT_TRUE(save.AreAllDialogsMarkedAsPlayed());
}

TEST_F(GameSaveTest, AdventureVariablesAreTextThatReadsBack) {
    // Numbers that show lost precision: 0.1f has no exact binary form, -1.5e-30f is tiny and
    // negative, and 16777217 is just past the whole numbers that a float can tell apart, so it is
    // already rounded to 16777216 before it is stored.
    for (float number : {0.1f, -1.5e-30f, 16777217.0f}) {
        save.SetAdventureVariable("number", number);
        EXPECT_EQ(save.GetAdventureVariableFloat("number"), number);
    }
    save.SetAdventureVariable("number", 1.5f);
    EXPECT_EQ(save.GetAdventureVariableInt("number"), 0) << "it is no whole number";
    // The smallest int is written as a subtraction, because 2147483648 alone doesn't fit into an
    // int.
    save.SetAdventureVariable("number", -2147483647 - 1);
    EXPECT_EQ(save.GetAdventureVariableInt("number"), -2147483647 - 1);
    // A failed TryGet still writes to its argument: the 5 is replaced by 0, so callers can't keep
    // a default in it.
    int number = 5;
    EXPECT_FALSE(save.TryGetAdventureVariable("other", number));
    EXPECT_EQ(number, 0);

    save.SetAdventureFlag("flag");
    EXPECT_EQ(*save.GetAdventureVariable("flag"), "True");
    for (const char* yes : {"true", "TRUE"}) {
        save.SetAdventureVariable("flag", std::string(yes));
        EXPECT_TRUE(save.GetAdventureFlag("flag"));
    }
    // Reading a flag ignores case but needs the whole word, so "truer" is false, and so is "1".
    for (const char* no : {"False", "1", "", "truer"}) {
        save.SetAdventureVariable("flag", std::string(no));
        EXPECT_FALSE(save.GetAdventureFlag("flag")) << no;
    }
}

TEST_F(GameSaveTest, TheWholeGameIsDoneWithItsLastLevelQuestAndChest) {
    int completed = 0;
    const TestListener listener(Catalog::Current().OnCompleted, [&] { ++completed; });
    // Each round leaves out one thing that the whole game needs, and the last leaves out nothing.
    // Only that last round may report the game as completed when the chapter is.
    for (const std::string missing : {"level", "quest", "chest", "nothing"}) {
        SCOPED_TRACE(missing);
        GameSave one;
        one.SetLevelStateForWholeChapter("Tutorial", State::Completed);
        if (missing != "level") one.SetLevelState(Level(1, 0), State::Completed);
        one.ClearObjective(Level(1, 0), "Hide");
        if (missing != "quest") one.ClearObjective(Level(1, 0), "Seek");
        EXPECT_EQ(one.AreAllObjectivesCleared(), missing != "quest");
        if (missing != "chest") one.OpenChest(Level(1, 0));
        completed = 0;
        // Completing the chapter a second time must not announce the end again, so the count is
        // expected to be 1 after both passes and not 2.
        for (int times = 0; times < 2; ++times) {
            one.CompleteChapter("Gear");
            EXPECT_EQ(completed, missing == "nothing") << "after " << times;
        }
        // The last open quest can finish the game as well. In the "quest" round the count goes
        // from 0 to 1 here; in the "nothing" round the quest was cleared before, so the count
        // stays at 1. Without the level or the chest it stays at 0.
        one.ClearObjective(Level(1, 0), "Seek");
        EXPECT_EQ(completed, missing == "nothing" || missing == "quest") << "the quest comes last";
    }
}

TEST_F(GameSaveTest, MergingLosesNothing) {
    GameSave one = Read(R"({"continuePoint": {"roomId": "Kitchen"}, "unlockedChapters": ["Gear", "Time"],
        "adventureVariables": {"a": "1", "b": "1"}, "levels": {"Gear": {"x": 2, "y": 1}, "Time": {"z": 1}},
        "progressiveAchievementCounters": {"kill": 5, "push": 1}})");
    GameSave other =
        Read(R"({"continuePoint": {"roomId": "Cellar"}, "lastBattleLocation": {"chapterId": "Spy"},
        "unlockedChapters": ["Spy", "Time"], "collectedItems": ["Quib"], "adventureVariables": {"b": "2", "c": "2"},
        "levels": {"Gear": {"y": 2, "x": 1}, "Spy": {"w": 1}},
        "progressiveAchievementCounters": {"kill": 3, "push": 9}})");
    // The first save wins where both have a value that can't be combined, such as the continue
    // point or the variable b. What it lacks is filled in from the second, like
    // lastBattleLocation. Lists are joined without duplicates, and level states and counters keep
    // the higher number: y becomes 2 from 1 and 2, kill stays 5 and push becomes 9.
    GameSave merged = GameSave::Merge(one, other);
    GameSave expected =
        Read(R"({"continuePoint": {"roomId": "Kitchen"}, "lastBattleLocation": {"chapterId": "Spy"},
        "unlockedChapters": ["Gear", "Time", "Spy"], "collectedItems": ["Quib"],
        "adventureVariables": {"a": "1", "b": "1", "c": "2"},
        "levels": {"Gear": {"x": 2, "y": 2}, "Time": {"z": 1}, "Spy": {"w": 1}},
        "progressiveAchievementCounters": {"kill": 5, "push": 9}})");
    // Comparing the text also fixes the order: entries of the first save come first, then the new
    // ones of the second.
    EXPECT_EQ(ToJson(merged), ToJson(expected));
    EXPECT_TRUE(merged.HasUnsavedChanges());
}

TEST_F(GameSaveTest, NoFieldIsLeftOutOfAMerge) {
    const std::string place = R"({"chapterId": "Gear", "levelIndex": 1})";
    const GameSave full = Read(R"({"continuePoint": )" + place + R"(, "lastAdventureLocation": )" + place +
                               R"(, "lastBattleLocation": )" + place + R"(,
        "unlockedChapters": ["Gear"], "completedChapters": ["Gear"], "playedDialogs": ["House_Hello"],
        "dialogVariables": {"a": "1"}, "collectedItems": ["Quib"], "adventureVariables": {"b": "2"},
        "levels": {"Gear": {"x": 2}}, "clearedObjectives": ["Gear:0:Seek"],
        "progressiveAchievementCounters": {"kill": 5}})");
    // Copies each described field alone into an empty save. If the result still equals an empty
    // save, the field has no value in "full" and the merges below would prove nothing about it. A
    // field added to GameSave therefore fails here until it is given a value above.
    for (const Field& field : DescriptionOf<GameSave>().fields) {
        GameSave one;
        field.copy(&one, &full);
        EXPECT_FALSE(AreEqual(one, GameSave())) << "give " << field.name << " a value above";
    }
    // Merging with an empty save in either position must give everything back. This catches a
    // field that is only taken from the first save as well as one that is only taken from the
    // second.
    EXPECT_EQ(ToJson(GameSave::Merge(full, GameSave())), ToJson(full));
    EXPECT_EQ(ToJson(GameSave::Merge(GameSave(), full)), ToJson(full));
}

TEST_F(GameSaveTest, AMissingChapterOrChestIsReportedAndChangesNothing) {
    // This level is made by hand and belongs to no chapter of the opened game, so there is no
    // place in the save to store its state.
    BattleLevel alone;
    alone.identifier = "alone";
    save.SetLevelState(alone, State::Completed);
    save.OpenChest(Level(0, 0));
    save.SetLevelStateForWholeChapter("Sea", State::Completed);
    EXPECT_FALSE(save.HasUnsavedChanges());
    std::string errors = TakeErrors();
    for (const char* part : {"belongs to no chapter", "has no chest item", "no chapter 'Sea'"})
        EXPECT_NE(errors.find(part), std::string::npos) << part;
}

TEST_F(GameSaveGameTest, ASaveGetsTheUnlocksThatItsVictoriesImply) {
    // Ends inside the identifier, so each use below adds the name, the closing quote and the
    // brace.
    const std::string level = R"({"class": "BattleLevel", "identifier": ")";
    const std::string home =
        R"("returnTo": {"load": "Room", "room": "bedroom.json", "spawnPoint": "battle"})";
    Write("bedroom.json", R"({"class": "RoomAsset", "identifier": "Bedroom"})");
    Open(R"("rooms": ["bedroom.json"], "chapters": [
        {"class": "BattleChapter", "identifier": "Gear", "levels": [)" +
         level + "a\"}, " + level + "b\"}], " + home + R"(},
        {"class": "BattleChapter", "identifier": "Bonus", "nonSequentialLevels": true, "levels": [)" +
         level + "c\"}, " + level + "d\"}]}]");
    // Begins in the middle of an object and closes it, so the expected texts that end with it
    // leave out their own last brace.
    const std::string told = R"(, "dialogVariables": {"System.Boolean/$gear_done": "True"}})";
    // A win unlocks the next level, except in "Bonus", whose levels are not sequential. A chapter
    // with all its levels won is completed, and for "Gear" this also sets a dialogue variable. A
    // continue point with level index -1 leads to the bedroom once "Gear" is completed, even if it
    // names "Bonus"; one that names a real level is kept.
    const struct {
        std::string stored, expected;
    } cases[] = {
        {R"({"levels": {"Gear": {"a": 1}}})", R"({"levels": {"Gear": {"a": 1}}})"},
        {R"({"levels": {"Gear": {"a": 2}}})", R"({"levels": {"Gear": {"a": 2, "b": 1}}})"},
        {R"({"levels": {"Gear": {"a": 2, "b": 2}}})",
         R"({"levels": {"Gear": {"a": 2, "b": 2}}, "completedChapters": ["Gear"])" + told},
        {R"({"levels": {"Bonus": {"c": 1, "d": 2}}})", R"({"levels": {"Bonus": {"c": 1, "d": 2}}})"},
        {R"({"levels": {"Bonus": {"c": 2, "d": 2}}})",
         R"({"levels": {"Bonus": {"c": 2, "d": 2}}, "completedChapters": ["Bonus"]})"},
        {R"({"playedDialogs": ["House_Morning"]})",
         R"({"playedDialogs": ["House_Morning"], "dialogVariables": {"System.Boolean/$flown": "True"}})"},
        // The game was closed between the last level and the house.
        {R"({"completedChapters": ["Gear"], "continuePoint": {"chapterId": "Gear", "levelIndex": -1}})",
         R"({"completedChapters": ["Gear"], "continuePoint": {"roomId": "Bedroom", "spawnPoint": "battle"})" +
             told},
        {R"({"completedChapters": ["Gear"], "continuePoint": {"chapterId": "Bonus", "levelIndex": -1}})",
         R"({"completedChapters": ["Gear"], "continuePoint": {"roomId": "Bedroom", "spawnPoint": "battle"})" +
             told},
        {R"({"continuePoint": {"chapterId": "Gear", "levelIndex": 1}})",
         R"({"continuePoint": {"chapterId": "Gear", "levelIndex": 1}})"},
    };
    for (const auto& [stored, expected] : cases) {
        GameSave save, completed;
        ASSERT_TRUE(FromJson(save, stored, "stored") && FromJson(completed, expected, "expected"));
        save.CompleteWins();
        EXPECT_EQ(ToJson(save), ToJson(completed));
        // A case that should change nothing has the same text on both sides, so comparing the
        // texts tells whether the save must be marked.
        EXPECT_EQ(save.HasUnsavedChanges(), stored != expected);
    }
}

}  // namespace
}  // namespace quib
