#include "app/WholeGameTest.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"

namespace quib {
namespace {

/// How long the game makes the player wait on purpose: fades, loading pictures and idle frames. Loading
/// itself comes on top; build/app-bench --benchmark_filter=WayTo measures both.
class WaitingTest : public WholeGameTest {
protected:
    /// From the press until nothing covers the scene any more.
    double SecondsTo(const std::string& scene) {
        constexpr int frameRate = 60;
        for (int frame = 1; frame < 10 * frameRate; ++frame) {
            run->world.RunFrame(1.0 / frameRate);
            GameManager* game = GameManager::Instance();
            if (run->world.scenes.Find(scene) && game && !game->IsLoading() &&
                !game->LoadingScreenFadingOut().IsRunning())
                return double(frame) / frameRate;
        }
        return 10;
    }
};

TEST_F(WaitingTest, LoadingTakesOnlyAMoment) {
    StartGame();
    EXPECT_LT(SecondsTo("scenes/title.json"), 3.5);

    const GameSettings& settings = *Catalog::Current().Settings();
    GameManager& game = GameManager::Current();
    const BattleChapter& chapter = *settings.chapters.front();
    game.LoadBattle(*chapter.levels[0]);
    SecondsTo(chapter.levels[0]->blueprint.path);
    for (const size_t next : {1, 2}) {
        BattleLevel& level = *chapter.levels[next];
        game.LoadBattle(level, game.GetLoadingPreset(level.loadingPreset));
        EXPECT_LT(SecondsTo(level.blueprint.path), 1) << level.Name();
    }

    game.LoadRoom(*settings.rooms[0]);
    SecondsTo(settings.rooms[0]->roomScene.path);
    for (const size_t next : {1, 2}) {
        RoomAsset& room = *settings.rooms[next];
        game.LoadRoom(room, "", nullptr, game.GetLoadingPreset(LoadingPreset::RoomWithDoor));
        EXPECT_LT(SecondsTo(room.roomScene.path), 0.4) << room.Name();
    }
}

}  // namespace
}  // namespace quib
