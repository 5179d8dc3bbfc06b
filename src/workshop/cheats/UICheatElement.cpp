#include "workshop/cheats/UICheatElement.h"

#include "engine/data/Describe.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

void UICheatElement::OnCreated() {
    if (!elementContainer && !Owner().Children().empty()) elementContainer = Owner().Children()[0].Get();
}

void UICheatElement::OnEnabled() {
    const bool isVisible = ShouldBeVisible();
    if (elementContainer) elementContainer->SetActive(isVisible);
    ignoreLayout = !isVisible;
    button = isVisible ? elementContainer->Get<QuibButton>() : nullptr;
    if (button) WhileEnabled(button->OnClick, &UICheatElement::OnClick);
}

void UICheatElement::OnDisabled() {
    button = nullptr;
}

bool UICheatElement::ShouldBeVisible() {
    const auto* manager = Owner().GetInParents<CheatMenuManager>();
    return elementContainer && manager && manager->Shows(elementType);
}

}  // namespace quib
