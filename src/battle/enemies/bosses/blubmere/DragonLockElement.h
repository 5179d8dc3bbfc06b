#pragma once

#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/grid/view/AnimationPair.h"

namespace quib {

enum class LockPosition { None = 0, Left = 1, Right = 2, Back = 3 };
BOOST_DESCRIBE_ENUM(LockPosition, None, Left, Right, Back)

/// Holds a chain in which a boss has locked himself up. Only attacks that hurt bosses break it, and that
/// hurts him.
class DragonLockElement : public BossPartElement {
public:
    /// Whether it is broken.
    bool HasBeenHit() const { return hasBeenHit; }
    void Break();

    DamageResult ReceiveAttack(ElementAttack attack) override;
    bool ShouldShowTargetMark(const CellMark& mark) const override {
        return !hasBeenHit && BossPartElement::ShouldShowTargetMark(mark);
    }

    LockPosition position = LockPosition::None;
    AnimationPair brokenIdle;

private:
    bool hasBeenHit = false;

    BOOST_DESCRIBE_CLASS(DragonLockElement, (BossPartElement), (position, brokenIdle), (), ())
};

}  // namespace quib
