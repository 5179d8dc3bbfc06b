#pragma once

#include "game/save/GameSaveTemplate.h"
#include "workshop/cheats/UICheatElement.h"

namespace quib {

/// A new game in the place of the player's.
class UIResetSaveButton : public UICheatElement {
    void OnClick() override;

    BOOST_DESCRIBE_CLASS(UIResetSaveButton, (UICheatElement), (), (), ())
};

/// A prepared one in its place.
class UIUnlockAllButton : public UICheatElement {
    void OnClick() override;

    Ref<GameSaveTemplate> unlockAllTemplate;

    BOOST_DESCRIBE_CLASS(UIUnlockAllButton, (UICheatElement), (), (), (unlockAllTemplate))
};

/// Only where a store allows it.
class UIResetAchievementsButton : public UICheatElement {
    bool ShouldBeVisible() override;
    void OnClick() override;

    BOOST_DESCRIBE_CLASS(UIResetAchievementsButton, (UICheatElement), (), (), ())
};

}  // namespace quib
