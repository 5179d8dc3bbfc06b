#include "workshop/saves/UISaveButtons.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"
#include "game/platform/Achievements.h"
#include "game/platform/Platformer.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(UIResetSaveButton)
REGISTER_COMPONENT(UIUnlockAllButton)
REGISTER_COMPONENT(UIResetAchievementsButton)

void UIResetSaveButton::OnClick() {
    SaveKeeper::Current().Reset();
}

void UIUnlockAllButton::OnClick() {
    if (Check(bool(unlockAllTemplate), "{0}: There is no template to unlock all", Owner().Path()))
        SaveKeeper::Current().Overwrite(unlockAllTemplate->save);
}

bool UIResetAchievementsButton::ShouldBeVisible() {
    const auto* achievements = Platformer::Current().GetService<Achievements>();
    return achievements && achievements->CanResetAchievements() && UICheatElement::ShouldBeVisible();
}

void UIResetAchievementsButton::OnClick() {
    if (auto* achievements = Platformer::Current().GetService<Achievements>())
        achievements->ResetAchievements();
}

}  // namespace quib
