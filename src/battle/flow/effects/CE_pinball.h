#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

class MovingElement;

/// The attacker becomes a ball, flies along a PinballPath, strikes all on his way, and comes back in an arc.
/// On the grid he stays in his cell. The camera follows him.
class CE_pinball : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    bool markAsAssist = false;           // without a number
    bool alwaysUseZendriPlayer = false;  // of two heroes the guest flies, whoever attacks
    int maxDistance = 0;                 // in cells, with the first one
    float speed = 0;                     // in cells per second
    float bounceDelay = 0;               // seconds before he flies in another direction
    float stopDelay = 0;                 // and before he comes back
    float returnSpeed = 0;               // in units per second
    float returnArcHeight = 0;
    float targetZoom = 0;  // half the visible height while he flies
    float zoomSmoothTime = 0;
    float cameraSmoothTime = 0;
    AnimationEffect startEffect;
    AnimationPair idleAnimation;  // while he flies
    AnimationEffect bounceEffect;
    Effect hitEffect;  // where he hits a target
    Effect inTheWay;   // on the other hero, who has stopped him
    AnimationEffect stopEffect;
    AnimationPair returnIdle;  // from there on
    AnimationEffect returnEffect;

private:
    MovingElement& Flyer(const Context& context) const;
    Routine Fly(std::shared_ptr<Context> context, Ref<MovingElement> flyer);
    Routine ComeBack(Ref<MovingElement> flyer);
    /// For as long as the answer exists.
    std::shared_ptr<void> FollowWithCamera(Ref<MovingElement> flyer) const;

    BOOST_DESCRIBE_CLASS(CE_pinball, (AbstractCellEffect),
                         (damage, damageType, markAsAssist, alwaysUseZendriPlayer, maxDistance, speed,
                          bounceDelay, stopDelay, returnSpeed, returnArcHeight, targetZoom, zoomSmoothTime,
                          cameraSmoothTime, startEffect, idleAnimation, bounceEffect, hitEffect, inTheWay,
                          stopEffect, returnIdle, returnEffect),
                         (), ())
};

}  // namespace quib
