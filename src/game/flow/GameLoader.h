#pragma once

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/catalog/SceneReference.h"
#include "game/flow/GameInput.h"

namespace engine {
class AudioOutput;
class CanvasGroup;
class Timeline;
struct ActionEvent;
}  // namespace engine

namespace quib {

/// The first thing to run: plays the splash, and loads the global scene meanwhile. Once both are done, it
/// loads the title, which unloads the loader's own scene.
class GameLoader : public Component, public IInputSubManager {
public:
    /// Null once the title is loaded.
    static GameLoader* Instance();

    /// Ignores the menu button, because there is no menu yet.
    bool PerformMenuAction() override { return true; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine LoadCoroutine();
    Routine SplashCoroutine();
    Routine UnloadOldGame();
    Routine ShowPlayWithController();
    Routine Fade(Ref<CanvasGroup> group, float alpha, float duration);
    void HoldBackGame(engine::Scene* scene);
    void AllowSkipping();
    void SkipPerformed(const ActionEvent&) { skipPerformed = true; }
    void StartGameIfReady();

    SceneReference global;
    float startAfterDelay = 0;   // in seconds, like all times here
    ActionReference skipAction;  // enabled only for players who have already played
    float skipFadeOut = 0.5f;
    Ref<Timeline> director;
    Ref<CanvasGroup> directorFadeCover;   // fades in over the splash when it is skipped
    Ref<AudioOutput> directorFadeSource;  // the sound of the splash
    bool displayPlayWithController = false;
    Ref<CanvasGroup> playWithControllerScreen;
    float fadeTime = 1;  // of `playWithControllerScreen`
    float lockTime = 2;  // how long that screen stays

    bool skipPerformed = false;
    bool loadingFinished = false;
    bool splashFinished = false;

    BOOST_DESCRIBE_CLASS(GameLoader, (Component), (), (),
                         (global, startAfterDelay, skipAction, skipFadeOut, director, directorFadeCover,
                          directorFadeSource, displayPlayWithController, playWithControllerScreen, fadeTime,
                          lockTime))
};

}  // namespace quib
