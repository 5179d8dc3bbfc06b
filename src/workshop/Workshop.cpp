/*
 * Hooks the developer tools into startup and sets them up while the game runs. Begin turns the
 * command line into two wishes, isWanted and showsErrors. Update then waits for the game and menu
 * managers, copies the tools into the scene, and opens the cheat menu once nothing is loading.
 */
#include "workshop/Workshop.h"

#include "app/App.h"
#include "engine/data/Assets.h"
#include "engine/data/Record.h"
#include "engine/input/InputActions.h"
#include "engine/objects/Copy.h"
#include "engine/scenes/Scenes.h"
#include "game/flow/GameManager.h"
#include "input/InputManager.h"
#include "ui/errors/ErrorHandler.h"
#include "ui/menus/Menu.h"

namespace quib {

/// While a tape plays, the game looks as players see it, unless --cheats is given.
static void Begin(const CommandLine& line) {
    auto& workshop = World::Current().Part<Workshop>();
    if (line.wantsCheats) workshop.OpenWhenPossible();
    // --cheats asks for both; without it a repeatable run gets neither, and any other run only the
    // errors.
    if (line.wantsCheats || !line.IsRepeatable()) workshop.ShowErrors();
}

// The constant exists for its initialiser, which adds the hook.
[[maybe_unused]] static const bool isAdded = App::AddStartupHook(&Begin);

Workshop::Workshop() {
    World::Current().OnFrame.Subscribe(this, &Workshop::Update);
}

void Workshop::Update() {
    const GameManager* game = GameManager::Instance();
    MenuManager* menus = MenuManager::Instance();
    if (!game || !menus) return;
    // Comes before Open, because CreateTools registers the menus with the manager.
    if (!tools) CreateTools();
    const bool isRunning = menus->GetMenu(MenuId::Start) || game->CurrentState() != GameState::Unknown;
    if (isWanted && isRunning && !game->IsLoading() && !game->LoadingScreenFadingOut().IsRunning()) {
        // Cleared so that each request opens the menu only once.
        isWanted = false;
        menus->Open(MenuId::Cheat);
    }
}

/// Adds the tools to the scene that stays loaded.
void Workshop::CreateTools() {
    using Mode = ErrorHandler::ErrorMode;
    const Object* original = Assets::Get<Object>("workshop/tools.json");
    // tools stays null then, and Update tries again in the next frame.
    if (!original) return;
    tools = &Copy(*original, [](Object& copy) {
        World::Current().scenes.Move(copy, *GameManager::Instance()->Owner().HomeScene());
    });
    for (Menu* menu : tools->AllInChildren<Menu>(Include::All))  // inactive until opened
        MenuManager::Instance()->Register(*menu);
    // The key for cheats is disabled in the released game.
    if (InputManager* input = InputManager::Main())
        FromJson(*input, R"({"selectOpensDebugInModes": -1})", "workshop");
    ErrorHandler* errors = ErrorHandler::Main();
    if (errors && showsErrors)
        errors->SetMode(Mode::ShowError | Mode::ShowDebugInfo | Mode::CopyDebugInfo | Mode::AllowContinue);
}

}  // namespace quib
