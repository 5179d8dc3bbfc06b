/*
 * Plays levels from JSON files through the real loading path. The constructor writes a small game
 * of one chapter with two levels and loads its global scene, which brings the GameManager. The
 * tests then load a battle, let time pass so that scenes can change, and force an end by EndLevel,
 * ClaimVictory or a deadly blow. What came of it is read from the running battle and from the
 * save.
 */
#include "battle/flow/Battleground.h"

#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/lighting/GridFog.h"
#include "engine/FileTest.h"
#include "engine/TestListener.h"
#include "engine/drawing/DrawList.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {
namespace {

/// Plays a level, acting for the heroes and monsters.
class BattlegroundTest : public FileTest {
protected:
    BattlegroundTest() {
        // The presets are empty but named.
        Write("scenes/global.json", R"([{"name": "Game", "components": [
            {"class": "GameManager", "settings": "settings.json", "cameraTemplate": "camera.json",
             "loadingPresets": {"Battle": {}, "BattlePlain": {}, "EndChapter": {}, "Default": {}}}]}])");
        Write("camera.json", R"({"name": "Camera", "components": [{"class": "Camera"}]})");
        Write("scenes/battle.json", R"([{"name": "Battle", "components": [{"class": "Battleground"}]}])");
        Write("scenes/title.json", R"([{"name": "Title"}])");
        Write("settings.json", R"({"class": "GameSettings", "chapters": ["tutorial.json"],
            "global": {"path": "scenes/global.json"}, "startScene": {"path": "scenes/title.json"},
            "globalBattle": {"path": "scenes/battle.json"}})");
        // The order of the levels here decides what follows what. Save data counts them from 0, so
        // index 1 means level-2.json.
        Write("tutorial.json", R"({"class": "BattleChapter", "identifier": "Tutorial",
            "levels": ["level-1.json", "level-2.json"], "returnTo": {"load": "Start"},
            "shadowMaterial": {"class": "Material", "colors": [{"name": "color", "value": "#ff0000"}]}})");
        // With lifeAtStart at 0.5 in the blueprints, 7 hitpoints become 3.5, and the hero begins
        // with 4. A blow of 9 is therefore deadly in these tests.
        Write("quib.json", R"({"name": "Quib", "components": [{"class": "PlayerElement",
            "playerProfile": {"class": "PlayerProfile", "name": "Quib"}},
            {"class": "SharedHitpointsModule", "hitpointsGroup": "heroes", "hitpoints": 7, "maxHitpoints": 7,
             "destroyOnDeath": false}]})");
        // The number is spliced into each text. The object in the scene and the blueprint its Grid
        // asks for must both come out as "Level 1" or "Level 2", or the grid won't find its
        // blueprint.
        for (const std::string number : {"1", "2"}) {
            Write("level-" + number + ".json", R"({"class": "BattleLevel", "identifier": ")" + number +
                                                   R"(", "blueprint": {"path": "scenes/level-)" + number +
                                                   R"(.json"}})");
            Write("scenes/level-" + number + ".json", R"([{"name": "Level )" + number + R"(", "components": [
                {"class": "GridBlueprint", "field": ["Q...."], "lifeAtStart": 0.5,
                 "legend": {"Q": {"elements": ["quib.json"]}}},
                {"class": "GridLighting"}, {"class": "Grid", "blueprint": "Level )" +
                                                          number + R"("}]}])");
        }
        // All files must be written by now, since loading this scene leads to the others. The
        // tests use Game() right away, so the manager has to exist when the constructor ends.
        world.scenes.Load("scenes/global.json");
        RunFrames(1);
    }

    GameManager& Game() { return *GameManager::Instance(); }
    // Takes the number in the file name, 1 or 2, not the index in the chapter.
    BattleLevel& Level(int number) {
        return *Assets::Get<BattleLevel>("level-" + std::to_string(number) + ".json");
    }
    GameSave& Save() { return *SaveKeeper::Current().Save(); }
    // Sums up the state in one string, such as "level-1 in phase 2". The name is that of the asset
    // file, not its identifier, and phase 2 is the planning of the players.
    std::string Playing() {
        const Battleground* battle = Battleground::Main();
        if (!battle) return "nothing";
        return (battle->Level() ? battle->Level()->Name() : "") + " in phase " +
               std::to_string(int(battle->CurrentPhase()));
    }
};

TEST_F(BattlegroundTest, ALevelLeadsToTheNextAndTheLastOneOutOfTheChapter) {
    Game().Start(SaveKeeper::Current().Load());
    EXPECT_NE(TakeErrors(), "") << "there is no storage here";
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    EXPECT_EQ(Playing(), "level-1 in phase 2");
    EXPECT_EQ(Battle().MainPlayer()->Hitpoints()->Hitpoints(), 4) << "a half goes to the even one";
    EXPECT_EQ(Save().GetLevelState(Level(1)), GameSave::LevelState::Unlocked);

    // The second call must change nothing: the level after this one is still level-2, and the
    // chapter isn't left early.
    Battle().EndLevel();
    Battle().EndLevel();
    EXPECT_EQ(Playing(), "level-1 in phase 7");
    RunSeconds(3);
    EXPECT_EQ(Playing(), "level-2 in phase 2");
    EXPECT_TRUE(Save().IsLevelCompleted(Level(1)));
    EXPECT_EQ(Save().LastBattleLocation().levelIndex, 1);

    Battle().EndLevel();
    RunSeconds(3);
    EXPECT_EQ(Playing(), "nothing");
    EXPECT_TRUE(Save().IsChapterCompleted("Tutorial"));
    // After the last level there is no place in a chapter to return to, which the save expresses
    // as -1.
    EXPECT_EQ(Save().LastBattleLocation().levelIndex, -1);

    // Set before the level ends, because the same level-1 that led to level-2 above must now lead
    // out of the chapter.
    Level(1).chapter->nonSequentialLevels = true;
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    Battle().EndLevel();
    RunSeconds(3);
    EXPECT_EQ(Playing(), "nothing") << "a bonus level has no next one";
}

TEST_F(BattlegroundTest, AChapterColorsItsDark) {
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    DrawList list;
    list.Start({});
    Battle().CurrentGrid()->Get<GridFog>()->Draw(list);
    // Without vertices the loop below would pass and prove nothing.
    ASSERT_FALSE(list.Vertices().empty());
    // Red lies in the lowest byte, so this mask covers the two bytes above it. The chapter's
    // #ff0000 leaves both at zero; the alpha in the top byte isn't looked at.
    constexpr uint32_t greenAndBlue = 0xffff00;
    for (const DrawVertex& vertex : list.Vertices())
        EXPECT_EQ(vertex.color & greenAndBlue, 0u);
}

TEST_F(BattlegroundTest, ALostLevelBeginsAnew) {
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    Battleground& battle = Battleground::Current();
    // The hero dies once while planning and once after it. The Battleground stays the same through
    // both restarts, but the grid is replaced, which is why it is held by a Ref that turns empty.
    for (const bool isInHisTurn : {false, true}) {
        if (isInHisTurn) battle.EndPlayerMovement();
        const Ref<Grid> grid = battle.CurrentGrid();
        battle.MainPlayer()->ReceiveAttack({.damage = 9});
        EXPECT_EQ(battle.CurrentPhase(), Phase::LevelEnd);
        EXPECT_FALSE(battle.ClaimLevelEnd()) << "it can't be won any more";
        RunSeconds(3);
        EXPECT_FALSE(grid);
        EXPECT_EQ(Playing(), "level-1 in phase 2");
        EXPECT_EQ(battle.MainPlayer()->Hitpoints()->Hitpoints(), 4);
    }
}

TEST_F(BattlegroundTest, AVictoryIsSavedBeforeTheEndIsShown) {
    Game().Start(SaveKeeper::Current().Load());
    TakeErrors();  // there is no storage in tests
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    // No frame runs between the claim and the checks, so the save must be up to date when
    // ClaimVictory returns. It grants a victory once; the second claim gets false.
    EXPECT_TRUE(Battle().ClaimVictory());
    EXPECT_TRUE(Save().IsLevelCompleted(Level(1)));
    EXPECT_TRUE(Save().IsLevelUnlocked(Level(2)));
    EXPECT_EQ(Save().ContinuePoint().levelIndex, 1);
    EXPECT_FALSE(Battle().ClaimVictory());

    Game().LoadBattle(Level(2));
    RunSeconds(2);
    Battle().MainPlayer()->ReceiveAttack({.damage = 9});
    EXPECT_FALSE(Battle().ClaimVictory()) << "it is lost";
    EXPECT_FALSE(Save().IsLevelCompleted(Level(2)));
}

TEST_F(BattlegroundTest, LoadingAnotherLevelEndsTheCurrentOne) {
    Game().LoadBattle(Level(1));
    RunSeconds(2);
    std::string left;
    // The name is read while the phase changes, so this also checks that the old level is still
    // the current one at that moment. Appending would reveal a second end.
    const TestListener listener(Battle().OnPhaseChanged, [&] {
        if (Battle().CurrentPhase() == Phase::LevelEnd) left += Battleground::Current().Level()->Name();
    });
    Battleground::Current().LoadLevel(Level(2));
    EXPECT_EQ(left, "level-1");
    RunSeconds(2);
    EXPECT_EQ(Playing(), "level-2 in phase 2");
    Battleground::Current().StartChapter(*Level(2).chapter);
    RunSeconds(2);
    EXPECT_EQ(Playing(), "level-1 in phase 2");
}

TEST_F(BattlegroundTest, ALevelCanBeLeftAtAnyMoment) {
    // Goes from 0 to 98 in steps of 7. The first three rounds leave during planning, the later
    // ones at some point after it. Odd counts return to the start scene, even ones have the next
    // LoadBattle replace a running battle.
    for (int frames = 0; frames < 100; frames += 7) {
        Game().LoadBattle(Level(1));
        RunSeconds(1);
        Battleground& battle = Battleground::Current();
        battle.QuibPlayer()->gamepad.OnMove({1, 0});
        if (frames > 20) battle.EndPlayerMovement();
        RunFrames(frames);
        if (frames % 2) {
            Game().LoadStartScene();
            RunSeconds(1);
            EXPECT_EQ(Playing(), "nothing");
        }
    }
}

}  // namespace
}  // namespace quib
