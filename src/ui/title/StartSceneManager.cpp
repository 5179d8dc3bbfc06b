/*
 * Runs the title screen from the new game to the first battle. StartTutorial finds the available
 * controls and either goes on directly or opens a menu whose InputTypeButtons read Tutorials().
 * Both ways lead to StartTutorialWith, which stores the choice and starts the routine that plays
 * the comic and loads the first chapter. Which buttons are visible is decided on enabling and
 * again when a save is loaded.
 */
#include "ui/title/StartSceneManager.h"

#include <bit>

#include "core/objects/InstanceOf.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "engine/frame/Application.h"
#include "engine/log/Log.h"
#include "engine/ui/AuthoredCall.h"
#include "engine/ui/Selectable.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/flow/ComicPlayer.h"
#include "game/flow/GameInput.h"
#include "game/flow/GameManager.h"
#include "game/flow/shell/RunningPlatform.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"
#include "input/InputManager.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"
#include "ui/title/InputTypeButton.h"

namespace quib {

REGISTER_COMPONENT(StartSceneManager)
REGISTER_CALL(StartSceneManager, StartTutorial)
REGISTER_CALL(StartSceneManager, StartTutorialTouch)
REGISTER_CALL(StartSceneManager, StartTutorialGamepad)
REGISTER_CALL(StartSceneManager, StartTutorialKeyboard)
REGISTER_CALL(StartSceneManager, ShowLevelSelection)
REGISTER_CALL(StartSceneManager, LoadChapter)
REGISTER_CALL(StartSceneManager, ToDialogPreviewScene)
REGISTER_CALL(StartSceneManager, Quit)

StartSceneManager* StartSceneManager::Main() {
    return InstanceOf<StartSceneManager>().Get();
}

void StartSceneManager::OnEnabled() {
    Ref<StartSceneManager>& main = InstanceOf<StartSceneManager>();
    // An active manager that is already there keeps the place and this one goes; a disabled one is
    // replaced.
    if (main && main != this && main->IsActiveAndEnabled()) return Destroy();
    main = this;
    WhileEnabled(SaveKeeper::Current().OnLoaded, &StartSceneManager::SaveLoaded);
    UpdateButtons();
    MenuManager* menus = MenuManager::Instance();
    // Registered here so that StartTutorial can open the menu by its MenuId.
    if (menus && inputTypeMenu) menus->Register(*inputTypeMenu);
}

void StartSceneManager::OnDisabled() {
    MenuManager* menus = MenuManager::Instance();
    if (menus && inputTypeMenu) menus->Unregister(*inputTypeMenu);
}

void StartSceneManager::UpdateButtons() {
    const bool isExhibition = HasAny(Catalog::Current().Mode(), GameMode::Exhibition);
    // An exhibition always offers a new game and the levels, but neither continuing nor quitting.
    const bool canContinue = !isExhibition && SaveKeeper::Current().CanContinue();
    Show(buttonNewGame, !canContinue);
    Show(buttonContinue, canContinue);
    Show(buttonLevels, isExhibition);
    const bool isOnDesktop = HasAny(RunningPlatform::Current().Get(), GamePlatform::GroupDesktop);
    Show(buttonQuit, isOnDesktop && !isExhibition);
}

void StartSceneManager::StartTutorial() {
    const GameManager* game = GameManager::Instance();
    // Must be set before the menu opens, because its buttons hide themselves according to
    // Tutorials().
    tutorials = game && game->Input() ? game->Input()->GetAvailableTutorials() : InputTypeMask::None;
    if (game && game->Input() && tutorials == InputTypeMask::None)
        LogError("StartTutorial: No tutorial defined for input type '{0}'", NameOf(tutorials));
    // One flag or none leaves nothing to ask. Touch and Gamepad together make a popcount of 2 and
    // open the chooser.
    if (std::popcount(unsigned(tutorials)) <= 1) return StartTutorialWith(ToValue(tutorials));
    LogInfo("StartTutorial: Showing tutorial chooser for '{0}'", int(tutorials));
    SuggestCurrentControls();
    if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::InputTypeSelection);
}

/// Preselects the controls in use, for players who just press on.
void StartSceneManager::SuggestCurrentControls() {
    const InputManager* input = InputManager::Main();
    if (!input || !inputTypeMenu) return;
    // Include::All also finds the buttons that InputTypeButton has deactivated.
    for (InputTypeButton* button : inputTypeMenu->Owner().AllInChildren<InputTypeButton>(Include::All)) {
        button->Owner().SetActive(true);  // its controls may have been plugged in since the last time
        // Type() is a mask and the current input type a single value, so the value is turned into
        // a flag first.
        if (button->Type() == ToFlag(input->CurrentInputType()))
            inputTypeMenu->SelectFirst(*Ref(button->Owner().Get<Selectable>()));
    }
}

void StartSceneManager::StartTutorialWith(InputType type) {
    GameUserSettings* settings = SettingsKeeper::Current().UserSettings();
    // Undefined falls back to the preference and, if there are no settings or that is undefined
    // too, to Touch.
    if (type == InputType::Undefined && settings) type = settings->PreferredInputType();
    if (type == InputType::Undefined) type = InputType::Touch;
    LogInfo("Starting Tutorial with input type {0}...", NameOf(type));
    // Becomes the preference for the next time, also when Touch was only the fallback.
    if (settings) settings->SetPreferredInputType(type);
    StartComic();
}

Routine StartSceneManager::StartSceneComic() {
    for (Sound* music : Owner().AllInChildren<Sound>())
        Sound::Stop(*music, music->sound.Get());
    // A false result ends the routine without loading a battle.
    if (!co_await AwaitIfAny(PlayComic(comic))) co_return;
    GameManager& game = GameManager::Current();
    if (game.IsLoading()) co_return;  // the player has already chosen something else
    const GameSettings& settings = *Catalog::Current().Settings();
    // front() below needs at least one chapter.
    if (!Check(!settings.chapters.empty(), "StartSceneManager: The game has no chapters")) co_return;
    game.LoadBattle(*settings.chapters.front(), &afterComicLoad);
}

void StartSceneManager::LoadChapter(std::string identifier) {
    GameManager& game = GameManager::Current();
    BattleChapter* chapter = Catalog::Current().Settings()->FindChapter(identifier);
    // An identifier that matches no chapter loads nothing.
    if (Check(chapter, "No chapter with identifier {0} found", identifier)) game.LoadBattle(*chapter);
}

void StartSceneManager::ToDialogPreviewScene() {
    GameManager::Current().ChangeState(GameState::DialogPreview);
}

void StartSceneManager::ShowLevelSelection() {
    if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::LevelSelection, -1, 0, false);
}

void StartSceneManager::Quit() {
    World::Current().Part<Application>().Quit();
}

}  // namespace quib
