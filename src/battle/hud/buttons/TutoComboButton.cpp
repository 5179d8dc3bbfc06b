#include "battle/hud/buttons/TutoComboButton.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(TutoComboButton)

void TutoComboButton::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &TutoComboButton::PhaseChanged);
    PhaseChanged(Phase::Other, Battle().CurrentPhase());
    BattleButton::OnEnabled();
}

/// It is explained in the course of a turn.
void TutoComboButton::PhaseChanged(Phase, Phase) {
    const BattleLevel* level = Battleground::Current().Level();
    const GameSave* save = SaveKeeper::Current().Save();
    isExplained = level && level->chapter && level->chapter->tutoCombo.IsSet() && save &&
                  save->HasDialogBeenPlayed(level->chapter->tutoCombo);
}

bool TutoComboButton::CanBeUsed() const {
    const Battleground& battle = Battleground::Current();
    return isExplained && battle.CurrentPhase() == Phase::PlayerPlanification &&
           !battle.levelEnder.HasEnder();
}

void TutoComboButton::OnClick() {
    if (CanBeUsed()) Battleground::Current().ComboTutoButtonClicked();
}

}  // namespace quib
