#pragma once

#include "engine/objects/Component.h"
#include "game/flow/ComicPlayer.h"
#include "input/actions/InputHookup.h"

namespace engine {
class UiImage;
}

namespace quib {

class ComicProcessor;
class Menu;

/// Shows comics in a menu of their own. Part of the global scene.
class ComicManager : public Component, public ComicPlayer {
public:
    static constexpr int order = -20;

    RoutineHandle Play(Ref<Object> comic, After after) override;

    /// Null if no comic is being read.
    ComicProcessor* CurrentComic() const { return currentComic.Get(); }
    void NextImg();

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void ContinuePerformed(const ActionEvent&) { NextImg(); }
    void MenuIsGone(Menu&) { Forget(); }
    void Forget();
    void Close(float fadeDuration);

    Ref<Menu> menu;
    Ref<Object> comicContainer;        // within the safe area of the screen
    Ref<Object> unsafeComicContainer;  // the whole screen
    Ref<UiImage> background;
    ActionReference continueAction;
    float fadeOut = 2;  // seconds

    InputHookup hookup;
    After after = After::Closes;
    Ref<ComicProcessor> currentComic;
    Ref<Object> shown;  // stays visible after its end until the menu closes
    RoutineHandle reading;
    double endedAt = 0;

    BOOST_DESCRIBE_CLASS(ComicManager, (Component), (), (),
                         (menu, comicContainer, unsafeComicContainer, background, continueAction, fadeOut))
};

}  // namespace quib
