#pragma once

#include <vector>

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "input/MenuStack.h"
#include "ui/menus/Followed.h"
#include "ui/menus/MenuId.h"

namespace quib {

class Menu;

/// Opens and closes menus, and decides which of them takes input. The open ones form a stack: input goes to
/// the highest one that doesn't let it through. The game's own displays, the in-game menus, lie below the
/// stack; they come and go with it, and are never opened by hand.
///
///     MenuManager::Instance()->Open(MenuId::Bingo);
class MenuManager : public Component, public MenuStack {
public:
    static constexpr int order = -40;  // menus register when they wake

    /// The one of the game, or none.
    static MenuManager* Instance();

    // Durations are seconds; below 0 the menu's own counts, or else the usual one. A call without force may
    // be refused, as the player's own wishes are.

    /// A menu that is open already comes to the front.
    void Open(MenuId id, float fadeDuration = -1, float fadeInDelay = 0, bool forceOpen = true);
    void Close(MenuId id, float fadeDuration = -1, bool forceClose = true);
    /// Except for overlays and the given one.
    void CloseAll(float fadeDuration = -1, MenuId except = MenuId::None, bool forceClose = false);

    /// None if no such menu has registered.
    Menu* GetMenu(MenuId id) const;
    Menu* TopMenu() const;
    MenuId TopMenuId() const;
    /// From the bottom to the top.
    const std::vector<Ref<Menu>>& OpenMenus() const { return menuStack; }

    /// A menu keeps input from all that lies below the stack.
    bool CaptureInput() const { return captureInput.Get(); }

    Multicast<Menu*> OnTopMenuChanged;  // the new one, or none
    Multicast<bool> OnCaptureInputChanged;

    /// Menus do it themselves when they wake. It hides them until they are opened.
    void Register(Menu& menu);
    void Unregister(Menu& menu);

    // For the keys that mean the same everywhere.
    std::optional<Top> LookAtTop() const override;
    void CloseTop() override;
    void OpenMain() override;
    void OpenCheats() override;

    float PickFadeDuration(bool isFadeIn, float callDuration, const Menu* menu) const;

protected:
    void OnEnabled() override;

private:
    Menu* FindForCall(MenuId id, std::string_view done) const;
    bool MayClose(Menu& menu) const;
    void Insert(Menu& menu);
    bool Remove(const Menu& menu);
    void UpdateStack(float fadeDuration);
    void UpdateIngameMenu(Menu& menu, float fadeDuration);
    void TellTopMenu();
    void InputPassthroughChanged(Menu& menu);

    std::vector<Ref<Menu>> globalMenus;  // can be opened although they have never been active
    float fadeIn = 0.35f;
    float fadeOut = 0.35f;
    int baseSortingOrder = 100;
    int overlaySortingOrder = 1000;

    std::vector<Ref<Menu>> menus;      // all that have registered
    std::vector<Ref<Menu>> menuStack;  // from the bottom to the top; overlays lie above all others
    Followed<Ref<Menu>, Menu*> topMenu;
    Followed<bool> captureInput;
    bool currentHideInGame = false;

    BOOST_DESCRIBE_CLASS(MenuManager, (Component), (), (),
                         (globalMenus, fadeIn, fadeOut, baseSortingOrder, overlaySortingOrder))
};

}  // namespace quib
