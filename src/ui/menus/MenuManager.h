#pragma once

#include <vector>

#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"
#include "input/MenuStack.h"
#include "ui/menus/MenuId.h"
#include "ui/menus/ObservableValue.h"

namespace quib {

class Menu;

/// Opens and closes menus, and decides which one receives input. Open menus form a stack; input goes to the
/// topmost one that doesn't pass it through. The game's own displays, the in-game menus, lie below the stack.
/// They are shown and hidden automatically.
///
///     MenuManager::Instance()->Open(MenuId::Bingo);
class MenuManager : public Component, public MenuStack {
public:
    static constexpr int order = -40;  // before the menus, which register when they wake

    /// May be null.
    static MenuManager* Instance();

    // Durations are in seconds; negative ones use the menu's own, or else the default. Without force, a call
    // can be refused, like a press of the player.

    /// Brings the menu to the front if it is open already.
    void Open(MenuId id, float fadeDuration = -1, float fadeInDelay = 0, bool forceOpen = true);
    void Close(MenuId id, float fadeDuration = -1, bool forceClose = true);
    /// Closes all menus except overlays and the given one.
    void CloseAll(float fadeDuration = -1, MenuId except = MenuId::None, bool forceClose = false);

    /// Null if it isn't registered.
    Menu* GetMenu(MenuId id) const;
    Menu* TopMenu() const;
    MenuId TopMenuId() const;
    /// From bottom to top.
    const std::vector<Ref<Menu>>& OpenMenus() const { return menuStack; }

    /// Whether a menu keeps input from everything below the stack.
    bool CaptureInput() const { return captureInput.Get(); }

    Multicast<Menu*> OnTopMenuChanged;  // the new one, or null
    Multicast<bool> OnCaptureInputChanged;

    /// Menus register themselves when they wake. They are then hidden until opened.
    void Register(Menu& menu);
    void Unregister(Menu& menu);

    // For keys that work everywhere.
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
    void NotifyTopMenu();
    void InputPassthroughChanged(Menu& menu);

    std::vector<Ref<Menu>> globalMenus;  // registered even though they have never been active
    float fadeIn = 0.35f;
    float fadeOut = 0.35f;
    int baseSortingOrder = 100;
    int overlaySortingOrder = 1000;

    std::vector<Ref<Menu>> menus;      // all registered ones
    std::vector<Ref<Menu>> menuStack;  // from bottom to top; overlays are above all others
    ObservableValue<Ref<Menu>, Menu*> topMenu;
    ObservableValue<bool> captureInput;
    bool currentHideInGame = false;

    BOOST_DESCRIBE_CLASS(MenuManager, (Component), (), (),
                         (globalMenus, fadeIn, fadeOut, baseSortingOrder, overlaySortingOrder))
};

}  // namespace quib
