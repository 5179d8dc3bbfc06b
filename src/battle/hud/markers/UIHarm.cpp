#include "battle/hud/markers/UIHarm.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

#include "battle/flow/foresight/Foresight.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIHarm)

void UIHarm::OnFrame() {
    const UIAboveHead* row = UI();
    const HeroBattle* battle = HeroBattle::Main();  // it may be gone before its interface
    const bool isPlanning = battle && battle->CurrentPhase() == Phase::PlayerPlanification;
    const CellElement* culprit = row && isPlanning ? row->Target() : nullptr;
    const Fate* fate = culprit ? Foresight::Of(*culprit) : nullptr;
    SetShouldBeVisible(fate && fate->harms != 0);
    if (!ShouldBeVisible()) return;
    piece->color = Glowing(harmColor);
    const float size = 0.85f + 0.01f * float(std::min(fate->harm, 50));
    Owner().transform.SetLocalScale({size, size, 1});
    const Grid& grid = *battle->CurrentGrid();
    const auto& heroes = battle->heroes.All();
    for (size_t i = 0; i < arrows.size(); ++i) {
        const bool isMeant = i < heroes.size() && heroes[i] && (fate->harms >> i & 1);
        const Fate* harmed = isMeant ? Foresight::Of(*heroes[i]) : nullptr;
        const glm::vec2 way =
            harmed ? grid.LocalPointForCell(harmed->place) - grid.LocalPointForCell(fate->place)
                   : glm::vec3(0);
        arrows[i]->SetActive(way != glm::vec2(0));
        arrows[i]->transform.SetLocalAngle(glm::degrees(std::atan2(way.y, way.x)));
    }
}

}  // namespace quib
