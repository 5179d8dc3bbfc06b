#include "game/flow/SceneLoader.h"

#include <algorithm>
#include <stdexcept>

#include "core/events/Invoke.h"
#include "engine/basics/Time.h"
#include "engine/drawing/PicturesDrawn.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"
#include "game/flow/LoadInProgress.h"

namespace quib {

void SceneLoader::SetIsLoading(bool value) {
    if (isLoading == value) return;
    isLoading = value;
    InvokeWithCatch(game.OnIsLoadingChanged, value);
}

/// Throws before anything is unloaded.
static void ExpectAll(const std::vector<SceneToLoad>& toLoad) {
    for (const SceneToLoad& entry : toLoad)
        if (!entry.scene.IsSet())
            throw std::runtime_error("Cannot load: there is no scene '" + entry.scene.path + "'");
}

static void ExpectObjectsIn(const SceneReference& reference) {
    const engine::Scene* scene = reference.Scene();
    if (!scene || scene->Roots().empty())
        throw std::runtime_error("There is nothing in the scene '" + reference.path + "'");
}

Routine SceneLoader::LoadLevel(std::vector<SceneToLoad> toLoad, LoadSettings loadSettings) {
    AddKeptScenes(toLoad);
    LoadInProgress load(game);
    ExpectAll(toLoad);
    co_await AwaitIfAny(game.Cover(loadSettings));
    load.HideWorld();

    const Time& time = World::Current().time;
    const double start = time.Exact(Clock::Real);
    UnloadAllBut(toLoad);
    std::erase_if(toLoad, [](const SceneToLoad& entry) { return entry.scene.Scene(); });
    Ref<SceneOperation> last;
    for (const SceneToLoad& entry : toLoad)
        last = entry.scene.LoadAsync();
    co_await last;  // scenes load in order
    for (const SceneToLoad& entry : toLoad)
        ExpectObjectsIn(entry.scene);

    // Let the scenes run a few frames behind the loading screen, so that nobody sees them settle and the
    // fade-out doesn't stutter. The world has to be visible for part of that time, because pictures are
    // rasterized when they are first drawn.
    for (int i = 0; i < 3; ++i)
        co_await NextFrame();
    load.ShowWorld();
    for (int i = 0; i < 2; ++i)
        co_await NextFrame();
    const double remaining = loadSettings.minLoadDuration - (time.Exact(Clock::Real) - start);
    if (remaining > 0) co_await Wait::ForUnscaledSeconds(remaining);
    co_await PicturesDrawn();

    load.Arrive();
    game.FadeOutLoadingScreen(loadSettings);
}

void SceneLoader::AddKeptScenes(std::vector<SceneToLoad>& toLoad) const {
    std::vector<SceneToLoad> kept;
    if (const SceneReference* mode = game.modes.SceneOf(game.CurrentState()); mode && mode->IsSet())
        kept.push_back({*mode});
    kept.push_back({game.settings->global});
    toLoad.insert(toLoad.begin(), kept.begin(), kept.end());
}

void SceneLoader::UnloadAllBut(const std::vector<SceneToLoad>& kept) {
    Scenes& scenes = World::Current().scenes;
    for (const Ref<engine::Scene>& scene : scenes.Loaded()) {
        // The world's first scene has no file and is never unloaded.
        if (!scene || scene->Path().empty() || scene->Path() == game.settings->global.path) continue;
        const bool isKept = std::ranges::any_of(kept, [&](const SceneToLoad& entry) {
            return !entry.forceReload && entry.scene.path == scene->Path();
        });
        if (isKept) continue;
        InvokeWithCatch(game.OnUnloadingScene, *scene);
        scenes.Unload(scene->Path());
    }
}

}  // namespace quib
