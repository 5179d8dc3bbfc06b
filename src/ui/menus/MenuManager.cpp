/*
 * Keeps the open menus in a stack and derives from it the drawing order, who gets input and
 * whether the in-game display shows. Menus register when enabled or through globalMenus, and start
 * hidden. Open, Close and CloseAll change the stack first, then show or hide, then call
 * UpdateStack and finally NotifyTopMenu. The order matters because listeners may open and close
 * menus in between. In-game menus are kept off the stack and merely follow it.
 */
#include "ui/menus/MenuManager.h"

#include <algorithm>

#include "core/objects/InstanceOf.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/ui/Canvas.h"
#include "input/InputManager.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuButton.h"

namespace quib {

REGISTER_COMPONENT(MenuManager)

MenuManager* MenuManager::Instance() {
    return InstanceOf<MenuManager>().Get();
}

void MenuManager::OnEnabled() {
    Ref<MenuManager>& manager = InstanceOf<MenuManager>();
    // The first manager stays; a later one removes its own object before it registers any menus.
    if (manager && manager != this) return Owner().Destroy();
    manager = this;
    if (InputManager* input = InputManager::Main()) input->SetMenus(this);
    for (const auto& menu : globalMenus)
        if (menu) Register(*menu);
}

void MenuManager::Register(Menu& menu) {
    // Show activates the object, which can lead back here through OnEnabled. Without this return,
    // the Hide below would close the menu that is just opening.
    if (std::ranges::find(menus, &menu) != menus.end()) return;
    std::erase(menus, nullptr);  // menus that were never active don't unregister
    menus.push_back(&menu);
    menu.OnInputPassthroughChanged.Subscribe(this, &MenuManager::InputPassthroughChanged);
    // Works on a new menu because isOpen starts as true.
    menu.Hide(0);
    // It isn't on the stack, so nothing else would show it before the next change there.
    if (IsIngame(menu.OwnId())) UpdateIngameMenu(menu, 0);
}

void MenuManager::Unregister(Menu& menu) {
    if (std::erase(menus, &menu) == 0) return;
    menu.OnInputPassthroughChanged.Unsubscribe(this, &MenuManager::InputPassthroughChanged);
    // A menu that was closed has no influence on the others, so they need no update.
    if (!Remove(menu)) return;
    UpdateStack(fadeOut);
    NotifyTopMenu();
}

Menu* MenuManager::GetMenu(MenuId id) const {
    for (const auto& menu : menus)
        if (menu && menu->OwnId() == id) return menu.Get();
    return nullptr;
}

Menu* MenuManager::TopMenu() const {
    return menuStack.empty() ? nullptr : menuStack.back().Get();
}

MenuId MenuManager::TopMenuId() const {
    const Menu* top = TopMenu();
    return top ? top->OwnId() : MenuId::None;
}

float MenuManager::PickFadeDuration(bool isFadeIn, float callDuration, const Menu* menu) const {
    // The call comes first, then the menu, then the manager. Negative means undecided, while 0 is
    // a real choice: a call with -1 on a menu with 0 switches at once.
    if (callDuration >= 0) return callDuration;
    const float own = !menu ? -1 : isFadeIn ? menu->FadeIn() : menu->FadeOut();
    if (own >= 0) return own;
    return isFadeIn ? fadeIn : fadeOut;
}

Menu* MenuManager::FindForCall(MenuId id, std::string_view done) const {
    // In-game menus are left to UpdateIngameMenu, or a manual change would contradict the stack.
    if (!Check(!IsIngame(id), "Menu {0} is an in-game menu and cannot be {1} manually.", NameOf(id), done))
        return nullptr;
    Menu* menu = GetMenu(id);
    Check(menu, "No menu with ID {0} registered", NameOf(id));
    return menu;
}

void MenuManager::Open(MenuId id, float fadeDuration, float fadeInDelay, bool forceOpen) {
    Menu* menu = FindForCall(id, "opened");
    Menu* top = TopMenu();
    if (!menu || menu == top) return;
    if (!forceOpen && top && top->Locking())
        return LogWarning("Cannot open {0}, {1} does not allow opening menus on top.", NameOf(id),
                          NameOf(top->OwnId()));

    const float duration = PickFadeDuration(true, fadeDuration, menu);
    // Update the stack before notifying anyone, because listeners open and close menus too.
    Remove(*menu);
    // A menu that was open further down moves up this way, and Show then does nothing.
    Insert(*menu);
    menu->Show(duration, fadeInDelay);
    // Hide has switched off the menu's controls; this pass makes them usable again if input
    // reaches it.
    UpdateStack(duration);
    NotifyTopMenu();
}

void MenuManager::Close(MenuId id, float fadeDuration, bool forceClose) {
    Menu* menu = FindForCall(id, "closed");
    if (!menu) return;
    if (!forceClose && !menu->Closable())
        return LogWarning("Cannot close {0}, menu not closable.", NameOf(id));
    if (std::ranges::find(menuStack, menu) == menuStack.end())
        return LogInfo("Cannot close {0}: Menu not open", NameOf(id));
    if (!forceClose && !MayClose(*menu))
        return LogInfo("Closing of menu {0} has been prevented by OnOverrideMenuClose", NameOf(id));

    const float duration = PickFadeDuration(false, fadeDuration, menu);
    // Removed before Hide, because a listener may reopen the menu there. Removing it afterwards
    // would take the reopened menu off the stack while it is showing.
    Remove(*menu);
    menu->Hide(duration);
    // Passing the duration on lets the in-game display appear in the same time as the menu
    // disappears.
    UpdateStack(duration);
    NotifyTopMenu();
}

bool MenuManager::MayClose(Menu& menu) const {
    // Without listeners the menu may close. The answers false, true allow it; true, false prevent
    // it.
    bool mayClose = true;
    for (bool answer : InvokeAndCollect(menu.OnOverrideMenuClose, menu))
        mayClose = answer;  // the last one counts
    return mayClose;
}

void MenuManager::CloseAll(float fadeDuration, MenuId except, bool forceClose) {
    if (menuStack.empty()) return;
    const auto open = menuStack;  // copied: listeners may open others
    for (size_t i = open.size(); i-- > 0;) {
        Menu* menu = open[i].Get();
        if (!menu || menu->OverlayPriority() > 0 || menu->OwnId() == except) continue;
        // Remove also fails for a menu that a listener has closed during this loop, so it isn't
        // hidden twice.
        if (!(forceClose || menu->Closable()) || !Remove(*menu)) continue;
        menu->Hide(PickFadeDuration(false, fadeDuration, menu));
    }
    // Several menus may have closed with different times, so the in-game display uses the given
    // duration or the manager's default.
    UpdateStack(PickFadeDuration(false, fadeDuration, nullptr));
    NotifyTopMenu();
}

std::optional<MenuStack::Top> MenuManager::LookAtTop() const {
    const Menu* top = TopMenu();
    if (!top) return std::nullopt;
    return Top{top->Id(), top->Closable(), top->Locking(), top->OwnId() == MenuId::Cheat};
}

void MenuManager::CloseTop() {
    Close(TopMenuId(), -1, false);
}

void MenuManager::OpenMain() {
    Open(MenuId::Main, -1, 0, false);
    MenuButton::TriggerMainMenuAnimation();
}

/// The released game has no cheat menu.
void MenuManager::OpenCheats() {
    // Asked first, because Open would report a missing menu as a failed check.
    if (GetMenu(MenuId::Cheat)) Open(MenuId::Cheat, -1, 0, false);
}

/// Places it above all menus of the same or a lower priority.
void MenuManager::Insert(Menu& menu) {
    auto place = menuStack.end();
    // Keeps priorities rising from bottom to top. Into 0, 0, 2 a menu with 1 goes before the 2,
    // and another with 2 goes to the end.
    while (place != menuStack.begin() && place[-1]->OverlayPriority() > menu.OverlayPriority())
        --place;
    menuStack.insert(place, &menu);
}

/// Returns false if it wasn't on the stack.
bool MenuManager::Remove(const Menu& menu) {
    return std::erase(menuStack, &menu);
}

void MenuManager::NotifyTopMenu() {
    topMenu.Set(TopMenu(), OnTopMenuChanged);
}

void MenuManager::InputPassthroughChanged(Menu&) {
    UpdateStack(fadeIn);
}

// Goes from the top down, handing input on until a menu keeps it. If the top one of three passes
// input through, it is unusable itself, the middle one gets the input, and the bottom one and the
// game get none. A single menu that hides the in-game UI is enough to hide it, wherever it lies in
// the stack.
void MenuManager::UpdateStack(float fadeDuration) {
    currentHideInGame = false;
    bool reachesInput = true;
    for (size_t i = menuStack.size(); i-- > 0;) {
        Menu& menu = *menuStack[i];
        const int base = menu.OverlayPriority() > 0 ? overlaySortingOrder : baseSortingOrder;
        // The index keeps the canvases in stack order; overlays count from a base of their own.
        if (Canvas* canvas = menu.MenuCanvas()) canvas->SetSortingOrder(base + int(i));
        currentHideInGame |= menu.HidesIngameUI();
        menu.SetInteractable(reachesInput && !menu.InputPassthrough());
        reachesInput &= menu.InputPassthrough();
    }
    // True as soon as one open menu keeps the input; an empty stack leaves it to the game.
    captureInput.Set(!reachesInput, OnCaptureInputChanged);

    const auto all = menus;  // copied: listeners may add others
    for (const auto& menu : all)
        if (menu && IsIngame(menu->OwnId())) UpdateIngameMenu(*menu, fadeDuration);
}

void MenuManager::UpdateIngameMenu(Menu& menu, float fadeDuration) {
    // Called on any stack change, which is harmless because Show and Hide return at once if the
    // menu is already in that state.
    if (currentHideInGame)
        menu.Hide(PickFadeDuration(false, fadeDuration, &menu));
    else
        menu.Show(PickFadeDuration(true, fadeDuration, &menu), 0);
    // Repeated even if it was open before: a menu that leaves the in-game UI visible can still
    // take its input.
    if (menu.IsOpen()) menu.SetInteractable(!CaptureInput());
}

}  // namespace quib
