/*
 * Follows the hitpoints of the nearest element above it, and does nothing if that has none.
 */
#include "battle/hud/HitpointsBar.h"

#include "battle/grid/modules/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(HitpointsBar)

void HitpointsBar::OnEnabled() {
    element = Owner().GetInParents<CellElement>();
    if (!element || !element->Hitpoints()) return;
    WhileEnabled(element->Hitpoints()->Container().OnHitpointsChanged, &HitpointsBar::HitpointsChanged);
    Update();
}

// Needs an element with hitpoints, which OnEnabled checks before it subscribes.
void HitpointsBar::Update() {
    HitpointsModule& module = *element->Hitpoints();
    bar->SetActive(0 < module.Hitpoints() && module.Hitpoints() < module.MaxHitpoints());
    // 3 of 4 hitpoints give 0.75; the lower limit of 1 prevents a division by zero.
    const float share = float(module.Hitpoints()) / float(std::max(1, module.MaxHitpoints()));
    Animate::To(*filling, 0.2f, "localScale", glm::vec3(share, 1, 1));
}

}  // namespace quib
