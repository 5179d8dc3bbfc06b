#pragma once

#include "battle/grid/Phase.h"
#include "battle/hud/buttons/BattleButton.h"

namespace quib {

/// The "?" button: explains the trick of this level, and again how the heroes strike together. Makes room for
/// the UIEndLevelButton when they wait at an exit.
class TutoComboButton : public BattleButton {
protected:
    void OnEnabled() override;
    bool CanBeUsed() const override;
    void OnClick() override;

private:
    void PhaseChanged(Phase, Phase) { LookForExplanation(); }
    void NodeComplete(const std::string&) { LookForExplanation(); }
    void LookForExplanation();

    bool hasExplanation = false;

    BOOST_DESCRIBE_CLASS(TutoComboButton, (BattleButton), (), (), ())
};

}  // namespace quib
