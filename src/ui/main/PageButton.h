#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

class MainMenuManager;

/// Opens a page of the main menu, and is marked while that page is open.
class PageButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    void ShowWhetherOpen();
    void PageChanged();

    Ref<MainMenuManager> book;
    Ref<Object> page;
    Ref<Object> shownWhileOpen;

    BOOST_DESCRIBE_CLASS(PageButton, (UIButtonBase), (), (), (book, page, shownWhileOpen))
};

}  // namespace quib
