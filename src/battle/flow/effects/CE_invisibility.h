#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/ActionPatternType.h"
#include "battle/grid/view/SpriteEffect.h"
#include "engine/objects/Object.h"

namespace quib {

class MovingElement;

/// Makes the heroes invisible for some turns.
class CE_invisibility : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;

    int invisibilityTurns = 2;
    ActionPatternMask disableAttacks = ActionPatternMask::None;  // while they are invisible
    Ref<Object> InvisibilityModifierFX;                          // at each hero
    SpriteEffect spriteEffect;                                   // what they look like to the player

private:
    void Hide(MovingElement& hero) const;

    BOOST_DESCRIBE_CLASS(CE_invisibility, (AbstractCellEffect),
                         (invisibilityTurns, disableAttacks, InvisibilityModifierFX, spriteEffect), (), ())
};

}  // namespace quib
