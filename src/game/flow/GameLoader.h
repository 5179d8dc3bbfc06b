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

/// The first thing that runs: it plays the splash and brings in the global scene meanwhile. When both are
/// through, the game goes to its title, and the loader's scene goes with that.
class GameLoader : public Component, public IInputSubManager {
public:
    /// None once the game has gone on to its title.
    static GameLoader* Instance();

    /// There is no menu yet that the menu button could open.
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
    void HoldBackGame();
    void AllowSkipping();
    void SkipPerformed(const ActionEvent&) { skipPerformed = true; }
    void StartGameIfReady();

    SceneReference global;
    float startAfterDelay = 0;   // seconds, as all times here
    ActionReference skipAction;  // only for players who have seen it before
    float skipFadeOut = 0.5f;
    Ref<Timeline> director;
    Ref<CanvasGroup> directorFadeCover;   // over a splash that is skipped
    Ref<AudioOutput> directorFadeSource;  // its sound
    bool displayPlayWithController = false;
    Ref<CanvasGroup> playWithControllerScreen;
    float fadeTime = 1;  // of that screen
    float lockTime = 2;  // that it stays

    bool skipPerformed = false;
    bool loadingFinished = false;
    bool splashFinished = false;

    BOOST_DESCRIBE_CLASS(GameLoader, (Component), (), (),
                         (global, startAfterDelay, skipAction, skipFadeOut, director, directorFadeCover,
                          directorFadeSource, displayPlayWithController, playWithControllerScreen, fadeTime,
                          lockTime))
};

}  // namespace quib
