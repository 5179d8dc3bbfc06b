/*
 * Runs the splash and the loading of the global scene as two routines side by side. Each sets its
 * own flag at its end and calls StartGameIfReady, so the one that finishes last starts the game.
 * While the splash still plays, HoldBackGame mutes the loaded game and catches its menu button,
 * and OnDisabled gives both back. Skipping becomes possible only near the end of loading.
 */
#include "game/flow/GameLoader.h"

#include "core/objects/InstanceOf.h"
#include "engine/animation/Timeline.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/PicturesDrawn.h"
#include "engine/frame/World.h"
#include "engine/input/InputAction.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "engine/sound/AudioOutput.h"
#include "engine/ui/CanvasGroup.h"
#include "game/flow/GameManager.h"
#include "game/flow/GameStarter.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"
#include "presentation/audio/FollowListener.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(GameLoader)

namespace {

/// The listener of the game; the splash has one of its own.
AudioListener* GameEars() {
    FollowListener* listener = FollowListener::Main();
    return listener ? listener->Listener() : nullptr;
}

}  // namespace

GameLoader* GameLoader::Instance() {
    return InstanceOf<GameLoader>().Get();
}

void GameLoader::OnEnabled() {
    Ref<GameLoader>& instance = InstanceOf<GameLoader>();
    // A second loader destroys itself before it touches any shared state. One that is no longer
    // active is simply replaced.
    if (instance && instance != this && instance->IsActiveAndEnabled()) return Destroy();
    instance = this;
    GameStarter::StartLoading();
    SettingsKeeper::Current().ApplyStoredVolumes();
    loadingFinished = splashFinished = skipPerformed = false;
    if (playWithControllerScreen) playWithControllerScreen->Owner().SetActive(false);
    if (director) director->Owner().SetActive(false);
    // This must come before LoadCoroutine starts, so that the arrival of the global scene is not
    // missed.
    WhileEnabled(World::Current().scenes.OnLoaded, &GameLoader::HoldBackGame);
    Start(LoadCoroutine());
    Start(SplashCoroutine());
}

void GameLoader::OnDisabled() {
    if (AudioListener* ears = GameEars()) ears->SetEnabled(true);
    GameManager* game = GameManager::Instance();
    // Somebody else may have taken over the menu button meanwhile, and then it stays with him.
    if (game && game->Input() && game->Input()->SubManager() == this) game->Input()->SetSubManager(nullptr);
}

Routine GameLoader::LoadCoroutine() {
    for (int i = 0; i < 2; ++i)
        co_await NextFrame();  // show the splash first
    // The names load while the old scene is unloaded and the new one loaded; the task is awaited
    // only after both.
    const Ref<Task> names = World::Current().Part<Locales>().Preload("DialogNamesMapping");
    co_await UnloadOldGame();
    co_await global.LoadAsync();
    co_await names;
    for (const Ref<Scene>& scene : World::Current().scenes.Loaded())
        if (!scene->Path().empty()) LogInfo("Scene loaded : {0}", scene->Path());
    co_await Until([] { return GameStarter::State() >= GameStarter::StartState::Ready; });
    AllowSkipping();
    loadingFinished = true;
    StartGameIfReady();
}

/// When the game returns to its splash, it starts as if it had just been opened.
Routine GameLoader::UnloadOldGame() {
    // This repeats until no global scene is found, so LoadAsync starts without an old one beside
    // it.
    while (global.Scene()) {
        LogInfo("Unload Global scene : {0}", global.path);
        co_await global.UnloadAsync();
    }
}

/// The game is loaded, but the player still sees and hears the splash. At once, or he could open a menu
/// there.
void GameLoader::HoldBackGame(engine::Scene* scene) {
    // The event also comes for other scenes, which need no holding back.
    if (scene != global.Scene()) return;
    if (AudioListener* ears = GameEars()) ears->SetEnabled(false);
    GameManager* game = GameManager::Instance();
    if (game && game->Input()) game->Input()->SetSubManager(this);
}

void GameLoader::AllowSkipping() {
    InputAction* skip = skipAction.Resolve();
    const GameSave* save = SaveKeeper::Current().Save();
    // Without a save that has a point to continue from, the action stays disabled and the splash
    // plays in full.
    if (!skip || !save || !save->ContinuePoint().IsSet()) return;
    skip->SetEnabled(true);
    WhileEnabled(skip->OnPerformed, &GameLoader::SkipPerformed);
}

Routine GameLoader::SplashCoroutine() {
    if (startAfterDelay > 0) co_await Wait::ForSeconds(startAfterDelay);
    if (director) {
        director->Owner().SetActive(true);
        co_await PicturesDrawn();
        director->Play();
        while (director->IsPlaying() && !skipPerformed)
            co_await NextFrame();
        // Still playing at this point means that the loop ended through a skip. A splash that ran
        // to its end needs no fade.
        if (director->IsPlaying()) {
            // The sound fades without being awaited. It takes as long as the cover awaited below,
            // so both end together.
            if (directorFadeSource)
                Animate::To(*directorFadeSource, skipFadeOut, "volume", 0.0f).Timing(TweenTiming::Menu);
            co_await Fade(directorFadeCover, 1, skipFadeOut);
            director->Owner().SetActive(false);  // otherwise its last picture stays until the title
            if (directorFadeCover) directorFadeCover->Owner().SetActive(false);
        }
    }
    if (displayPlayWithController && playWithControllerScreen) co_await ShowPlayWithController();
    splashFinished = true;
    StartGameIfReady();
}

Routine GameLoader::ShowPlayWithController() {
    // The press that skipped the splash must not skip this screen too.
    skipPerformed = false;
    co_await Fade(playWithControllerScreen, 1, fadeTime);
    const Time& time = World::Current().time;
    const double start = time.Exact(Clock::Scaled);
    while (!skipPerformed && time.Exact(Clock::Scaled) - start < lockTime)
        co_await NextFrame();
    // A press also shortens the fade: with the defaults it takes 0.5 seconds instead of 1.
    co_await Fade(playWithControllerScreen, 0, skipPerformed ? skipFadeOut : fadeTime);
    playWithControllerScreen->Owner().SetActive(false);
}

/// Fades to `alpha`, starting from 0 when fading in.
Routine GameLoader::Fade(Ref<CanvasGroup> group, float alpha, float duration) {
    if (!group) co_return;
    // Set before the object is activated, so that it can't appear for a moment at its old alpha.
    if (alpha > 0) group->SetAlpha(0);
    group->Owner().SetActive(true);
    co_await Animate::To(*group, duration, "alpha", alpha).WaitForTweenDuration();
}

void GameLoader::StartGameIfReady() {
    // The first of the two routines to finish stops here, and the second gets past.
    if (!splashFinished || !loadingFinished) return;
    if (GameStarter::State() == GameStarter::StartState::Started)
        return LogInfo("GameLoader: Game already started");
    GameStarter::StartGame();
    GameManager* game = GameManager::Instance();
    game->LoadStartScene(game->GetLoadingPreset(LoadingPreset::Plain));
}

}  // namespace quib
