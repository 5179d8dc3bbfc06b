/*
 * Remembers where to go after the credits and hands that to CreditsManager when its button is
 * clicked.
 */
#include "story/credits/UIPlayCredits.h"

#include "engine/data/Describe.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"
#include "story/credits/CreditsManager.h"
#include "ui/buttons/QuibButton.h"

namespace quib {

REGISTER_COMPONENT(UIPlayCredits)

void UIPlayCredits::OnEnabled() {
    UIButtonBase::OnEnabled();
    const GameManager* game = GameManager::Instance();
    // The state is read just when the button is enabled; a change while it stays enabled isn't
    // noticed.
    if (button && game) button->SetInteractable(game->CurrentState() != GameState::Battle);
}

void UIPlayCredits::OnClick() {
    CreditsManager::Play(loadAfterCredits);
}

}  // namespace quib
