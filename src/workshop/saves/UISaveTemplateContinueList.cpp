#include "workshop/saves/UISaveTemplateContinueList.h"

#include "core/objects/Containers.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/catalog/RoomAsset.h"
#include "workshop/saves/UISaveTemplateContinueButton.h"

namespace quib {

REGISTER_COMPONENT(UISaveTemplateContinueList)

std::vector<GameLoadReference> UISaveTemplateContinueList::AllPlaces() {
    std::vector<GameLoadReference> places;
    const GameSettings* settings = Catalog::Current().Settings();
    if (!settings) return places;
    for (const Ref<BattleChapter>& chapter : settings->chapters)
        for (const Ref<BattleLevel>& level : chapter ? chapter->levels : std::vector<Ref<BattleLevel>>())
            if (level) places.push_back(GameLoadReference::FromLevel(*level));
    for (const Ref<RoomAsset>& room : settings->rooms)
        if (room) places.push_back(GameLoadReference::FromRoom(*room));
    return places;
}

void UISaveTemplateContinueList::OnEnabled() {
    for (const GameLoadReference& place : presets.empty() ? AllPlaces() : presets) {
        Object& button = Containers::CreateInstance(*buttonTemplate, container.Get());
        button.GetInChildren<UISaveTemplateContinueButton>(Include::All)->loadReference = place;
        button.SetActive(true);
        buttons.push_back(&button);
    }
    if (!addToLoop) return;
    originalLoop = addToLoop->Items();
    std::vector<Ref<Object>> all = buttons;
    all.insert(all.end(), originalLoop.begin(), originalLoop.end());
    addToLoop->SetItems(std::move(all));
    addToLoop->UpdateLoop();
}

void UISaveTemplateContinueList::OnDisabled() {
    for (const Ref<Object>& button : buttons)
        if (button) button->Destroy();
    buttons.clear();
    if (addToLoop) addToLoop->SetItems(std::move(originalLoop));
}

}  // namespace quib
