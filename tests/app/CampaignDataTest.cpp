/*
 * Checks the shipped content for gaps that would only show up while playing, by loading it and
 * comparing its parts with each other. Most tests start from the settings, which lead through the
 * chapters to the levels and on to their chests, fields and introductions. The tests for figures
 * and texts go through folders instead, so new files there are covered without being listed here.
 */
#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/EngineTest.h"
#include "engine/data/Assets.h"
#include "engine/data/FileReader.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/ScriptProject.h"
#include "game/catalog/UnlockableItem.h"
#include "game/platform/AchievementTable.h"
#include "story/script/DialogueRunner.h"

namespace quib {
namespace {

/// The shipped game's data.
class CampaignDataTest : public engine::EngineTest {
protected:
    CampaignDataTest() {
        // The folder has to be set first, as the settings are read from it.
        world.assets.SetFolder("content");
        settings = Assets::Get<GameSettings>("game/settings.json");
    }
    std::vector<const BattleLevel*> Levels() const {
        std::vector<const BattleLevel*> all;
        for (const Ref<BattleChapter>& chapter : settings->chapters)
            for (const Ref<BattleLevel>& level : chapter->levels)
                all.push_back(level.Get());
        return all;
    }

    const GameSettings* settings;
};

// Takes the length from the array itself, so the table can grow without a change here.
template <size_t Count>
std::set<std::string> SetOf(const std::string_view (&names)[Count]) {
    return {std::begin(names), std::end(names)};
}

TEST_F(CampaignDataTest, LevelsContainAllChestsCountedForAchievements) {
    std::set<std::string> chests;
    for (const BattleLevel* level : Levels())
        if (level->chestItem) chests.insert(level->chestItem->identifier);
    // Comparing sets finds missing as well as surplus chests, but not one that lies in two levels.
    EXPECT_EQ(chests, SetOf(AchievementTable::CHESTS));
}

TEST_F(CampaignDataTest, EachLevelHasItsFieldAndAPlaceToReturnTo) {
    EXPECT_GE(Levels().size(), 9 * 5 + 8u);
    for (const BattleLevel* level : Levels())
        EXPECT_TRUE(world.assets.Has(level->blueprint.path)) << level->identifier;
    for (const Ref<BattleChapter>& chapter : settings->chapters)
        EXPECT_TRUE(chapter->returnTo.room) << chapter->identifier;
}

/// Each introduction has to reset `$again`, or the next level's would be skipped.
TEST_F(CampaignDataTest, EachIntroductionResetsItsVariable) {
    auto& runner = Make<DialogueRunner>();
    for (const BattleLevel* level : Levels()) {
        const DialogueReference& start = level->startDialogue;
        const auto* project = dynamic_cast<const ScriptProject*>(start.project.Get());
        if (!project || project->Path() == "dialogue/Tutorial.txt") continue;  // lessons are repeated
        // Set anew for each level, since the runner is shared and an introduction before has
        // already reset it. Stopping right after the start means that the reset has to come before
        // the first point at which the node waits.
        runner.Variables().Set("$again", true);
        runner.StartNode(project->script, start.nodeName);
        runner.Stop();
        EXPECT_EQ(runner.Variables().Find("$again")->number, 0) << level->identifier;
    }
}

/// Without back clips, the front would slide away without moving.
TEST_F(CampaignDataTest, EveryFigureThatTurnsHasAllItsClipsFromBehind) {
    int clips = 0;
    for (const auto& file : std::filesystem::directory_iterator("content/elements")) {
        const std::string path = "elements/" + file.path().filename().string();
        const auto* element = dynamic_cast<const Object*>(Assets::Get<Tracked>(path));  // others are groups
        const auto* module = element ? element->Get<AnimationModule>() : nullptr;
        // Figures that can't be flipped or don't move never show their back, so they need no clips
        // for it.
        if (!module || !module->flipRoot || !element->Get<MovingElement>()) continue;
        for (AnimationType type : {AnimationType::Idle, AnimationType::Move, AnimationType::Attack,
                                   AnimationType::Hit, AnimationType::Death}) {
            const AnimationPair pair = module->animations.PairFor(type);
            // Both or neither: a figure may do without a kind of clip altogether, but not from one
            // side only.
            EXPECT_EQ(bool(pair.down), bool(pair.up)) << file.path() << " " << int(type);
            clips += pair.IsSet();
        }
    }
    // Keeps the test from passing because hardly any figure got through the conditions above.
    EXPECT_GT(clips, 50);
}

/// A missing text would be shown in English, and a missing value not at all.
TEST_F(CampaignDataTest, EachTextIsTranslatedWithAllItsValues) {
    // Maps each text's name to the values it uses. A file that is missing counts as empty and so
    // differs from any English one that has texts.
    const auto valuesOf = [&](const std::string& file) {
        std::string mistake;
        const auto table = ParseJson(world.assets.ReadText(file).value_or("{}"), mistake);
        std::map<std::string, std::set<std::string>> values;
        // Stops at a colon as well as at the closing brace, so "{gold}" and "{gold:0}" both give
        // "{gold", and languages may format a value differently.
        static const std::regex value("\\{[^}:]*");
        for (const auto& [name, entry] : table->items()) {
            // Needs a name, because the iterators below point into this string.
            const std::string text = entry.dump();
            values[name] = {std::sregex_token_iterator(text.begin(), text.end(), value), {}};
        }
        return values;
    };
    // Goes by the English files, so a file that exists only in Japanese isn't noticed, though a
    // surplus text within a shared file is.
    for (const auto& file : std::filesystem::directory_iterator("content/texts/en"))
        if (const std::string name = file.path().filename().string(); name.ends_with(".json"))
            EXPECT_EQ(valuesOf("texts/ja/" + name), valuesOf("texts/en/" + name)) << name;
}

}  // namespace
}  // namespace quib
