#pragma once

#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"
#include "game/catalog/InputType.h"
#include "game/catalog/LoadSettings.h"

namespace quib {

class GameSave;
class Menu;

/// The title: what its buttons do, and which of them there are.
class StartSceneManager : public Component {
public:
    static constexpr int order = -20;

    /// None outside of the title.
    static StartSceneManager* Main();

    /// A new game. Asks first for the controls that the tutorial is to explain, if there are several.
    void StartTutorial();
    void StartTutorialTouch() { StartTutorialWith(InputType::Touch); }
    void StartTutorialGamepad() { StartTutorialWith(InputType::Gamepad); }
    void StartTutorialKeyboard() { StartTutorialWith(InputType::MouseAndKeyboard); }
    /// Undefined: those that the player prefers.
    void StartTutorialWith(InputType type);
    /// The intro, and then the first level.
    void StartComic() { Start(StartSceneComic(), starting); }

    void ShowLevelSelection();
    void LoadChapter(std::string identifier);
    void ToDialogPreviewScene();
    void Quit();

    /// The controls for which there was a tutorial when a new game was asked for.
    InputTypeMask Tutorials() const { return tutorials; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SuggestControlsInHand();
    Routine StartSceneComic();
    void SaveLoaded(GameSave&) { UpdateButtons(); }
    void UpdateButtons();

    Ref<Object> buttonNewGame;
    Ref<Object> buttonContinue;
    Ref<Object> buttonLevels;
    Ref<Object> buttonQuit;
    Ref<Object> comic;  // the template of the intro
    LoadSettings afterComicLoad;
    Ref<Menu> inputTypeMenu;  // asks for the controls

    InputTypeMask tutorials = InputTypeMask::None;
    RoutineHandle starting;

    BOOST_DESCRIBE_CLASS(StartSceneManager, (Component), (), (),
                         (buttonNewGame, buttonContinue, buttonLevels, buttonQuit, comic, afterComicLoad,
                          inputTypeMenu))
};

}  // namespace quib
