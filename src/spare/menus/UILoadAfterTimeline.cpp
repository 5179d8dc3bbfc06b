/*
 * Waits for the stop event of the Timeline beside it, then hands the configured destination to the
 * GameManager.
 */
#include "spare/menus/UILoadAfterTimeline.h"

#include "engine/animation/Timeline.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/catalog/BattleLevel.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UILoadAfterTimeline)

void UILoadAfterTimeline::OnEnabled() {
    // Without a Timeline nothing is subscribed, so this component loads nothing.
    if (auto* director = Get<Timeline>())
        WhileEnabled(director->OnStopped, &UILoadAfterTimeline::TimelineStopped);
}

void UILoadAfterTimeline::TimelineStopped() {
    if (GameManager* game = GameManager::Instance()) game->Load(loadAfter);
}

}  // namespace quib
