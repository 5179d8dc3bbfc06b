#include "story/credits/UIPlayCredits.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "story/credits/CreditsManager.h"

namespace quib {

REGISTER_COMPONENT(UIPlayCredits)

void UIPlayCredits::OnClick() {
    CreditsManager::Play(loadAfterCredits);
}

}  // namespace quib
