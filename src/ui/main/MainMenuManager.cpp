/*
 * Keeps exactly one page of the main menu active and moves between pages by key, name or object.
 * Enabling subscribes to the menu's open and close events and to device changes; opening picks the
 * first page and connects the page keys, closing disconnects them. All page changes end in the
 * ChangePage that takes an index, which plays the sound, toggles the pages and notifies listeners.
 * The title and the lack of a gamepad each restrict which pages are offered.
 */
#include "ui/main/MainMenuManager.h"

#include <algorithm>

#include "core/events/Invoke.h"
#include "core/objects/ObjectExtensions.h"
#include "engine/data/Describe.h"
#include "engine/input/Devices.h"
#include "engine/log/Log.h"
#include "engine/ui/AuthoredCall.h"
#include "game/flow/GameManager.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"
#include "ui/menus/Menu.h"
#include "ui/navigation/UINavigationLoop.h"

namespace quib {

REGISTER_COMPONENT(MainMenuManager)
REGISTER_CALL(MainMenuManager, BackToStart)

static bool IsOnTitle() {
    // The title is recognised by its start menu being present, whether or not that is open.
    const MenuManager* menus = MenuManager::Instance();
    return menus && menus->GetMenu(MenuId::Start);
}

void MainMenuManager::OnEnabled() {
    const MenuManager* menus = MenuManager::Instance();
    mainMenu = menus ? menus->GetMenu(MenuId::Main) : nullptr;
    if (mainMenu) {
        WhileEnabled(mainMenu->OnMenuOpen, &MainMenuManager::MenuOpened);
        WhileEnabled(mainMenu->OnMenuClose, &MainMenuManager::MenuClosed);
    }
    WhileEnabled(World::Current().Part<Devices>().OnConnectionChanged, &MainMenuManager::ConnectionChanged);
    UpdateControllerPage();
}

void MainMenuManager::UpdateControllerPage() {
    controllerPageVisible = World::Current().Part<Devices>().CurrentGamepad();
    if (controllerButton) controllerButton->SetActive(controllerPageVisible);
    const bool isOpen = controllerPage && FindPage(controllerPage.Get()) == currentPageIndex;
    // The open page has just lost its gamepad, so the book falls back to the title's first page or
    // to index 0.
    if (isOpen && !controllerPageVisible)
        ChangePage(IsOnTitle() ? std::max(0, FindPage(startPageTitle.Get())) : 0);
}

/// The menu may vanish while it is open, without a close event.
void MainMenuManager::OnDisabled() {
    // MenuClosed may not have run, so the page keys are disconnected here too.
    hookup.Clear();
    mainMenu = nullptr;
}

void MainMenuManager::MenuOpened(Menu&) {
    if (startButton) startButton->SetActive(IsOffered(startPage));
    ChangePage(StartPage(), true);
    hookup.Connect(nextPage, "nextPage").ToPerformed(this, &MainMenuManager::NextPage);
    hookup.Connect(previousPage, "previousPage").ToPerformed(this, &MainMenuManager::PreviousPage);
}

int MainMenuManager::StartPage() {
    // Taking the request out of wantedPage makes it count only once, and tells OpenAt that it was
    // used. An unknown or empty name falls back to the usual page, and if that is missing too, to
    // index 0.
    const int wanted = FindPage(std::exchange(wantedPage, ""));
    return wanted >= 0 ? wanted : std::max(0, FindPage((IsOnTitle() ? startPageTitle : startPage).Get()));
}

void MainMenuManager::OpenAt(const std::string& pageRef) {
    wantedPage = pageRef;
    if (MenuManager* menus = MenuManager::Instance()) menus->Open(MenuId::Main);
    // Opening the menu runs StartPage, which empties wantedPage. If the name is still there, no
    // opening happened and the page must be turned directly.
    if (!std::exchange(wantedPage, "").empty()) ChangePage(pageRef);  // the menu was already open
}

/// The title has no game to return to.
bool MainMenuManager::IsOffered(const Ref<Object>& page) const {
    if (page == controllerPage && !controllerPageVisible) return false;
    // The start page is still offered on the title if it doubles as the title's own first page.
    return page != startPage || startPage == startPageTitle || !IsOnTitle();
}

void MainMenuManager::MenuClosed(Menu&) {
    Sound::Play(*this, closing.Get());
    hookup.Clear();
}

int MainMenuManager::FindPage(const Object* page) const {
    const auto found = std::ranges::find_if(pages, [&](const Ref<Object>& known) { return known == page; });
    // The null check keeps an unset page from matching an empty slot in the list.
    return page && found != pages.end() ? int(found - pages.begin()) : -1;
}

void MainMenuManager::ChangePage(int pageIndex, bool openingMenu) {
    currentPageIndex = pageIndex;
    Sound::Play(*this, (openingMenu ? opening : turningPage).Get());
    for (size_t i = 0; i < pages.size(); ++i) {
        if (!pages[i]) continue;
        // Pages are told about their end before they are deactivated.
        if (int(i) != pageIndex) AnnounceEnd(*pages[i]);
        pages[i]->SetActive(int(i) == pageIndex);
    }
    // The loops are refreshed after the switch, so that they see which objects are now active.
    for (auto* loop : Owner().AllInChildren<UINavigationLoop>())
        loop->UpdateLoop();
    InvokeWithCatch(OnPageChanged);
}

int MainMenuManager::FindPage(const std::string& pageRef) const {
    const auto isMeant = [&](const Ref<Object>& page) { return page && page->Name() == pageRef; };
    const auto found = std::ranges::find_if(pages, isMeant);
    return found == pages.end() ? -1 : int(found - pages.begin());
}

void MainMenuManager::ChangePage(const std::string& pageRef) {
    const int index = FindPage(pageRef);
    if (index >= 0) ChangePage(index);
}

void MainMenuManager::ChangePage(const Object& page) {
    const int index = FindPage(&page);
    if (Check(index >= 0, "MainMenuManager: Page game object '{0}' not found in pages array", page.Path()))
        ChangePage(index);
}

void MainMenuManager::TurnPage(int direction) {
    // Keys turn no pages while the menu can't be interacted with.
    if (!mainMenu || !mainMenu->Interactable()) return;
    const int page = FindNextActivePage(currentPageIndex, direction);
    if (page >= 0) ChangePage(page);
}

int MainMenuManager::FindNextActivePage(int currentPage, int direction) const {
    Check(direction == 1 || direction == -1, "FindNextActivePage: the direction is 1 or -1, not {0}",
          direction);
    const int count = int(pages.size());
    for (int distance = 1; distance < count; ++distance) {
        // Going back adds count - distance instead of subtracting, which keeps the sum from
        // turning negative. With 5 pages, from page 1 backwards: (1 + 4) % 5 = 0, then (1 + 3) % 5
        // = 4. Distance stays below count, so the current page itself is never returned.
        const int next = (currentPage + (direction > 0 ? distance : count - distance)) % count;
        if (pages[next] && IsOffered(pages[next])) return next;
    }
    return -1;
}

void MainMenuManager::BackToStart() {
    if (GameManager* game = GameManager::Instance()) game->LoadStartScene();
}

}  // namespace quib
