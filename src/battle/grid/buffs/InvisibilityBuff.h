#pragma once

#include "battle/grid/ActionPatternType.h"
#include "battle/grid/field/ElementBuff.h"
#include "battle/grid/view/SpriteEffect.h"

namespace quib {

class MovingElement;

struct InvisibilityBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;
    std::string_view MissingRequirement(const CellElement& target) const override;

    ActionPatternMask disableAttacks = ActionPatternMask::None;  // attacks that would give a hero away
    SpriteEffect spriteEffect;

    BOOST_DESCRIBE_CLASS(InvisibilityBuffConfig, (BuffConfiguration), (disableAttacks, spriteEffect), (), ())
};

/// Hides the element from everybody on the grid, but not from the player.
class InvisibilityBuff : public ElementBuff {
public:
    const InvisibilityBuffConfig& Configuration() const override { return config; }
    /// Restores the full number of turns.
    void Extend() { RenewTurns(); }

    InvisibilityBuffConfig config;

protected:
    void ApplyBuff() override;
    void RemoveBuff() override;

private:
    void SetInvisible(bool value);

    BOOST_DESCRIBE_CLASS(InvisibilityBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
