/*
 * Checks each frame whether the monster below is still a target of an unfinished optional kill
 * objective, and shows the marker only while the player plans. A visible marker then gets its
 * height: it bounces when a required objective is nearly done, and otherwise rests at 0.
 */
#include "battle/hud/markers/UIStarGoal.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/elements/objectives/ObjectiveGraph.h"
#include "battle/elements/objectives/ObjectiveKillAllElement.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(UIStarGoal)

/// Whether two more blows could end the level.
static bool IsNearlyOver() {
    constexpr int blows = 2;
    // One such objective is enough. Those without triggers are left out, since there is nothing to
    // count down.
    return std::ranges::any_of(ObjectiveGraph::Current().CurrentObjectives(), [](const auto& objective) {
        return objective->IsShownInUI() && HasAny(objective->State(), ObjectiveState::Active) &&
               !HasAny(objective->State(), ObjectiveState::Optional | ObjectiveState::Reached) &&
               objective->TotalTriggers() > 0 && objective->RemainingTriggers() <= blows;
    });
}

void UIStarGoal::OnFrame() {
    const UIAboveHead* row = UI();
    const CellElement* monster = row ? row->Target() : nullptr;
    // It dereferences the monster, so the null check must stay ahead of it in the condition below.
    auto isAboutHim = [&](const auto& objective) {
        const auto* kills = dynamic_cast<const ObjectiveKillAllElement*>(&*objective);
        return kills && kills->IsShownInUI() && HasAny(kills->State(), ObjectiveState::Optional) &&
               !HasAny(kills->State(), ObjectiveState::Reached | ObjectiveState::Cleared) &&
               kills->IsRemainingTarget(*monster);
    };
    SetShouldBeVisible(monster && monster->MainCell() &&
                       Battle().CurrentPhase() == Phase::PlayerPlanification &&
                       std::ranges::any_of(ObjectiveGraph::Current().CurrentObjectives(), isAboutHim));
    if (!ShouldBeVisible()) return;
    constexpr float height = 0.45f, hopsPerSecond = 1.5f;
    // The absolute value below turns each half wave into one hop, and 1.5 of them pass per second.
    // At 1/3 s the sine is 1 and the marker is 0.45 up; at 2/3 s it is back at 0.
    const double hop =
        std::sin(World::Current().time.Exact(Clock::Scaled) * std::numbers::pi * hopsPerSecond);
    glm::vec3 place = Owner().transform.LocalPosition();
    place.y = IsNearlyOver() ? height * float(std::abs(hop)) : 0;
    Owner().transform.SetLocalPosition(place);
}

}  // namespace quib
