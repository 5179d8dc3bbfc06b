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
    ActionPatternMask disableAttacks = ActionPatternMask::None;  // meanwhile
    Ref<Object> InvisibilityModifierFX;                          // at each of them
    SpriteEffect spriteEffect;                                   // how the player sees them

private:
    void Hide(MovingElement& hero) const;

    BOOST_DESCRIBE_CLASS(CE_invisibility, (AbstractCellEffect),
                         (invisibilityTurns, disableAttacks, InvisibilityModifierFX, spriteEffect), (), ())
};

}  // namespace quib
