#pragma once

#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/grid/attacks/PushConfig.h"

namespace quib {

/// One of Grimthorn's arms. Hidden in its hole, it blocks nobody and can't be hurt. When it rises, it shoves
/// heroes away and hurts monsters. Cleaning it then hurts her.
class QuandrilTentacleElement : public BossPartElement {
public:
    bool IsHidden() const { return isHidden; }
    /// Whether a hit on it has hurt her. It dies of that.
    bool HasBeenHit() const { return hasBeenHit; }

    /// Marks the cells it will strike when it rises.
    void MarkAppearAttack();
    void Appear();
    /// Empty if there is nothing to wait for.
    Routine Hide();

    DamageResult ReceiveAttack(ElementAttack attack) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    bool ShouldShowTargetMark(const CellMark& mark) const override;

    std::vector<glm::ivec2> appearAttackOffsets;
    int monsterAppearDamage = 0;
    DamageType monsterAppearDamageType = DamageType::Regular;
    PushConfig playerAppearPush;  // regardless of the hero's weight
    AnimationPair hiddenIdle;
    AnimationPair appear;
    AnimationPair disappear;

protected:
    void OnAddedToGrid() override;

private:
    void StandHidden();
    void StrikeAround();
    Routine Die();

    bool isHidden = true;
    bool hasBeenHit = false;
    bool isBeingAttacked = false;  // while it passes a hit on to her
    Blocking appearedBlocking = Blocking::None;

    BOOST_DESCRIBE_CLASS(QuandrilTentacleElement, (BossPartElement),
                         (appearAttackOffsets, monsterAppearDamage, monsterAppearDamageType, playerAppearPush,
                          hiddenIdle, appear, disappear),
                         (), ())
};

}  // namespace quib
