#include "app/scenes/MenuKeys.h"

#include "engine/data/Describe.h"
#include "engine/input/ActionMap.h"
#include "engine/objects/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Selectable.h"
#include "engine/ui/UiInput.h"

namespace quib {

using namespace engine;

REGISTER_COMPONENT(MenuKeys)

void MenuKeys::OnEnabled() {
    InputAction* action = navigate.Resolve();
    if (!action) return;
    WhileEnabled(action->OnPerformed, &MenuKeys::Navigated);
    for (const ActionReference& leaving : {cancel, menu})
        if (InputAction* found = leaving.Resolve()) WhileEnabled(found->OnPerformed, &MenuKeys::Left);
    action->Map().SetEnabled(true);
    World::Current().Part<UiInput>().SetActions(&action->Map());
}

void MenuKeys::Left(const ActionEvent&) {
    if (back) back->Press();
}

void MenuKeys::OnFrame() {
    auto& events = World::Current().Part<EventSystem>();
    if (!std::exchange(isLooking, false) || events.Selected()) return;
    if (auto* first = Owner().GetInChildren<Selectable>()) events.Select(&first->Owner());
}

void MenuKeys::OnDisabled() {
    World::Current().Part<UiInput>().SetActions(nullptr);
}

}  // namespace quib
