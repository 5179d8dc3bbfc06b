/*
 * Tests the rules that show or hide a target object by platform, game mode, loaded scenes or game
 * state. Each test puts a rule into a scene file through Target and then changes one outside
 * condition. The rule is expected to follow at once, or after the frames that a scene change is
 * given. Platform and catalog are shared by the whole process, so every test sets the ones it
 * depends on.
 */
#include "engine/FileTest.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scene.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/Catalog.h"
#include "game/flow/shell/RunningPlatform.h"
#include "ui/layout/ShowRule.h"

namespace quib {
namespace {

/// A scene with a rule and its target, while other scenes come and go.
class ShowRuleTest : public FileTest {
protected:
    // The text is pasted into the component's JSON behind the target's path, so it has to name the
    // class as well. The result is looked up in the scene loaded last and is a reference into it,
    // valid until "rule.json" is unloaded.
    const Object& Target(const std::string& rule) {
        Write("rule.json", R"([{"name": "Rule", "components": [{"target": "Rule/Target", )" + rule +
                               R"(}], "children": [{"name": "Target"}]}])");
        world.scenes.Load("rule.json");
        RunFrames(2);
        return *world.scenes.Loaded().back()->Roots().front()->Find("Target");
    }
    // An empty scene is enough, since the rule goes by the names of loaded scenes.
    void Load(const std::string& scene) {
        Write(scene, "[]");
        world.scenes.Load(scene);
        RunFrames(2);
    }
};

TEST_F(ShowRuleTest, WhatHasAShopOnlyOnPhonesIsOnlyThere) {
    RunningPlatform::Current().Set(GamePlatform::Steam);
    const Object& shop = Target(R"("class": "UIShowOnPlatforms", "showOnPlatforms": ["GroupMobile"])");
    const auto* rule = shop.Parent()->Get<ShowRule>();
    EXPECT_FALSE(shop.IsActive());
    // The hidden state must also free the place in the layout, otherwise a gap would remain where
    // the shop is.
    EXPECT_TRUE(rule->IgnoresLayout());
    RunningPlatform::Current().Set(GamePlatform::iOS);
    // No frame runs in between, so the rule has to react to the platform change itself.
    EXPECT_TRUE(shop.IsActive());
    EXPECT_FALSE(rule->IgnoresLayout());
}

TEST_F(ShowRuleTest, AFilterHidesOnItsPlatformsOrEverywhereElse) {
    // The same list of platforms is used with both filters, so each expectation in one pass is the
    // reverse of that in the other.
    for (const bool isHiding : {true, false}) {
        RunningPlatform::Current().Set(GamePlatform::Switch);
        const Object& quit = Target(
            std::string(R"("class": "UIHideOnPlatforms", "platforms": ["Switch", "Xbox"], "filter": )") +
            (isHiding ? R"("HideOnPlatforms")" : R"("ShowOnPlatforms")"));
        EXPECT_EQ(quit.IsActive(), !isHiding);
        RunningPlatform::Current().Set(GamePlatform::Steam);
        EXPECT_EQ(quit.IsActive(), isHiding);
        // Target loads "rule.json" again in the next pass, so the old copy has to be gone first.
        world.scenes.Unload("rule.json");
        RunFrames(2);
    }
}

TEST_F(ShowRuleTest, ADemoHidesWhatOnlyTheFullGameHas) {
    // The mode is enough for these rules, so the catalog is opened without settings.
    Catalog::Current().Open(nullptr, GameMode::Demo);
    EXPECT_FALSE(Target(R"("class": "UIShowInGameModes", "showInModes": ["Retail"])").IsActive());
    const Object& both = Target(R"("class": "UIShowInGameModes", "showInModes": ["Retail", "Demo"])");
    EXPECT_TRUE(both.IsActive());
    // Exhibition is in neither list, and the object must disappear without being loaded again.
    Catalog::Current().Open(nullptr, GameMode::Exhibition);
    EXPECT_FALSE(both.IsActive());
}

TEST_F(ShowRuleTest, OfTwoScenesTheFirstOneDecides) {
    const Object& target = Target(
        R"("class": "UIShowInScenes", "scenes": [{"show": true}, {"sceneName": "night.json", "show": true}, {"sceneName": "day.json"}])");
    // The first entry says show but names no scene, and it must not make the target visible by
    // itself.
    EXPECT_FALSE(target.IsActive());
    Load("night.json");
    EXPECT_TRUE(target.IsActive());
    Load("day.json");
    // Now both scenes are loaded. Night comes before day, in the list and in loading, and its
    // entry wins. Once it is unloaded, day is left and hides the target.
    EXPECT_TRUE(target.IsActive());
    world.scenes.Unload("night.json");
    RunFrames(2);
    EXPECT_FALSE(target.IsActive());
}

TEST_F(ShowRuleTest, WithoutAGameOtherStatesCount) {
    // No game is running, so there is no state to match "Battle" and showInOtherStates decides.
    EXPECT_TRUE(Target(R"("class": "UIShowInGameStates", "gameStates": [{"gameState": "Battle"}],
                          "showInOtherStates": true)")
                    .IsActive());
}

}  // namespace
}  // namespace quib
