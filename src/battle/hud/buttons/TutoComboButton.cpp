#include "battle/hud/buttons/TutoComboButton.h"

#include "battle/flow/Battleground.h"
#include "battle/flow/display/Explanation.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_COMPONENT(TutoComboButton)

void TutoComboButton::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &TutoComboButton::PhaseChanged);
    if (DialoguePlayer* dialogues = DialoguePlayer::Main())
        WhileEnabled(dialogues->OnNodeComplete(), &TutoComboButton::NodeComplete);
    LookForExplanation();
    BattleButton::OnEnabled();
}

/// There may be one as soon as a dialogue has been heard.
void TutoComboButton::LookForExplanation() {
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
