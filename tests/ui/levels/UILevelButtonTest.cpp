/*
 * Takes one level through its stages, from untouched to completed, chest opened and quest cleared,
 * and checks which badges its button shows. The button comes from the game's own menu file and is
 * given a small chapter of its own while it is copied. The tests then change the save directly and
 * look at the button again.
 */
#include "ui/levels/UILevelButton.h"

#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/objects/Copy.h"
#include "engine/ui/LocalizedText.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiTest.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/UnlockableItem.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

using UILevelButtonTest = UiTest;

/// As it lies on a map.
TEST_F(UILevelButtonTest, AWonLevelShowsItsOpenQuestsAndChests) {
    world.assets.SetFolder("content");
    SaveKeeper::Current().Reset();
    GameSave& save = *SaveKeeper::Current().Save();
    Object& button = Copy(*Assets::Get<Object>("menus/level.json"), [&](Object& copy) {
        copy.SetParent(&canvas.Owner());
        FromJson(*copy.Get<UILevelButton>(), R"({"referenceType": "ChapterAssetAndIndex",
            "chapter": {"class": "BattleChapter", "identifier": "Vorn", "levels": [
                {"class": "BattleLevel", "identifier": "Vorn-1", "objectives": ["Seek"],
                 "chestItem": {"class": "UnlockableItem", "identifier": "ost_01"}}]}})",
                 "test");
    });
    const BattleLevel& level = *button.Get<UILevelButton>()->GetLevel();
    // The button is switched off and on before each look, because the save is changed behind its
    // back and nothing else here tells it to refresh. The names follow the order of the list
    // below, which the expected strings rely on.
    const auto badges = [&] {
        button.SetActive(false);
        button.SetActive(true);
        std::string seen;
        for (const char* badge : {"Flag", "Goal", "Reached goal", "Chest", "Open chest"})
            if (button.Find(badge)->IsActive()) seen += std::string(badge) + ", ";
        return seen;
    };
    // The level has a quest and a chest from the start, yet no badge may show before it is
    // completed.
    EXPECT_EQ(badges(), "");
    save.SetLevelState(level, GameSave::LevelState::Completed);
    EXPECT_EQ(badges(), "Flag, Goal, Chest, ");
    save.OpenChest(level);
    EXPECT_EQ(badges(), "Flag, Goal, Open chest, ");
    save.ClearObjective(level, "Seek");
    EXPECT_EQ(badges(), "Flag, Reached goal, Open chest, ");
}

}  // namespace
}  // namespace quib
