#pragma once

#include "ui/buttons/UIButtonBase.h"

namespace quib {

/// Opens the store's achievements screen. Where there is none, hides itself, or the object given.
class UIShowAchievementsButton : public UIButtonBase {
protected:
    void OnEnabled() override;
    void OnClick() override;

private:
    Ref<Object> unavailableDeactivate;

    BOOST_DESCRIBE_CLASS(UIShowAchievementsButton, (UIButtonBase), (), (), (unavailableDeactivate))
};

}  // namespace quib
