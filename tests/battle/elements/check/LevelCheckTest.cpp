/*
 * Loads small levels from JSON files, starts them and compares the mistakes that LevelCheck finds
 * with the expected text. The levels share one field and differ in what the letter "2" stands for
 * and in how the letters are linked. SetUp writes a template for each element that a level can
 * name, LinksText spells out the links, and the test puts both into the level file before it is
 * loaded.
 */
#include "battle/elements/check/LevelCheck.h"

#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "engine/FileTest.h"
#include "engine/scenes/Scenes.h"

namespace quib {
namespace {

struct Mistake {
    std::string second;  // the template for the letter "2"
    /// Pairs of sender and recipient, connected by the first signal that both support. "." is the end.
    std::string links;
    // The expected report, with a line break after each mistake. Empty text means that the level
    // is fine.
    std::string told;
};

/// Small levels in which the designer has forgotten something.
class LevelCheckTest : public FileTest, public testing::WithParamInterface<Mistake> {
protected:
    void SetUp() override {
        Write("quib.json", R"({"class": "PlayerProfile", "name": "Quib"})");
        Write("PlayerElement.json", R"({"name": "Quib", "components": [
            {"class": "PlayerElement", "playerProfile": "quib.json"}]})");
        for (const std::string name :
             {"DyingElement", "SwitchElement", "DoorElement", "TurretElement", "ObjectiveElement",
              "ObjectiveFinalElement", "ObjectiveCutsceneElement", "CellElement"})
            Write(name + ".json", R"({"name": "Thing", "components": [{"class": ")" + name + "\"}]}");
        // This one needs two deaths, but the field has a single monster, so linking "m" to it
        // can't be enough.
        Write("TwoDeaths.json",
              R"({"name": "Thing", "components": [{"class": "AchievementDeathReceivedElement",
            "achievementId": "aid_level_hell_9_destroy_4", "signalLimit": 2}]})");
    }
    static std::string LinksText(const std::string& links) {
        std::string text;
        // A pair takes two letters and a space, hence steps of 3: "m1 10" gives pairs at 0 and 3.
        // Adding 1 to i, and not subtracting from the size, keeps empty text from wrapping around.
        for (size_t i = 0; i + 1 < links.size(); i += 3) {
            // The sender alone decides on the signal: "m" is the monster and sends its death, the
            // other letters send that an objective was reached.
            const std::string signal = links[i] == 'm' ? "DeathSignal" : "ObjectiveSignal";
            text += std::string(text.empty() ? "" : ",") + R"({"from": ")" + links[i] + R"(", "signal": ")" +
                    signal + R"(", "to": ")" + links[i + 1] + "\"}";
        }
        return text;
    }
};

TEST_P(LevelCheckTest, ReportsForgottenParts) {
    Write("level.json", R"({"name": "Level", "components": [
        {"class": "GridBlueprint", "field": ["Qm..", "12.0"], "links": [)" +
                            LinksText(GetParam().links) + R"(], "legend": {
            "Q": {"elements": ["PlayerElement.json"]}, "m": {"elements": ["DyingElement.json"]},
            "1": {"elements": ["ObjectiveElement.json"]}, "0": {"elements": ["ObjectiveFinalElement.json"]},
            "2": {"elements": [")" +
                            GetParam().second + R"(.json"]}}},
        {"class": "Grid", "blueprint": "Level"}]})");
    auto& battle = Make<Battleground>("Battle");
    world.scenes.Load("level.json");
    // The level gets a frame after loading before its grid is looked up.
    RunFrames(1);
    Grid& grid = *world.scenes.FindFirst<Grid>();
    battle.StartLevel(grid);
    std::string told;
    for (const std::string& mistake : LevelCheck::FindMistakes(grid))
        told += mistake + "\n";
    EXPECT_EQ(told, GetParam().told);
    TakeErrors();  // elements log some of the mistakes, too
}

// The links "m1 10" form a complete level: the monster's death reaches "1", which leads to the
// final "0". The other cases leave out a link, close a circle, begin twice, or give "2" a part
// that doesn't fit. A report names several letters together, as in "12", if they share the
// mistake.
INSTANTIATE_TEST_SUITE_P(
    Levels, LevelCheckTest,
    testing::Values(
        Mistake{"CellElement", "m1 10", ""},
        Mistake{"CellElement", "m1",
                "\"0\", Thing: nothing sets it off\n"
                "no way leads from \"1\", the first objective, to the final one\n"},
        Mistake{"ObjectiveElement", "10 12 21",
                "\"1\", Thing: nobody ever reaches it\n\"2\", Thing: nobody ever reaches it\n"
                "its objectives lead round in a circle: none of them is the first one\n"},
        Mistake{"ObjectiveElement", "m1 m2 10 20",
                "\"12\": only one objective can be the first one. If several begin together, link them from "
                "a hidden one\n"},
        Mistake{"ObjectiveElement", "m1 12 20", "\"2\", Thing: nobody ever reaches it\n"},
        Mistake{
            "ObjectiveElement", "m1 m2 12 20",
            "\"2\", Thing: who has to die for it can be dead before it begins: reachableOnlyWhenActive must "
            "be false\n"},
        Mistake{"TwoDeaths", "m1 m2 10", "\"2\", Thing: more have to die than are linked to it\n"},
        Mistake{"SwitchElement", "m1 10", "\"2\", Thing: it sets nothing off\n"},
        Mistake{"DoorElement", "m1 10", "\"2\", Thing: nothing sets it off\n"},
        Mistake{"TurretElement", "m1 10",
                "\"2\", Thing: there is no room in front of it, so that it never shoots\n"},
        Mistake{"PlayerElement", "m1 10", "\"Q\", Quib: only Quib and one guest can play\n"}));

}  // namespace
}  // namespace quib
