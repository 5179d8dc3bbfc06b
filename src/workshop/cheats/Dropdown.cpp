/*
 * Steps through the options on each press; SetOptions shows a choice without raising OnChanged.
 */
#include "workshop/cheats/Dropdown.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiText.h"

namespace quib {

REGISTER_COMPONENT(Dropdown)

void Dropdown::SetOptions(std::vector<std::string> value, int chosen) {
    options = std::move(value);
    Show(chosen);
}

void Dropdown::Show(int value) {
    index = value;
    if (label && index < int(options.size())) label->SetText(options[index]);
}

void Dropdown::OnSubmit() {
    if (!IsInteractable() || options.empty()) return;
    // With three options, index 2 leads to (2 + 1) % 3 = 0.
    Show((index + 1) % int(options.size()));
    OnChanged(index);
}

}  // namespace quib
