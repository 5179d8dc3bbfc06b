/*
 * Turns requests for a battle, a room or a plain scene into load routines. A request gets an empty
 * handle while another load runs or when its target is refused. Otherwise a routine changes the
 * mode if needed and lets that mode load its level or room, for which the mode calls back into
 * LoadLevelCoroutine. Afterwards a flag tells OnFrame to look whether the loading screen was left
 * up, and if so the game goes back to its title.
 */
#include "game/flow/GameManager.h"
#include "game/flow/Admission.h"

#include <algorithm>
#include <boost/core/demangle.hpp>
#include <stdexcept>

#include "core/objects/InstanceOf.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/fields/Enums.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/BattleMode.h"
#include "game/flow/GameInput.h"
#include "game/flow/IPlatformManager.h"
#include "game/flow/LoadingScreen.h"
#include "game/save/AutoSave.h"
#include "game/save/SaveKeeper.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(GameManager)

namespace {

// Turns the copy kept by a routine back into the optional pointer that the load methods take. The
// pointer is good only as long as that copy lives.
template <class T>
const T* PointerTo(const std::optional<T>& value) {
    return value ? &*value : nullptr;
}

// Copies the caller's settings before a routine starts, because they may be gone when it resumes.
// Null becomes an empty value, so "use the defaults" survives the trip.
template <class T>
std::optional<T> ValueOf(const T* pointer) {
    return pointer ? std::optional(*pointer) : std::nullopt;
}

}  // namespace

GameManager* GameManager::Instance() {
    return InstanceOf<GameManager>().Get();
}

// For callers that can't go on without a manager. Those that can should use Instance and test for
// null.
GameManager& GameManager::Current() {
    if (GameManager* game = Instance()) return *game;
    throw std::logic_error("this scene is tried out alone, and there is no way from here into the game");
}

void GameManager::OnEnabled() {
    Ref<GameManager>& instance = InstanceOf<GameManager>();
    // A second manager destroys itself before it opens the catalog or subscribes to anything. One
    // that is no longer active is replaced.
    if (instance && instance != this && instance->IsActiveAndEnabled()) return Destroy();
    instance = this;
    Catalog::Current().Open(settings.Get(), defaultGameMode);
    World::Current().Part<AutoSave>().SetMinInterval(minSaveInterval);
    WhileEnabled(World::Current().scenes.OnLoaded, &GameManager::SceneLoaded);
    // A camera that is already set is kept, so enabling this object again makes no second one.
    if (camera || !cameraTemplate) return;
    // The copy goes into this object's scene. In the active scene it would be unloaded together
    // with the level or room.
    Object& made = Copy(*cameraTemplate,
                        [&](Object& copy) { World::Current().scenes.Move(copy, *Owner().HomeScene()); });
    camera = made.GetInChildren<Camera>();
}

/// New objects belong to the active scene. That must be the level, room or title, so that they are unloaded
/// with it, and not this object's scene, which always stays.
void GameManager::SceneLoaded(engine::Scene* scene) {
    if (scene != Owner().HomeScene()) World::Current().scenes.SetActive(*scene);
}

void GameManager::OnDisabled() {
    if (platformManager) platformManager->Cleanup();
    platformManager = nullptr;
}

void GameManager::OnFrame() {
    // A user may change in the middle of a load. The reset waits until that is over, because
    // LoadSplashScene would be refused before, and the request would be lost with the flag.
    if (waitForGameReset && !IsLoading()) {
        waitForGameReset = false;
        LoadSplashScene();
    }
    if (platformManager) platformManager->Update();
    // The flag is cleared as it is read, so each report is looked at once. The state is tested
    // again because a new load may have started since the flag was set, and a return that is
    // already running is not started twice.
    if (std::exchange(mayBeStranded, false) && IsStranded() && !returningToTitle.IsRunning())
        Start(ReturnToTitle(), returningToTitle);
}

std::shared_ptr<PlatformTask> GameManager::LoadPlatform(IPlatformManager& platform) {
    // Loading the same platform again counts as success and does not call its Load a second time.
    // A different one is refused, and the first stays.
    if (platformManager == &platform) return PlatformTask::Done();
    if (const IPlatformManager* loaded = platformManager.Get()) {
        LogError("Cannot load platform {0}, {1} already loaded.",
                 boost::core::demangle(typeid(platform).name()),
                 boost::core::demangle(typeid(*loaded).name()));
        return PlatformTask::Failure("another one is already loaded");
    }
    platformManager = &platform;
    return platform.Load();
}

void GameManager::OnUserChanged() {
    LogInfo("User changed, Game manager reset game");
    // The save is given up at once, while the return to the splash waits for OnFrame.
    SaveKeeper::Current().Abandon();
    waitForGameReset = true;
}

const LoadSettings& GameManager::Choose(const LoadSettings* loadSettings) const {
    // Static, because the function returns a reference. The order is the caller's settings, then
    // those of the loading screen, then this plain set.
    static const LoadSettings none;
    if (loadSettings) return *loadSettings;
    return loadingScreen ? loadingScreen->DefaultSettings() : none;
}

const LoadSettings* GameManager::GetLoadingPreset(LoadingPreset preset) const {
    const LoadSettings* found = loadingPresets.Find(preset);
    // A missing Default preset needs no warning: the null returned for it makes Choose take the
    // defaults.
    if (!found && preset != LoadingPreset::Default)
        LogWarning("No LoadSettings defined for preset {0}", NameOf(preset));
    return found;
}

RoutineHandle GameManager::ChangeState(GameState state, const LoadSettings* loadSettings,
                                       bool fadeOutLoadingScreen) {
    if (IsLoading()) {
        LogWarning("Cannot change state to {0}: Already loading", NameOf(state));
        return {};
    }
    const SceneReference* scene = modes.SceneOf(state);
    // Unmanaged is the one state that may lack a global scene, since it is the state without a
    // mode.
    if (!Check(state == GameState::Unmanaged || (scene && scene->IsSet()),
               "Cannot transition to {0}: No associated global scene", NameOf(state)))
        return {};
    return Start(modes.Change(state, Choose(loadSettings), fadeOutLoadingScreen));
}

bool GameManager::MayLoad(std::string_view what, const std::string& path) const {
    if (IsLoading()) LogWarning("Cannot load {0} {1}: Already loading", what, path);
    return !IsLoading();
}

RoutineHandle GameManager::LoadUnmanagedScene(const SceneReference& scene, const LoadSettings* loadSettings) {
    if (!MayLoad("unmanaged scene", scene.path)) return {};
    if (!Check(scene.IsSet(), "Cannot load unmanaged scene {0}: There is no such file", scene.path))
        return {};
    return Start(LoadUnmanagedSceneCoroutine(scene, ValueOf(loadSettings)));
}

Routine GameManager::LoadUnmanagedSceneCoroutine(SceneReference scene, Given loadSettings) {
    // Without a manager there is no mode to leave, and the change is skipped. The `false` keeps
    // the loading screen up until the scene itself has been loaded.
    if (CurrentManager()) co_await ChangeState(GameState::Unmanaged, PointerTo(loadSettings), false);
    co_await LoadLevelCoroutine({{scene, true}}, PointerTo(loadSettings));
}

RoutineHandle GameManager::LoadStartScene(const LoadSettings* loadSettings) {
    return LoadUnmanagedScene(settings->startScene, loadSettings);
}

RoutineHandle GameManager::LoadCreditsScene(const LoadSettings* loadSettings) {
    return LoadUnmanagedScene(settings->credits, loadSettings);
}

RoutineHandle GameManager::LoadSplashScene(const LoadSettings* loadSettings) {
    return LoadUnmanagedScene(settings->splashScene, loadSettings);
}

RoutineHandle GameManager::LoadBattle(BattleLevel& level, const LoadSettings* loadSettings) {
    // MayLoad comes first, so a request during another load logs that reason and not the state of
    // the level.
    if (!MayLoad("level", level.Name()) || !MayPlay(level)) return {};
    return Start(LoadBattleCoroutine(&level, ValueOf(loadSettings)));
}

static BattleLevel* LatestLevel(const BattleChapter& chapter) {
    const GameSave* save = SaveKeeper::Current().Save();
    const int last = save ? save->GetLastUnlockedLevel(chapter) : 0;
    // Starts at the saved index, but not beyond the last level, and walks down to the nearest open
    // one. With a saved 7 and five levels it begins at 4, and tries 3 if that one is empty or
    // locked. An empty chapter begins at -1 and skips the loop.
    for (int i = std::min(last, int(chapter.levels.size()) - 1); i >= 0; --i)
        if (BattleLevel* level = chapter.levels[i].Get(); level && !level->IsLocked()) return level;
    return chapter.FirstLevel();
}

RoutineHandle GameManager::LoadBattle(BattleChapter& chapter, const LoadSettings* loadSettings,
                                      bool latestLevel) {
    if (!Check(!chapter.IsLocked(), "Cannot load chapter {0}: Chapter is locked", chapter.Name())) return {};
    // The latest level is found by its position, which says something about progress only if the
    // levels are played in order. The first level can be asked for in either kind of chapter.
    if (!Check(!latestLevel || !chapter.nonSequentialLevels,
               "GameManager: Cannot load latest level in non-sequential chapter: {0}", chapter.Name()))
        return {};
    BattleLevel* level = latestLevel ? LatestLevel(chapter) : chapter.FirstLevel();
    // The search for the latest level also falls back to FirstLevel, so this one test covers both
    // ways.
    if (!Check(level, "Cannot load chapter {0}: It has no level for this game", chapter.Name())) return {};
    return LoadBattle(*level, loadSettings);
}

Routine GameManager::LoadBattleCoroutine(Ref<BattleLevel> level, Given loadSettings) {
    // If the battle mode is already active, its global scene stays and just the level is loaded. A
    // change that does not finish ends the routine before the level is touched.
    if (!dynamic_cast<BattleMode*>(CurrentManager()) &&
        !co_await ChangeState(GameState::Battle, PointerTo(loadSettings), false))
        co_return;
    // The manager is asked for again, because the change above may have put another one in place.
    if (auto* battle = dynamic_cast<BattleMode*>(CurrentManager()))
        co_await battle->LoadLevel(*level, PointerTo(loadSettings), true);
    mayBeStranded = IsStranded();  // the mode may have refused, or failed
}

RoutineHandle GameManager::LoadRoom(RoomAsset& room, const std::string& spawnPoint,
                                    SpawnArgumentPtr spawnPointArgument, const LoadSettings* loadSettings) {
    if (!MayLoad("room", room.Name()) || !MayEnter(room)) return {};
    return Start(LoadRoomCoroutine(&room, spawnPoint, std::move(spawnPointArgument), ValueOf(loadSettings)));
}

// Follows the same steps as LoadBattleCoroutine. The spawn point and its argument are taken by
// value, because the routine outlives the call that started it.
Routine GameManager::LoadRoomCoroutine(Ref<RoomAsset> room, std::string spawnPoint, SpawnArgumentPtr argument,
                                       Given loadSettings) {
    if (!dynamic_cast<AdventureMode*>(CurrentManager()) &&
        !co_await ChangeState(GameState::Adventure, PointerTo(loadSettings), false))
        co_return;
    if (auto* adventure = dynamic_cast<AdventureMode*>(CurrentManager()))
        co_await adventure->LoadRoom(*room, spawnPoint, argument, PointerTo(loadSettings));
    mayBeStranded = IsStranded();  // the mode may have refused, or failed
}

RoutineHandle GameManager::Load(GameLoadReference& reference, const LoadSettings* loadSettings) {
    // Settings from the caller win over the preset named in the reference.
    if (!loadSettings) loadSettings = GetLoadingPreset(reference.preset);
    switch (reference.load) {
        case GameLoadReference::LoadType::Start: return LoadStartScene(loadSettings);
        case GameLoadReference::LoadType::Credits: return LoadCreditsScene(loadSettings);
        case GameLoadReference::LoadType::Room:
            if (!reference.room) {
                LogWarning("GameLoadReference is missing room asset to load");
                // The substitute is written into the caller's reference, so loading the same
                // reference again finds a room and does not warn.
                if (!settings->rooms.empty()) reference.room = settings->rooms.front();
            }
            if (!reference.room) return {};
            return LoadRoom(*reference.room, reference.spawnPoint, nullptr, loadSettings);
        case GameLoadReference::LoadType::Level:
            if (!reference.level) {
                LogWarning("GameLoadReference is missing level asset to load");
                // The first chapter may have no level to offer, and then the test below gives an
                // empty handle.
                if (!settings->chapters.empty()) reference.level = settings->chapters.front()->FirstLevel();
            }
            if (!reference.level) return {};
            return LoadBattle(*reference.level, loadSettings);
        default: return {};
    }
}

RoutineHandle GameManager::LoadLevelCoroutine(std::vector<SceneToLoad> toLoad,
                                              const LoadSettings* loadSettings) {
    // Tested here as well, because the modes call this from their own routines, some time after
    // MayLoad was asked.
    if (IsLoading()) {
        LogWarning("Cannot load: Already loading");
        return {};
    }
    return Start(loader.LoadLevel(std::move(toLoad), Choose(loadSettings)));
}

bool GameManager::CanReturnToSpaceship() const {
    const GameSave* save = SaveKeeper::Current().Save();
    // A completed tutorial settles the question. Before that only a running battle can permit the
    // return, so the answer in the house is no.
    if (save && save->IsChapterCompleted(std::string(GameSave::Tutorial))) return true;
    const auto* battle = dynamic_cast<BattleMode*>(CurrentManager());
    return battle && battle->CanReturnToSpaceship();
}

bool GameManager::InDialogPreview() const {
    // True for as long as the preview scene is loaded.
    return settings->dialogPreview.Scene();
}

Routine GameManager::Cover(LoadSettings loadSettings) {
    loadingScreenFadingOut.Stop();  // otherwise it would uncover this load
    if (!loadingScreen) co_return;
    co_await AwaitIfAny(loadingScreen->FadeIn(loadSettings));
    // Done only after the fade, so that the menus close behind the screen and not in view.
    loadingScreen->CloseMenus();
}

void GameManager::FadeOutLoadingScreen(const LoadSettings& loadSettings) {
    // Noted even if there is no loading screen. Unscaled time keeps it independent of slowed or
    // paused play.
    uncoveredAt = World::Current().time.Exact(Clock::Unscaled);
    // The running fade is kept in `loadingScreenFadingOut`, where Cover can stop it when the next
    // load begins.
    if (loadingScreen) Start(loadingScreen->FadeOut(loadSettings), loadingScreenFadingOut);
}

/// Whether the loading screen is up and nothing is going to remove it.
bool GameManager::IsStranded() const {
    return !IsLoading() && loadingScreen && loadingScreen->IsUp();
}

Routine GameManager::ReturnToTitle() {
    LogWarning("GameManager: The load went wrong, the game goes back to its title");
    co_await LoadStartScene();
    mayBeStranded = false;  // try only once
    if (!IsStranded()) co_return;
    LogError("GameManager: The title can't be loaded either");
    // The last resort: the screen is removed over whatever is there, so that the player is not
    // left behind it.
    FadeOutLoadingScreen(Choose(nullptr));
}

}  // namespace quib
