#include "battle/hud/BattleUI.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

REGISTER_COMPONENT(BattleUI)

void BattleUI::OnEnabled() {
    ActiveElements& elements = Battleground::Current().activeElements;
    WhileEnabled(elements.OnTriggered, &BattleUI::Triggered);
    elements.SetDefault(defaultElements);
    Show(elements.Now());
}

void BattleUI::OnLateFrame() {
    const BattleUIElements wanted = Battleground::Current().activeElements.Now();
    if (wanted != shown) Show(wanted);
}

void BattleUI::Show(BattleUIElements wanted) {
    shown = wanted;
    if (HasAny(wanted, BattleUIElements::DisabledEndTurn)) wanted = wanted | BattleUIElements::EndTurn;
    for (const Part& part : std::vector(parts))
        if (part.object) part.object->SetActive((wanted & part.element) == part.element);
}

void BattleUI::Triggered(BattleUIElements element) {
    for (const Part& part : parts) {
        if (part.element != element || !part.object) continue;
        auto* button = part.object->GetInChildren<QuibButton>();
        if (button && button->IsInteractable()) button->TriggerPerformed();
        return;
    }
}

}  // namespace quib
