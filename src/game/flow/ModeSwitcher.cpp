/*
 * Changes modes in two halves behind the loading screen: the old manager unloads and its scenes
 * go, then the new mode's scene is loaded, its manager is searched for, and that manager loads. A
 * LoadInProgress spans both halves, so a throw on the way ends the load without Arrive. The state
 * isn't chosen separately but follows from the current manager.
 */
#include "game/flow/ModeSwitcher.h"

#include <stdexcept>

#include "core/events/Invoke.h"
#include "engine/fields/Enums.h"
#include "engine/frame/World.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/GameManager.h"
#include "game/flow/LoadInProgress.h"

namespace quib {

const SceneReference* ModeSwitcher::SceneOf(GameState mode) const {
    switch (mode) {
        case GameState::Adventure: return &game.settings->globalAdventure;
        case GameState::Battle: return &game.settings->globalBattle;
        case GameState::DialogPreview: return &game.settings->dialogPreview;
        default: return nullptr;
    }
}

// From Battle to Adventure this runs twice, with null in between, so OnStateChanged reports Battle
// to Transition, then Transition to Adventure. On the very first change the call with null returns
// early, and the state goes from Unknown straight to the new mode.
void ModeSwitcher::SetCurrentManager(IStateManager* value) {
    if (manager == value) return;
    IStateManager* old = manager.Get();
    manager = value;
    InvokeWithCatch(game.OnManagerChanged, old, value);
    SetCurrentState(value ? value->AssociatedState() : GameState::Transition);
}

void ModeSwitcher::SetCurrentState(GameState value) {
    if (state == value) return;
    const GameState old = std::exchange(state, value);
    InvokeWithCatch(game.OnStateChanged, old, value);
}

Routine ModeSwitcher::Change(GameState to, LoadSettings loadSettings, bool fadeOutLoadingScreen) {
    LoadInProgress load(game);
    co_await AwaitIfAny(game.Cover(loadSettings));

    // Continue even if unloading the old mode fails.
    co_await (manager ? manager->Unload() : Routine());
    // Must come before the scenes are unloaded: the old manager lives in one of them, and
    // listeners are still handed its pointer.
    SetCurrentManager(nullptr);
    game.loader.UnloadAllBut({});

    if (to != GameState::Unmanaged && !co_await Enter(to))
        throw std::runtime_error("Cannot change state to " + std::string(NameOf(to)));
    load.Arrive();
    if (fadeOutLoadingScreen) game.FadeOutLoadingScreen(loadSettings);
}

static IStateManager* FindManager(GameState mode) {
    for (const Ref<engine::Scene>& scene : World::Current().scenes.Loaded())
        for (Object* root : scene->Roots())
            for (IStateManager* found : root->AllInChildren<IStateManager>())
                if (found->AssociatedState() == mode) return found;
    return nullptr;
}

Routine ModeSwitcher::Enter(GameState mode) {
    const SceneReference scene = *SceneOf(mode);
    co_await scene.LoadAsync();
    IStateManager* found = FindManager(mode);
    if (!found)
        throw std::runtime_error("Could not find manager of type " + std::string(NameOf(mode)) +
                                 " after loading scene " + scene.path);
    // Set before Load, so code that runs during it already sees the new mode.
    SetCurrentManager(found);
    if (!co_await found->Load()) throw std::runtime_error("The manager could not load");
}

}  // namespace quib
