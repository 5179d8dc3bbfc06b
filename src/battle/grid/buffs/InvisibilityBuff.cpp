/*
 * Hides a moving element while the buff lasts. Applying and removing both go through SetInvisible,
 * which switches visibility, the look of the element and its ghost, and the attacks it may not
 * use.
 */
#include "battle/grid/buffs/InvisibilityBuff.h"

#include "battle/grid/elements/MovingElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(InvisibilityBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(InvisibilityBuff)

ElementBuff* InvisibilityBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<InvisibilityBuff>(target, *this);
}

// SetInvisible casts to MovingElement without a check, so other elements have to be turned down
// here.
std::string_view InvisibilityBuffConfig::MissingRequirement(const CellElement& target) const {
    return dynamic_cast<const MovingElement*>(&target) ? "" : "MovingElement";
}

void InvisibilityBuff::ApplyBuff() {
    SetInvisible(true);
    ElementBuff::ApplyBuff();
}

void InvisibilityBuff::RemoveBuff() {
    // The element may already be gone, and SetInvisible dereferences it.
    if (Element()) SetInvisible(false);
    ElementBuff::RemoveBuff();
}

void InvisibilityBuff::SetInvisible(bool value) {
    auto& target = static_cast<MovingElement&>(*Element());
    target.SetIsVisible(!value);
    // There may be no ghost, and either object may lack a special look.
    for (MovingElement* shown : {&target, target.Ghost()}) {
        auto* look = shown ? shown->Owner().GetInChildren<ISpecialLook>(Include::All) : nullptr;
        if (look) look->SetSpecialEffect(value ? &config.spriteEffect : nullptr);
    }
    target.DisableAttacks(*this, value ? config.disableAttacks : ActionPatternMask::None);
}

}  // namespace quib
