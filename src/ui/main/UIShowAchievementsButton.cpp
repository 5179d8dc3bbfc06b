/*
 * Shows the platform's achievements screen if its service offers one. The service is looked up
 * again at the click, so no pointer to it is kept.
 */
#include "ui/main/UIShowAchievementsButton.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"

namespace quib {

REGISTER_COMPONENT(UIShowAchievementsButton)

void UIShowAchievementsButton::OnEnabled() {
    const auto* achievements = Platformer::Current().GetService<Achievements>();
    // The base's setup runs just for a usable button; otherwise the given object or this one is
    // switched off.
    if (achievements && achievements->CanShowAchievements()) return UIButtonBase::OnEnabled();
    (unavailableDeactivate ? *unavailableDeactivate : Owner()).SetActive(false);
}

void UIShowAchievementsButton::OnClick() {
    if (auto* achievements = Platformer::Current().GetService<Achievements>())
        achievements->ShowAchievements();
}

}  // namespace quib
