#pragma once

#include <string>
#include <vector>

#include "engine/input/ActionReference.h"
#include "engine/objects/Component.h"
#include "input/actions/InputHookup.h"

namespace engine {
class Device;
}

namespace quib {

class Menu;
class SoundDef;

/// The main menu, which looks like a book: one page is open, and two keys turn the pages. The game's first
/// page is missing on the title.
class MainMenuManager : public Component {
public:
    void ChangePage(int pageIndex, bool openingMenu = false);
    /// Pages are identified by the names of their objects.
    void ChangePage(const std::string& pageRef);
    void ChangePage(const Object& page);
    Multicast<> OnPageChanged;
    /// Opens the menu at this page.
    void OpenAt(const std::string& pageRef);

    /// The page that a key turns to; `direction` is 1 or -1. Returns -1 if there is no other page.
    int FindNextActivePage(int currentPage, int direction) const;

    void BackToStart();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void MenuOpened(Menu&);
    void MenuClosed(Menu&);
    int StartPage();
    bool IsOffered(const Ref<Object>& page) const;
    void ConnectionChanged(Device*, bool) { UpdateControllerPage(); }
    void UpdateControllerPage();
    void NextPage(const ActionEvent&) { TurnPage(1); }
    void PreviousPage(const ActionEvent&) { TurnPage(-1); }
    void TurnPage(int direction);
    int FindPage(const Object* page) const;
    int FindPage(const std::string& pageRef) const;

    std::vector<Ref<Object>> pages;
    Ref<Object> startButton;
    /// Only offered while a gamepad is connected. For a page that explains nothing else: our page of controls
    /// also explains keys and fingers.
    Ref<Object> controllerPage, controllerButton;
    Ref<Object> startPage;       // the first page during the game
    Ref<Object> startPageTitle;  // the first page on the title
    Ref<SoundDef> turningPage, opening, closing;
    ActionReference nextPage, previousPage;

    InputHookup hookup;
    int currentPageIndex = 0;
    std::string wantedPage;  // for the next time it opens; empty: the usual one
    Ref<Menu> mainMenu;
    bool controllerPageVisible = false;

    BOOST_DESCRIBE_CLASS(MainMenuManager, (Component), (), (),
                         (pages, startButton, controllerPage, controllerButton, startPage, startPageTitle,
                          turningPage, opening, closing, nextPage, previousPage))
};

}  // namespace quib
