#pragma once

#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/enemies/bosses/LaserBossBehaviour.h"
#include "battle/grid/elements/TemporaryEffectElement.h"

namespace quib {

struct HellPhase : BossPhase {
    int id = 0;               // for the author of the level
    int numberOfAttacks = 1;  // lanes at once

    BOOST_DESCRIBE_CLASS(HellPhase, (BossPhase), (id, numberOfAttacks), (), ())
};

class HellContext : public BaseBossContext {
public:
    /// What he did last.
    enum class Pattern { PrepareAttack = 0, Attack = 1 };
    Pattern currentPattern = Pattern::Attack;

    std::vector<glm::ivec2> attackCoords;  // start of each lane, in his row
    bool firstAttack = false;              // the camera has shown it
};

/// Emberfell stands behind his flowerbed and breathes fire down the field.
///
///     last turn        this turn
///     Attack           PrepareAttack: takes a breath, and marks the lanes
///     PrepareAttack    Attack: fire runs down them, row after row; then he calls monsters
///
/// The marks are `attackWidth` columns wide, but the fire only burns the first one of each lane.
///
/// Any hit while he holds his breath cancels the attack: he goes on as after Attack.
class HellBossBehaviour : public BossBehaviour<HellPhase, HellContext, LaserBossBehaviour> {
public:
    void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) override;

    Range bossXAttackRange;          // columns for monsters, and for lanes that aren't aimed at a hero
    int maxAttackCellDistance = 30;  // lanes are one cell longer
    Ref<TemporaryEffectElement> attackCellEffect;   // in each cell that the fire reaches
    float attackEffectPropagationInterval = 0.05f;  // seconds from row to row

    // Where monsters come: so many rows above the hero who is farther away, and below him.
    Range playerSpawnDistance;
    int spawnBossMinYDistance = 8;

    AnimationEffect prepareAttack;
    AnimationPair prepareIdle;
    AnimationEffect attack;
    AnimationPair tiredIdle;  // after an attack

    // Before his first attack, the camera shows him and then moves here.
    glm::ivec2 firstAttackEndTravelingGridCoords{0};
    float firstAttackZoom = 16;

protected:
    using Pattern = HellContext::Pattern;

    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<HellContext> context, HellPhase phase) override;
    glm::ivec2 GetRandomSpawnCoords(BossElement& boss, BaseBossContext& context) override;

private:
    Routine PrepareAttack(Ref<BossElement> boss, std::shared_ptr<HellContext> context, int numberOfAttacks);
    Routine Attack(Ref<BossElement> boss, std::shared_ptr<HellContext> context);
    Routine ShowFirstAttack(Ref<BossElement> boss) const;
    Routine SpreadFire(Ref<BossElement> boss, std::vector<glm::ivec2> lanes) const;
    void ResetAttack(BossElement& boss, HellContext& context) const;
    std::vector<int> ChooseColumns(int count) const;

    BOOST_DESCRIBE_CLASS(HellBossBehaviour, (BossBehaviour),
                         (bossXAttackRange, maxAttackCellDistance, attackCellEffect,
                          attackEffectPropagationInterval, playerSpawnDistance, spawnBossMinYDistance,
                          prepareAttack, prepareIdle, attack, tiredIdle, firstAttackEndTravelingGridCoords,
                          firstAttackZoom),
                         (), ())
};

}  // namespace quib
