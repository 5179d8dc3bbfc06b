#pragma once

#include "ui/buttons/UIButtonBase.h"
#include "ui/menus/MenuId.h"

namespace quib {

/// Opens or closes a menu. Ignores an opening press right after a closing one, so that a double tap on a
/// cross doesn't hit the button below.
class MenuButton : public UIButtonBase {
public:
    enum class Action { Open = 0, Close = 1, ForceClose = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(Action, Open, Close, ForceClose)

    /// The visible button that opens the main menu, or null.
    static MenuButton* MainMenu();
    /// Makes that button flash when a key has opened the main menu.
    static void TriggerMainMenuAnimation();

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnClick() override;

private:
    void ShowIfMenuExists();

    MenuId menuId = MenuId::None;
    Action action = Action::Open;
    bool hideIfMenuMissing = false;

    BOOST_DESCRIBE_CLASS(MenuButton, (UIButtonBase), (), (), (menuId, action, hideIfMenuMissing))
};

}  // namespace quib
