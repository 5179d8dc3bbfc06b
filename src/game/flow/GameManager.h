#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/data/StoredDictionary.h"
#include "engine/events/Multicast.h"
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

/// Takes the game from one place to another: to the title, into a battle, into a room. It belongs to the
/// global scene, which stays as long as the game runs.
///
///     GameManager::Current().LoadBattle(level);
///
/// One load runs at a time. If you ask for another one meanwhile, or for a place that doesn't exist in this
/// game, you get no handle back, and nothing changes. A load that goes wrong on the way ends at the title.
class GameManager : public Component {
public:
    static constexpr int order = -100;

    /// None when a scene is tried out without the rest of the game.
    static GameManager* Instance();
    /// For code that can't do without it: throws if there is none.
    static GameManager& Current();

    GameState CurrentState() const { return modes.CurrentState(); }
    /// None outside of all modes.
    IStateManager* CurrentManager() const { return modes.CurrentManager(); }
    bool IsLoading() const { return loader.IsLoading(); }
    /// Runs for a while after a load; await it to be seen from the start.
    const RoutineHandle& LoadingScreenFadingOut() const { return loadingScreenFadingOut; }
    LoadingScreen* Screen() const { return loadingScreen.Get(); }

    // Without settings, those of the loading screen count.

    RoutineHandle ChangeState(GameState state, const LoadSettings* loadSettings = nullptr,
                              bool fadeOutLoadingScreen = true);
    /// A scene outside of all modes.
    RoutineHandle LoadUnmanagedScene(const SceneReference& scene, const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadStartScene(const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadCreditsScene(const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadSplashScene(const LoadSettings* loadSettings = nullptr);
    RoutineHandle LoadBattle(BattleLevel& level, const LoadSettings* loadSettings = nullptr);
    /// Its first level, or the last one that the player has unlocked.
    RoutineHandle LoadBattle(BattleChapter& chapter, const LoadSettings* loadSettings = nullptr,
                             bool latestLevel = false);
    RoutineHandle LoadRoom(RoomAsset& room, const std::string& spawnPoint = "",
                           SpawnArgumentPtr spawnPointArgument = nullptr,
                           const LoadSettings* loadSettings = nullptr);
    /// Whatever the reference names. One that lacks its room or level is given the first one.
    RoutineHandle Load(GameLoadReference& reference, const LoadSettings* loadSettings = nullptr);

    /// For modes, which change the scenes of their levels and rooms with it: all scenes go but the global
    /// one, that of the mode, and what is asked for. Goes on if its caller dies meanwhile.
    RoutineHandle LoadLevelCoroutine(std::vector<SceneToLoad> toLoad, const LoadSettings* loadSettings);

    /// None for Default: the settings of the loading screen count.
    const LoadSettings* GetLoadingPreset(LoadingPreset preset) const;

    /// Not before the tutorial is over, unless the present level allows it.
    bool CanReturnToSpaceship() const;
    bool InDialogPreview() const;

    GameInput* Input() const { return input.Get(); }

    /// For a platform on which the game has more to do than to run. There can be one.
    std::shared_ptr<PlatformTask> LoadPlatform(IPlatformManager& platform);
    /// Another player has taken over, who has another saved game: all begins again with the splash.
    void OnUserChanged();

    Multicast<GameState, GameState> OnStateChanged;              // from, to
    Multicast<IStateManager*, IStateManager*> OnManagerChanged;  // before the state
    Multicast<bool> OnIsLoadingChanged;
    Multicast<engine::Scene&> OnUnloadingScene;  // everything in it still works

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
    /// Ends with nothing to be seen or pressed but the loading screen.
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
    float minSaveInterval = 10;  // seconds between two writes of what has changed

    ModeSwitcher modes{*this};
    SceneLoader loader{*this};
    Ref<Camera> camera;
    RoutineHandle loadingScreenFadingOut;
    RoutineHandle returningToTitle;
    bool mayBeStranded = false;  // a load has gone wrong, or may have
    Ref<IPlatformManager> platformManager;
    bool waitForGameReset = false;

    BOOST_DESCRIBE_CLASS(GameManager, (Component), (), (),
                         (settings, defaultGameMode, cameraTemplate, loadingScreen, input, loadingPresets,
                          minSaveInterval))
};

}  // namespace quib
