#include "ui/main/PageButton.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "ui/main/MainMenuManager.h"

namespace quib {

REGISTER_COMPONENT(PageButton)

void PageButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    WhileEnabled(book->OnPageChanged, &PageButton::PageChanged);
    ShowWhetherOpen();
}

void PageButton::ShowWhetherOpen() {
    shownWhileOpen->SetActive(page->IsActive());
}

/// Keeps the selection on the tabs when keys turn the page. Also selects the tab if the new page has nothing
/// to select.
void PageButton::PageChanged() {
    ShowWhetherOpen();
    if (!page->IsActive()) return;
    auto& events = World::Current().Part<EventSystem>();
    const bool isOnTab = events.Selected() && events.Selected()->Get<PageButton>();
    if (isOnTab || page->AllInChildren<Selectable>().empty()) events.Select(&Owner());
}

void PageButton::OnClick() {
    book->ChangePage(*page);
}

}  // namespace quib
