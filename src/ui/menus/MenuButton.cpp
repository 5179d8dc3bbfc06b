/*
 * Passes presses on to the MenuManager and keeps track of which button opens the main menu. The
 * buttons of a world share one MenuButtons part: it holds that main button, so that a key press
 * can animate it, and the time of the last closing press, so that a different button can ignore
 * the second half of a double tap.
 */
#include "ui/menus/MenuButton.h"

#include <stdexcept>

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/UiComponent.h"
#include "ui/buttons/QuibButton.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(MenuButton)

namespace {

struct MenuButtons : WorldPart {
    Ref<MenuButton> main;
    // Negative until the first closing press, so that early openings aren't dropped.
    double closedAt = -1;  // when one of them last closed a menu, in seconds
};
constexpr double secondsOfDoubleTap = 0.4;

Ref<MenuButton>& CurrentMainMenuButton() {
    return World::Current().Part<MenuButtons>().main;
}

}  // namespace

MenuButton* MenuButton::MainMenu() {
    return CurrentMainMenuButton().Get();
}

void MenuButton::TriggerMainMenuAnimation() {
    MenuButton* main = MainMenu();
    if (main && main->button) main->button->TriggerPerformed();
}

void MenuButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    if (hideIfMenuMissing) ShowIfMenuExists();
    if (menuId == MenuId::Main && action == Action::Open) CurrentMainMenuButton() = this;
}

void MenuButton::OnDisabled() {
    UIButtonBase::OnDisabled();
    // Another button may have taken the place since. If A is enabled, then B, disabling A must
    // leave B registered.
    if (CurrentMainMenuButton() == this) CurrentMainMenuButton() = nullptr;
}

void MenuButton::ShowIfMenuExists() {
    const MenuManager* manager = MenuManager::Instance();
    const bool exists = manager && manager->GetMenu(menuId);
    // The parts are switched in both directions, so a button hidden earlier returns if the menu
    // exists at a later enabling.
    for (auto* part : Owner().AllInChildren<UiComponent>(Include::All))
        part->SetEnabled(exists);
}

void MenuButton::OnClick() {
    MenuManager* manager = MenuManager::Instance();
    if (menuId == MenuId::None || !manager) return;
    double& closedAt = World::Current().Part<MenuButtons>().closedAt;
    // An open menu may stop the game's time, and a scaled clock would then make the wait endless.
    const double now = World::Current().time.Exact(Clock::Unscaled);
    // The time is noted even if the manager then refuses to close. After a closing press at 10.0,
    // an opening one at 10.3 is ignored and one at 10.5 works.
    if (action != Action::Open)
        closedAt = now;
    else if (closedAt >= 0 && now - closedAt < secondsOfDoubleTap)
        return;
    switch (action) {
        // The -1 leaves the fade time to the menu or the manager's default; false respects a
        // locking menu on top.
        case Action::Open: return manager->Open(menuId, -1, 0, false);
        case Action::Close: return manager->Close(menuId, -1, false);
        case Action::ForceClose: return manager->Close(menuId, -1, true);
    }
    throw std::invalid_argument("Invalid menu button action: " + std::to_string(int(action)));
}

}  // namespace quib
