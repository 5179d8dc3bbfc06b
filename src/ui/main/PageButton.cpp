#include "ui/main/PageButton.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "ui/main/MainMenuManager.h"

namespace quib {

REGISTER_COMPONENT(PageButton)

void PageButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    WhileEnabled(book->OnPageChanged, &PageButton::ShowWhetherOpen);
    ShowWhetherOpen();
}

void PageButton::ShowWhetherOpen() {
    shownWhileOpen->SetActive(page->IsActive());
}

void PageButton::OnClick() {
    book->ChangePage(*page);
}

}  // namespace quib
