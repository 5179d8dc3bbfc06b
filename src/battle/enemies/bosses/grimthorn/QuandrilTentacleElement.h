#pragma once

#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/grid/attacks/PushConfig.h"

namespace quib {

/// One of Grimthorn's arms. In its hole nothing is in its way and nothing hurts it. When it rises, it shoves
/// heroes away and hurts monsters. Cleaning it then hurts her.
class QuandrilTentacleElement : public BossPartElement {
public:
    bool IsHidden() const { return isHidden; }
    /// That has cost her hitpoints. It dies of it.
    bool HasBeenHit() const { return hasBeenHit; }

    /// The cells where somebody will feel it rise.
    void MarkAppearAttack();
    void Appear();
    /// None if there is nothing to wait for.
    Routine Hide();

    DamageResult ReceiveAttack(ElementAttack attack) override;
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    bool ShouldShowTargetMark(const CellMark& mark) const override;

    std::vector<glm::ivec2> appearAttackOffsets;
    int monsterAppearDamage = 0;
    DamageType monsterAppearDamageType = DamageType::Regular;
    PushConfig playerAppearPush;  // whatever a hero weighs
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
    bool isBeingAttacked = false;  // right now: she is told
    Blocking appearedBlocking = Blocking::None;

    BOOST_DESCRIBE_CLASS(QuandrilTentacleElement, (BossPartElement),
                         (appearAttackOffsets, monsterAppearDamage, monsterAppearDamageType, playerAppearPush,
                          hiddenIdle, appear, disappear),
                         (), ())
};

}  // namespace quib
