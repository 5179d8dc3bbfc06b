#pragma once

#include "battle/grid/Phase.h"
#include "battle/hud/buttons/BattleButton.h"

namespace quib {

/// Explains again how the heroes strike together, once that has been explained. An exit at which they wait
/// needs its place.
class TutoComboButton : public BattleButton {
protected:
    void OnEnabled() override;
    bool CanBeUsed() const override;
    void OnClick() override;

private:
    void PhaseChanged(Phase from, Phase to);

    bool isExplained = false;

    BOOST_DESCRIBE_CLASS(TutoComboButton, (BattleButton), (), (), ())
};

}  // namespace quib
