/*
 * Handles directional input and cancel for the buttons on a chapter's map. Left and right walk
 * through the sibling buttons, up and down follow explicit links, and both stepping back from the
 * first button and cancelling lead to the tab of the current chapter. A move works by setting the
 * event's next object; where no target is found, the event is left untouched.
 */
#include "ui/levels/UILevelMapButton.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/EventSystem.h"
#include "input/InputManager.h"
#include "ui/levels/FindSibling.h"
#include "ui/levels/LevelSelectionManager.h"
#include "ui/levels/UIChapterButton.h"

namespace quib {

REGISTER_COMPONENT(UILevelMapButton)

static Object* CurrentChapterTab() {
    const LevelSelectionManager* manager = LevelSelectionManager::Instance();
    UIChapterButton* tab = manager ? manager->ButtonForChapter(manager->CurrentChapter()) : nullptr;
    return tab ? &tab->Owner() : nullptr;
}

void UILevelMapButton::OnMove(MoveEvent& event) {
    const auto go = [&](const Ref<UILevelMapButton>& next) {
        // A linked button that is inactive or can't be pressed is skipped, so the selection can't
        // land on it.
        if (next && next->IsActiveAndEnabled() && next->IsInteractable()) event.next = &next->Owner();
    };
    switch (event.direction) {
        case MoveDirection::Left: MoveBack(event); break;
        case MoveDirection::Right: MoveForward(event); break;
        case MoveDirection::Up: go(navigateUp); break;
        case MoveDirection::Down: go(navigateDown); break;
        case MoveDirection::None: break;
    }
}

void UILevelMapButton::MoveBack(MoveEvent& event) {
    if (UILevelMapButton* previous = FindSibling(*this, -1, AtListEnd::Stop))
        event.next = &previous->Owner();
    else if (Object* tab = CurrentChapterTab())
        event.next = tab;
}

void UILevelMapButton::MoveForward(MoveEvent& event) {
    if (UILevelMapButton* next = FindSibling(*this, 1, AtListEnd::Stop)) event.next = &next->Owner();
}

/// Returns to the chapters instead of closing the menu.
void UILevelMapButton::OnCancel() {
    // Marks the cancel as handled even if there is no tab to select.
    if (InputManager* input = InputManager::Main()) input->SetCancelHandled();
    if (Object* tab = CurrentChapterTab()) World::Current().Part<EventSystem>().Select(tab);
}

}  // namespace quib
