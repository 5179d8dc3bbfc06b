#include "battle/hud/buttons/TutoComboButton.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/display/Explanation.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(TutoComboButton)

void TutoComboButton::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &TutoComboButton::PhaseChanged);
    PhaseChanged(Phase::Other, Battle().CurrentPhase());
    BattleButton::OnEnabled();
}

/// The explanation may only become available during a turn.
void TutoComboButton::PhaseChanged(Phase, Phase) {
    hasExplanation = ExplanationOf(Battleground::Current().Level()).IsSet();
}

bool TutoComboButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return hasExplanation && battle.CurrentPhase() == Phase::PlayerPlanification &&
           !battle.levelEnder.HasEnder();
}

void TutoComboButton::OnClick() {
    if (CanBeUsed()) Battleground::Current().ComboTutoButtonClicked();
}

}  // namespace quib
