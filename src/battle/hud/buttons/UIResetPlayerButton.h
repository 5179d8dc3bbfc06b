#pragma once

#include "battle/hud/buttons/BattleButton.h"
#include "engine/ui/UiImage.h"

namespace quib {

/// Takes back what was planned last, and shows whose plan that is.
class UIResetPlayerButton : public BattleButton {
protected:
    bool CanBeUsed() const override;
    std::string WhyNot() const override { return "NothingToTakeBack"; }
    void UpdateIcon() override;
    void OnClick() override;

private:
    Ref<UiImage> head;

    BOOST_DESCRIBE_CLASS(UIResetPlayerButton, (BattleButton), (), (), (head))
};

}  // namespace quib
