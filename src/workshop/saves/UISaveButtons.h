#pragma once

#include "game/save/GameSaveTemplate.h"
#include "workshop/cheats/UICheatElement.h"

namespace quib {

/// Replaces the player's saved game by a new one.
class UIResetSaveButton : public UICheatElement {
    void OnClick() override;

    BOOST_DESCRIBE_CLASS(UIResetSaveButton, (UICheatElement), (), (), ())
};

/// Replaces the player's saved game by a prepared one.
class UIUnlockAllButton : public UICheatElement {
    void OnClick() override;

    Ref<GameSaveTemplate> unlockAllTemplate;

    BOOST_DESCRIBE_CLASS(UIUnlockAllButton, (UICheatElement), (), (), (unlockAllTemplate))
};

/// Shown only if a store supports it.
class UIResetAchievementsButton : public UICheatElement {
    bool ShouldBeVisible() override;
    void OnClick() override;

    BOOST_DESCRIBE_CLASS(UIResetAchievementsButton, (UICheatElement), (), (), ())
};

}  // namespace quib
