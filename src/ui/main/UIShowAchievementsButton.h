#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Shows the store's screen with the player's achievements. Where there is none, the button isn't there
/// either, or whatever else the file names.
class UIShowAchievementsButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    Ref<Object> unavailableDeactivate;

    BOOST_DESCRIBE_CLASS(UIShowAchievementsButton, (UIButtonBase), (), (), (unavailableDeactivate))
};

}  // namespace quib
