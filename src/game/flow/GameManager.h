#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/events/Multicast.h"
#include "engine/fields/StoredDictionary.h"
#include "engine/objects/Component.h"
#include "game/catalog/GameFlags.h"
#include "game/catalog/LoadSettings.h"
#include "game/flow/AdventureMode.h"
#include "game/flow/ModeSwitcher.h"
#include "game/flow/SceneLoader.h"

namespace engine {
class Camera;
}

namespace quib {

class BattleChapter;
class BattleLevel;
class GameInput;
class GameLoadReference;
class GameSettings;
class IPlatformManager;
class LoadingScreen;
class PlatformTask;
class RoomAsset;

/// Switches between the places of the game: the title, battles and rooms. Part of the global scene, which
/// stays loaded as long as the game runs.
///
///     GameManager::Current().LoadBattle(level);
///
/// Only one load runs at a time. A request during another load, or for a place that doesn't exist in this
/// edition, returns null and changes nothing. If a load fails, the game returns to the title.
class GameManager : public Component {
public:
    static constexpr int order = -100;

    /// Null if a scene runs without the rest of the game.
    static GameManager* Instance();
    /// Throws if there is none.
    static GameManager& Current();

    GameState CurrentState() const { return modes.CurrentState(); }
    /// Null outside of all modes.
    IStateManager* CurrentManager() const { return modes.CurrentManager(); }
    bool IsLoading() const { return loader.IsLoading(); }
    /// Continues for a while after a load. Await it if the player should see what follows from the start.
    const RoutineHandle& LoadingScreenFadingOut() const { return loadingScreenFadingOut; }
    /// When the loading screen last began to disappear, in unscaled seconds.
    double UncoveredAt() const { return uncoveredAt; }
    LoadingScreen* Screen() const { return loadingScreen.Get(); }

    // Null settings use those of the loading screen, here and below.

    RoutineHandle ChangeState(GameState state, const LoadSettings* loadSettings = nullptr,
                              bool fadeOutLoadingScreen = true);
    /// Loads a scene that belongs to no mode.
    RoutineHandle LoadUnmanagedScene(const SceneReference& scene, const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadStartScene(const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadCreditsScene(const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadSplashScene(const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadBattle(BattleLevel& level, const LoadSettings* loadSettings = nullptr);
    /// Loads the chapter's first level, or with `latestLevel` the last one the player has unlocked.
    RoutineHandle LoadBattle(BattleChapter& chapter, const LoadSettings* loadSettings = nullptr,
                             bool latestLevel = false);
    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint = "",
                           SpawnArgumentPtr spawnPointArgument = nullptr,
                           const LoadSettings* loadSettings = nullptr);
    /// Loads what the reference names. If its room or level is missing, fills in the first one.
    RoutineHandle Load(GameLoadReference& reference, const LoadSettings* loadSettings = nullptr);

    /// Lets a mode switch its levels or rooms. Unloads all scenes except the global one, the mode's own, and
    /// those requested. Continues even if the caller is destroyed.
    RoutineHandle LoadLevelCoroutine(std::vector<SceneToLoad> toLoad, const LoadSettings* loadSettings);

    /// Null for Default, which means the settings of the loading screen.
    const LoadSettings* GetLoadingPreset(LoadingPreset preset) const;

    /// Only after the tutorial, unless the current level allows it earlier.
    bool CanReturnToSpaceship() const;
    bool InDialogPreview() const;

    GameInput* Input() const { return input.Get(); }

    /// For platforms that need work done while the game runs. Only one can be loaded.
    std::shared_ptr<PlatformTask> LoadPlatform(IPlatformManager& platform);
    /// Called when another player takes over, who has a saved game of his own. Restarts the game from the
    /// splash.
    void OnUserChanged();

    Multicast<GameState, GameState> OnStateChanged;              // from, to
    Multicast<IStateManager*, IStateManager*> OnManagerChanged;  // raised before OnStateChanged
    Multicast<bool> OnIsLoadingChanged;
    Multicast<engine::Scene&> OnUnloadingScene;  // raised while everything in the scene still works

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    friend class LoadInProgress;
    friend class ModeSwitcher;
    friend class SceneLoader;

    using Given = std::optional<LoadSettings>;

    void SceneLoaded(engine::Scene* scene);
    bool MayLoad(std::string_view what, const std::string& path) const;
    const LoadSettings& Choose(const LoadSettings* loadSettings) const;
    Routine LoadUnmanagedSceneCoroutine(SceneReference scene, Given loadSettings);
    Routine LoadBattleCoroutine(Ref<BattleLevel> level, Given loadSettings);
    Routine LoadRoomCoroutine(Ref<RoomAsset> room, std::string spawnPoint, SpawnArgumentPtr argument,
                              Given loadSettings);
    /// Fades in the loading screen and closes all menus behind it.
    Routine Cover(LoadSettings loadSettings);
    void FadeOutLoadingScreen(const LoadSettings& loadSettings);
    bool IsStranded() const;
    Routine ReturnToTitle();

    Ref<GameSettings> settings;
    GameMode defaultGameMode = GameMode::Retail;
    Ref<Object> cameraTemplate;
    Ref<LoadingScreen> loadingScreen;
    Ref<GameInput> input;
    StoredDictionary<LoadingPreset, LoadSettings> loadingPresets;
    float minSaveInterval = 10;  // in seconds

    ModeSwitcher modes{*this};
    SceneLoader loader{*this};
    Ref<Camera> camera;
    RoutineHandle loadingScreenFadingOut;
    double uncoveredAt = 0;
    RoutineHandle returningToTitle;
    bool mayBeStranded = false;  // checked in the next frame, since a load may have failed
    Ref<IPlatformManager> platformManager;
    bool waitForGameReset = false;

    BOOST_DESCRIBE_CLASS(GameManager, (Component), (), (),
                         (settings, defaultGameMode, cameraTemplate, loadingScreen, input, loadingPresets,
                          minSaveInterval))
};

}  // namespace quib
