#pragma once

#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/catalog/InputType.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class GameSave;
class Menu;

/// The title screen: what its buttons do, and which of them are visible.
class StartSceneManager : public Component {
public:
    static constexpr int order = -20;

    /// Null outside of the title.
    static StartSceneManager* Main();

    /// Starts a new game. If there are several input types, first asks which one the tutorial should explain.
    void StartTutorial();
    void StartTutorialTouch() { StartTutorialWith(InputType::Touch); }
    void StartTutorialGamepad() { StartTutorialWith(InputType::Gamepad); }
    void StartTutorialKeyboard() { StartTutorialWith(InputType::MouseAndKeyboard); }
    /// Undefined uses the player's preference.
    void StartTutorialWith(InputType type);
    /// Plays the intro and then loads the first level.
    void StartComic() { Start(StartSceneComic(), starting); }

    void ShowLevelSelection();
    void LoadChapter(std::string identifier);
    void ToDialogPreviewScene();
    void Quit();

    /// The input types that were available when the new game was started.
    InputTypeMask Tutorials() const { return tutorials; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SuggestCurrentControls();
    Routine StartSceneComic();
    void SaveLoaded(GameSave&) { UpdateButtons(); }
    void UpdateButtons();

    Ref<Object> buttonNewGame;
    Ref<Object> buttonContinue;
    Ref<Object> buttonLevels;
    Ref<Object> buttonQuit;
    Ref<Object> comic;  // template of the intro
    LoadSettings afterComicLoad;
    Ref<Menu> inputTypeMenu;  // asks for the input type

    InputTypeMask tutorials = InputTypeMask::None;
    RoutineHandle starting;

    BOOST_DESCRIBE_CLASS(StartSceneManager, (Component), (), (),
                         (buttonNewGame, buttonContinue, buttonLevels, buttonQuit, comic, afterComicLoad,
                          inputTypeMenu))
};

}  // namespace quib
