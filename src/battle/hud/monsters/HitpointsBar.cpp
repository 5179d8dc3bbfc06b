/*
 * Compares the shield, the maximum and the planned losses with the last known values each frame,
 * and lays out the bar again only if one of them differs. Events for hitpoints, visibility and
 * buffs lead to the same layout at once. The planned loss is kept in two parts, for shield and
 * life, which shrink in different places while the heroes strike. Once a loss has been seen, a
 * flag keeps the bar wanted until the component is enabled again.
 */
#include "battle/hud/monsters/HitpointsBar.h"

#include <algorithm>

#include "battle/grid/buffs/ShieldBuff.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/PlannedHits.h"
#include "battle/hud/SingleBuff.h"
#include "engine/data/Describe.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(HitpointsBar)

void HitpointsBar::OnEnabled() {
    element = Owner().GetInParents<CellElement>();
    hitpointsActive = shieldActive = false;
    if (!element || !element->Hitpoints()) return;
    WhileEnabled(element->Hitpoints()->Container().OnHitpointsChanged, &HitpointsBar::HitpointsChanged);
    WhileEnabled(element->OnUIVisibleChanged, &HitpointsBar::UIVisibleChanged);
    WhileEnabled(element->OnBuffAdded, &HitpointsBar::BuffAdded);
    Update();
}

void HitpointsBar::BuffAdded(CellElement& owner, ElementBuff& added) {
    CheckSingleBuff<ShieldBuff>(owner, added, "shield");
}

/// While the heroes strike, it shows the planned damage until it has happened.
void HitpointsBar::OnFrame() {
    if (!element || !element->Hitpoints()) return;
    const Phase phase = Battle().CurrentPhase();
    const ShieldBuff* shield = ShieldBuff::Of(*element);
    const int held = shield ? shield->Hitpoints() : 0;
    // Has to be worked out before the exchange below overwrites the old value.
    const int taken = shieldHitpoints - held;
    bool isNew = std::exchange(shieldHitpoints, held) != held;
    const int most = element->Hitpoints()->MaxHitpoints();
    // Unlike ||, this runs the exchange even if isNew is already true, so the new value is stored
    // in any case.
    isNew |= std::exchange(maxHitpoints, most) != most;
    int ofShield = 0, ofLife = 0;
    if (phase == Phase::PlayerPlanification) {
        ofShield = PlannedShieldDamage(*element);
        // The planned damage includes what the shield absorbs, so that part is taken out to avoid
        // counting it twice.
        ofLife = PlannedDamage(*element) - ofShield;
    } else if (phase == Phase::PlayerResolution) {
        // With 3 planned for the shield and a drop from 5 to 3, 1 remains. A shield that grows
        // gives a negative number, which counts as 0. The part for life is reduced in
        // HitpointsChanged().
        ofShield = std::max(0, plannedOfShield - std::max(0, taken));
        ofLife = plannedDamage;
    }
    isNew |= std::exchange(plannedOfShield, ofShield) != ofShield;
    isNew |= std::exchange(plannedDamage, ofLife) != ofLife;
    if (isNew) Update();
    if (ofShield + ofLife > 0) plannedLoss->color.a = 0.5f + 0.5f * BlinkOpacity();  // it isn't gone yet
}

void HitpointsBar::HitpointsChanged(const HitpointsEventArgs& change) {
    // Healing has a positive delta and leaves the plan as it is. With 3 planned, a delta of -2
    // leaves 1.
    plannedDamage = std::max(0, plannedDamage + std::min(0, change.hitpointsDelta));
    Update();
}

/// The shield's part comes after the hitpoints, and is lost first.
void HitpointsBar::Update() {
    HitpointsModule& module = *element->Hitpoints();
    const ShieldBuff* shield = ShieldBuff::Of(*element);
    const int held = shield ? shield->Hitpoints() : 0;
    const int left = module.Hitpoints() + held, planned = plannedDamage + plannedOfShield;
    // A shield on top of full life can exceed the maximum: 4 of 4 with a shield of 2 makes the
    // whole bar worth 6. The 1 prevents a division by zero.
    const auto all = float(std::max({1, module.MaxHitpoints(), left}));
    hitpointsActive |= module.Hitpoints() < module.MaxHitpoints();
    shieldActive |= shield && held < shield->MaxHitpoints();
    const bool isWorthIt = hitpointsActive || shieldActive || planned > 0;
    const bool isShown = element->UIVisible() && module.Hitpoints() > 0 && isWorthIt;
    if (isShown && !bar->IsActive()) {
        // A pop that is still running has to end first, or its halfway scale would be read as the
        // full size.
        Animate::Finish(*bar);
        const glm::vec3 size = bar->transform.LocalScale();
        Animate::FromTo(*bar, 0.3f, "localScale", size * glm::vec3(1.3f, 0.3f, 1), size)
            .Ease(EasingType::Back, EasingDirection::Out);
    }
    bar->SetActive(isShown);
    shieldFilling->SetActive(shield);
    const float share = float(std::max(0, module.Hitpoints() - plannedDamage)) / all;
    constexpr float visible = 0.12f;  // a survivor must not look beaten
    const float kept = share > 0 ? std::max(share, visible) : 0;
    const float keptOfShield = std::min(float(std::max(0, held - plannedOfShield)) / all, 1 - kept);
    plannedLoss->Owner().SetActive(planned > 0);
    // Lies behind the fillings, so only what sticks out is seen. If life was widened to stay
    // visible, this grows by the same amount: a share of 0.05 is drawn as 0.12, which adds 0.07
    // here.
    plannedLoss->Owner().transform.SetLocalScale({std::min(float(left) / all + kept - share, 1.0f), 1, 1});
    Animate::To(*filling, 0.2f, "localScale", glm::vec3(kept, 1, 1));
    Animate::To(*shieldFilling, 0.2f, "localScale", glm::vec3(keptOfShield, 1, 1));
    const float start = filling->transform.LocalPosition().x;  // of the bar, whose middle is at 0
    // Puts the shield where life ends. With the left edge at -0.5 and 0.6 kept, that is -0.5 * (1
    // - 1.2) = 0.1, which is 0.6 of the width from the edge.
    shieldFilling->transform.SetLocalPosition({start * (1 - 2 * kept), 0, 0});
}

}  // namespace quib
