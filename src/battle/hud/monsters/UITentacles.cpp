/*
 * Shows a set of objects before the enemies' turn and hides them after it, provided that the
 * boss's object bears the configured name. The routines then last for the transition time, and
 * otherwise end at once.
 */
#include "battle/hud/monsters/UITentacles.h"

#include "battle/flow/Battleground.h"
#include "engine/data/Describe.h"
#include "ui/layout/AnimatedVisibility.h"

namespace quib {

REGISTER_COMPONENT(UITentacles)

void UITentacles::OnEnabled() {
    WhileEnabled(Battle().OnPhaseChanged, &UITentacles::PhaseChanged);
    WhileEnabled(Battle().OnBeforeEnemyTurns, &UITentacles::BeforeEnemyTurns);
    WhileEnabled(Battle().OnAfterEnemyTurns, &UITentacles::AfterEnemyTurns);
}

/// The level may end in the middle of that turn.
void UITentacles::PhaseChanged(Phase from, Phase) {
    if (from != Phase::Enemies) return;
    // Hides them without asking for the boss, since Boss() may yield none by now.
    for (const Ref<Object>& tentacle : tentacles)
        AnimatedVisibility::Show(*tentacle, false);
}

Routine UITentacles::Show(bool isShown) {
    const CellElement* owner = Battleground::Current().Boss();
    if (!owner || owner->Owner().Name() != boss) co_return;
    for (const Ref<Object>& tentacle : tentacles)
        AnimatedVisibility::Show(*tentacle, isShown);
    co_await Wait::ForSeconds(transitionTime);
}

}  // namespace quib
