#include "workshop/saves/UISaveTemplateDropdown.h"

#include "engine/data/Describe.h"
#include "game/save/SaveKeeper.h"
#include "workshop/cheats/Dropdown.h"

namespace quib {

REGISTER_COMPONENT(UISaveTemplateDropdown)

void UISaveTemplateDropdown::OnEnabled() {
    auto* dropdown = Get<Dropdown>();
    if (!dropdown) return;
    std::vector<std::string> names = {"No Save Template"};
    for (const Ref<GameSaveTemplate>& one : templates)
        names.push_back(one ? one->Name() : "<null>");
    dropdown->SetOptions(std::move(names), 0);
    WhileEnabled(dropdown->OnChanged, &UISaveTemplateDropdown::Choose);
}

void UISaveTemplateDropdown::Choose(int index) {
    if (index > 0 && templates[index - 1]) SaveKeeper::Current().Overwrite(templates[index - 1]->save);
}

}  // namespace quib
