#include "workshop/cheats/UIModeDropdown.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "workshop/cheats/Dropdown.h"

namespace quib {

REGISTER_COMPONENT(UIFpsModeDropdown)
REGISTER_COMPONENT(UIScaleModeDropdown)

bool UIModeDropdown::ShouldBeVisible() {
    dropdown = elementContainer ? elementContainer->GetInChildren<Dropdown>(Include::All) : nullptr;
    return dropdown && UICheatElement::ShouldBeVisible();
}

void UIModeDropdown::OnEnabled() {
    UICheatElement::OnEnabled();
    if (!dropdown) return;
    const FPSManager* governor = FPSManager::Instance();
    const int index = governor ? int(governor->FPSMode() & Mask()) / LowestBit() : 0;
    dropdown->SetOptions(Options(), index < int(Options().size()) ? index : 0);
    WhileEnabled(dropdown->OnChanged, &UIModeDropdown::Choose);
}

void UIModeDropdown::Choose(int index) {
    FPSManager* governor = FPSManager::Instance();
    if (governor)
        governor->SetFPSMode((governor->FPSMode() & ~Mask()) | FPSManager::Mode(index * LowestBit()));
}

}  // namespace quib
