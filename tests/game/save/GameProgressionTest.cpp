/*
 * Checks that objects in a scene follow the player's progress, from a new save to a much later
 * one. The fixture writes a small game to files and opens it; each gate is then a scene of its
 * own, built around one list of requirements. The test first judges every gate against the reset
 * save, then replaces the save as a whole and judges the same gates again. That covers both the
 * state an object takes when it loads and the update it gets while it is already there.
 */
#include "game/save/GameProgression.h"

#include "engine/scenes/Scenes.h"
#include "game/GameTest.h"
#include "game/save/ProgressionObject.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

class GameProgressionTest : public GameTest {
protected:
    GameProgressionTest() {
        Write("gear.json", R"({"class": "BattleChapter", "identifier": "Gear", "levels": ["d.json"]})");
        Write("d.json", R"({"class": "BattleLevel", "identifier": "d"})");
        Write("demo.json", R"({"class": "BattleChapter", "identifier": "Demo", "includeInModes": "Demo"})");
        Write("quib.json", R"({"class": "BingoItem", "identifier": "Quib"})");
        Write("other.json", R"({"class": "BingoItem", "identifier": "Other", "includeInModes": "Demo"})");
        Open(R"("chapters": ["gear.json", "demo.json"])");
        SaveKeeper::Current().Reset();
    }

    /// A gate with these requirements, and objects in front of it and behind it.
    Object& LoadGate(const std::string& requirements) {
        // The counter gives each gate its own file, so that Find(file) below returns the new scene
        // and not one of the gates that stay loaded beside it.
        const std::string file = "gate-" + std::to_string(++gates) + ".json";
        Write(file, R"({"name": "Gate", "components": [{"class": "ProgressionObject", "requirements": [)" +
                        requirements +
                        R"(], "requirementsMet": "Gate/Open", "requirementsFailed": "Gate/Shut",
                            "randomRequirementsMet": ["Gate/Cat", "Gate/Dog"]}],
                        "children": [{"name": "Open"}, {"name": "Shut"}, {"name": "Cat"}, {"name": "Dog"}]})");
        world.scenes.Load(file);
        RunFrames(1);
        return *world.scenes.Find(file)->Roots().front();
    }
    // Also checks that the gate is consistent: exactly one of Open and Shut is active, and of the
    // two random objects one is active while the gate is open and none while it is shut. Which of
    // the two was picked is left open, so only their sum is compared.
    static bool IsOpen(Object& gate) {
        const bool isOpen = gate.Find("Open")->IsActive();
        EXPECT_NE(gate.Find("Shut")->IsActive(), isOpen);
        EXPECT_EQ(gate.Find("Cat")->IsActive() + gate.Find("Dog")->IsActive(), int(isOpen));
        return isOpen;
    }

    int gates = 0;
};

TEST_F(GameProgressionTest, ObjectsShowHowFarThePlayerHasCome) {
    // The text goes between the brackets of a JSON list, so "" is an empty list and the last case
    // has two entries, the first null. An empty list opens the gate, but an OrRequirement without
    // entries keeps it shut.
    struct {
        const char* requirements;
        bool before, after;
    } cases[] = {
        {"", true, true},
        {R"({"class": "ChapterRequirement", "chapter": "gear.json"})", false, true},
        {R"({"class": "ChapterRequirement", "chapter": "gear.json", "requirement": "Completed"})", false,
         false},
        {R"({"class": "ChapterRequirement", "chapter": "gear.json", "requirement": "Included"})", true, true},
        {R"({"class": "ChapterRequirement", "chapter": "demo.json", "requirement": "Included"})", false,
         false},
        {R"({"class": "ChapterRequirement", "chapter": "demo.json", "negate": true})", true, true},
        {R"({"class": "LevelRequirement", "level": "d.json", "requirement": "Completed"})", false, true},
        {R"({"class": "BingoItemRequirement", "item": "quib.json"})", false, true},
        {R"({"class": "UnlockableItemRequirement", "item": "quib.json", "requireCollected": false})", true,
         false},
        {R"({"class": "BingoItemRequirement", "item": "other.json", "requireCollected": false})", true, true},
        {R"({"class": "DialogPlayedRequirement"})", false, false},
        {R"({"class": "AdventureFlagRequirement", "flagName": "light"})", false, true},
        {R"({"class": "OrRequirement"})", false, false},
        {R"(null, {"class": "OrRequirement", "requirements": [{"class": "OrRequirement"}, null,
            {"class": "AndRequirement", "requirements": [{"class": "AdventureFlagRequirement", "flagName": "light"}]}]})",
         false, true},
    };
    std::vector<Object*> loaded;
    for (const auto& one : cases) {
        loaded.push_back(&LoadGate(one.requirements));
        EXPECT_EQ(IsOpen(*loaded.back()), one.before) << one.requirements;
    }
    // The progress is gathered in a separate save and arrives in a single step. No frame runs
    // after Overwrite, so the gates have to change during that call.
    GameSave later;
    later.UnlockChapter("Gear");
    later.SetLevelState("Gear", "d", GameSave::LevelState::Completed);
    later.CollectItem("Quib");
    later.CollectItem("Other");
    later.SetAdventureFlag("light");
    SaveKeeper::Current().Overwrite(later);
    for (size_t i = 0; i < loaded.size(); ++i)
        EXPECT_EQ(IsOpen(*loaded[i]), cases[i].after) << cases[i].requirements;
}

}  // namespace
}  // namespace quib
