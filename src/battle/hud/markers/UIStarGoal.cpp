#include "battle/hud/markers/UIStarGoal.h"

#include <algorithm>

#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/elements/objectives/ObjectiveKillAllElement.h"
#include "battle/grid/field/BattleDriver.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIStarGoal)

void UIStarGoal::OnFrame() {
    const UIAboveHead* row = UI();
    const CellElement* monster = row ? row->Target() : nullptr;
    auto isAboutHim = [&](const auto& objective) {
        const auto* kills = dynamic_cast<const ObjectiveKillAllElement*>(&*objective);
        return kills && kills->IsShownInUI() && HasAny(kills->State(), ObjectiveState::Optional) &&
               !HasAny(kills->State(), ObjectiveState::Reached | ObjectiveState::Cleared) &&
               kills->IsAbout(*monster);
    };
    SetShouldBeVisible(monster && Battle().CurrentPhase() == Phase::PlayerPlanification &&
                       std::ranges::any_of(ObjectiveGraph::Current().CurrentObjectives(), isAboutHim));
}

}  // namespace quib
