#pragma once

#include "battle/hud/buttons/BattleButton.h"

namespace quib {

/// Leaves the level by the exit where the heroes wait.
class UIEndLevelButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    void OnClick() override;

private:
    BOOST_DESCRIBE_CLASS(UIEndLevelButton, (BattleButton), (), (), ())
};

}  // namespace quib
