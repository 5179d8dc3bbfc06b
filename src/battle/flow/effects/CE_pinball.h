#pragma once

#include "battle/flow/patterns/AbstractCellEffect.h"
#include "battle/grid/modules/AnimationEffect.h"

namespace quib {

class MovingElement;

/// The attacker turns into a ball, flies along a PinballPath, strikes everybody on his way, and comes back in
/// an arc. On the grid he stays in his cell. The camera follows him.
class CE_pinball : public AbstractCellEffect {
public:
    void MarkEffect(Context& context) override;
    Routine DoEffect(std::shared_ptr<Context> context) override;

    int damage = 0;
    DamageType damageType = DamageType::Regular;
    bool markAsAssist = false;           // without a number
    bool alwaysUseZendriPlayer = false;  // the guest hero flies, whoever attacks
    int maxDistance = 0;                 // in cells, including the first one
    float speed = 0;                     // in cells per second
    float bounceDelay = 0;               // seconds, before he changes direction
    float stopDelay = 0;                 // seconds, before he comes back
    float returnSpeed = 0;               // in units per second
    float returnArcHeight = 0;
    float targetZoom = 0;  // half the visible height while he flies
    float zoomSmoothTime = 0;
    float cameraSmoothTime = 0;
    AnimationEffect startEffect;
    AnimationPair idleAnimation;  // while he flies
    AnimationEffect bounceEffect;
    Effect hitEffect;  // where he hits a target
    Effect inTheWay;   // on the other hero, if he has stopped the ball
    AnimationEffect stopEffect;
    AnimationPair returnIdle;  // after he has stopped
    AnimationEffect returnEffect;

private:
    MovingElement& Flyer(const Context& context) const;
    Routine Fly(std::shared_ptr<Context> context, Ref<MovingElement> flyer);
    Routine ComeBack(Ref<MovingElement> flyer);
    /// Follows him until the returned pointer is released.
    std::shared_ptr<void> FollowWithCamera(Ref<MovingElement> flyer) const;

    BOOST_DESCRIBE_CLASS(CE_pinball, (AbstractCellEffect),
                         (damage, damageType, markAsAssist, alwaysUseZendriPlayer, maxDistance, speed,
                          bounceDelay, stopDelay, returnSpeed, returnArcHeight, targetZoom, zoomSmoothTime,
                          cameraSmoothTime, startEffect, idleAnimation, bounceEffect, hitEffect, inTheWay,
                          stopEffect, returnIdle, returnEffect),
                         (), ())
};

}  // namespace quib
