#include "workshop/saves/UISaveTemplateContinueButton.h"

#include "engine/data/Describe.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(UISaveTemplateContinueButton)

using LoadType = GameLoadReference::LoadType;

void UISaveTemplateContinueButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    WhileEnabled(SaveKeeper::Current().OnLoaded, &UISaveTemplateContinueButton::CheckSelected);
    if (GameSave* save = SaveKeeper::Current().Save()) CheckSelected(*save);
    if (label) label->SetText(Label());
}

std::string UISaveTemplateContinueButton::Label() const {
    if (loadReference.load == LoadType::Level && loadReference.level) return loadReference.level->Name();
    if (loadReference.load != LoadType::Room || !loadReference.room) return "INVALID";
    const std::string& point = loadReference.spawnPoint;
    return loadReference.room->Name() + (point.empty() ? "" : " @ " + point);
}

void UISaveTemplateContinueButton::CheckSelected(GameSave& save) {
    const GameLoadReference next = save.ContinuePoint().ToLoadReference();
    isSelected = next.load == loadReference.load;
    if (next.load == LoadType::Level) isSelected &= next.level == loadReference.level;
    if (next.load == LoadType::Room)
        isSelected &= next.room == loadReference.room && next.spawnPoint == loadReference.spawnPoint;
    static const Color green{0.65f, 1, 0, 1}, white{1, 1, 1, 1};
    if (auto* image = Get<UiImage>()) image->SetColor(isSelected ? green : white);
}

void UISaveTemplateContinueButton::OnClick() {
    if (GameManager* game = GameManager::Instance()) game->Load(loadReference);
}

}  // namespace quib
