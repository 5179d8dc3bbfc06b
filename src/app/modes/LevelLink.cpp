/*
 * Loads the battle for a level given by its path, and starts the game first if there is no
 * GameManager yet. A level with a record of its own uses that; the others share one record, which
 * is filled in anew each time.
 */
#include "app/modes/LevelLink.h"

#include "engine/data/Assets.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/AuthoredCall.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"
#include "game/flow/GameStarter.h"

namespace quib {

using namespace engine;

REGISTER_COMPONENT(LevelLink)
REGISTER_CALL(LevelLink, Follow)

namespace {

/// The record of a level that isn't part of the campaign.
struct StandaloneLevel : WorldPart {
    BattleLevel level;
};

BattleLevel& RecordOf(const std::string& level) {
    // The record of "levels/a.json" is sought at "game/levels/a.json".
    const std::string record = "game/" + level;
    if (World::Current().assets.Has(record)) return *Assets::Get<BattleLevel>(record);
    // Belongs to the world, so the returned reference stays valid after this call.
    BattleLevel& standalone = World::Current().Part<StandaloneLevel>().level;
    standalone.blueprint.path = level;
    standalone.scenes.assign(1, SceneReference("backdrops/tutorial.json"));
    return standalone;
}

}  // namespace

void LevelLink::Follow() {
    Start(Load());
}

Routine LevelLink::Load() {
    if (!GameManager::Instance()) {
        co_await Assets::Get<GameSettings>("game/settings.json")->global.LoadAsync();
        // Without this wait, StartGame would be called before the starter is ready.
        co_await Until([] { return GameStarter::State() == GameStarter::StartState::Ready; });
        GameStarter::StartGame();
    }
    const LoadSettings atOnce;
    GameManager::Current().LoadBattle(RecordOf(level), &atOnce);  // unloads this scene
}

}  // namespace quib
