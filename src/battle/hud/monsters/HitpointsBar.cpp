#include "battle/hud/monsters/HitpointsBar.h"

#include <algorithm>

#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/BattleDriver.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/PlannedHits.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(HitpointsBar)

void HitpointsBar::OnEnabled() {
    element = Owner().GetInParents<CellElement>();
    if (!element || !element->Hitpoints()) return;
    WhileEnabled(element->Hitpoints()->Container().OnHitpointsChanged, &HitpointsBar::HitpointsChanged);
    WhileEnabled(element->OnUIVisibleChanged, &HitpointsBar::UIVisibleChanged);
    Update();
}

/// While the heroes strike, it shows what they had planned until it has happened.
void HitpointsBar::OnFrame() {
    if (!element || !element->Hitpoints()) return;
    const Phase phase = Battle().CurrentPhase();
    const int damage = phase == Phase::PlayerPlanification ? PlannedDamage(*element)
                       : phase == Phase::PlayerResolution  ? plannedDamage
                                                           : 0;
    const ShieldBuff* shield = ShieldBuff::Of(*element);
    const int held = shield ? shield->Hitpoints() : 0;
    const bool isShieldNew = std::exchange(shieldHitpoints, held) != held;
    if (std::exchange(plannedDamage, damage) != damage || isShieldNew) Update();
    if (damage > 0) going->color.a = Blinking();
}

void HitpointsBar::HitpointsChanged(const HitpointsEventArgs& change) {
    plannedDamage = std::max(0, plannedDamage + change.hitpointsDelta);
    Update();
}

void HitpointsBar::Update() {
    HitpointsModule& module = *element->Hitpoints();
    const ShieldBuff* shield = ShieldBuff::Of(*element);
    const int left = shield ? shield->Hitpoints() : module.Hitpoints();
    const int all = std::max(1, shield ? shield->MaxHitpoints() : module.MaxHitpoints());
    const bool isWorthIt = shield || module.Hitpoints() < module.MaxHitpoints() || plannedDamage > 0;
    const bool isShown = element->UIVisible() && module.Hitpoints() > 0 && isWorthIt;
    if (isShown && !bar->IsActive()) {
        Animate::Finish(*bar);
        const glm::vec3 size = bar->transform.LocalScale();
        Animate::FromTo(*bar, 0.3f, "localScale", size * glm::vec3(1.3f, 0.3f, 1), size)
            .Ease(EasingType::Back, EasingDirection::Out);
    }
    bar->SetActive(isShown);
    filling->SetActive(!shield);
    shieldFilling->SetActive(shield);
    going->Owner().SetActive(plannedDamage > 0);
    going->Owner().transform.SetLocalScale({float(left) / float(all), 1, 1});
    const int kept = std::max(0, left - plannedDamage);
    Animate::To(shield ? *shieldFilling : *filling, 0.2f, "localScale",
                glm::vec3(float(kept) / float(all), 1, 1));
}

}  // namespace quib
