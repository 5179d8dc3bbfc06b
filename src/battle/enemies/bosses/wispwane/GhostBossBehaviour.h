#pragma once

#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/enemies/bosses/LaserBossBehaviour.h"
#include "core/math/Range.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

struct GhostBossPhase : BossPhase {
    int id = 0;                   // `bossPhase` of the transmitters that arm her bells again
    int numberOfAttacks = 0;      // lanes
    int triggerNumberForHit = 0;  // rings after which she can be hurt
    int vulnerabilityTurns = 0;   // how many of her turns that lasts
    int moveYOnHit = 0;           // rows she moves up after the hit that begins this stage
    Range bossXAttackRange;       // columns for lanes, minions and monsters

    BOOST_DESCRIBE_CLASS(GhostBossPhase, (BossPhase),
                         (id, numberOfAttacks, triggerNumberForHit, vulnerabilityTurns, moveYOnHit,
                          bossXAttackRange),
                         (), ())
};

class GhostBossContext : public BaseBossContext {
public:
    /// What she did last.
    enum class Pattern { Spawn, PrepareAttack, Attack, Vulnerable };
    Pattern currentPattern = Pattern::Attack;

    std::vector<int> attackColumns;  // start of each marked lane
    int triggerThisPhase = 0;        // rings so far
    int vulnerabilityTurns = 0;      // turns for which she has been vulnerable
    bool firstVulnerable = false;    // its dialogue has been played
};

/// She bars the way up, and nothing hurts her until enough bells have rung. A hit ends that, and she moves
/// on.
///
///     last step        this turn
///     Attack           minions; Spawn: calls monsters
///     Spawn            minions; PrepareAttack: marks lanes, of which some cover heroes
///     PrepareAttack    Attack: strikes them; minions
///     Vulnerable       nothing, for some turns; then as after Attack, and the bells can be rung again
///
/// After enough rings she is Vulnerable, after a hit she goes on as after Attack. Either one cancels the
/// lanes she has marked.
class GhostBossBehaviour : public BossBehaviour<GhostBossPhase, GhostBossContext, LaserBossBehaviour> {
public:
    bool BossVulnerable(const BossElement& boss) const;
    /// A bell has rung. After enough of them she becomes vulnerable.
    Routine ReceiveTrigger(Ref<BossElement> boss) override;
    /// Called after a hit.
    void ResetPhase(BossElement& boss) const;
    /// Moves her to her next place.
    Routine Move(Ref<BossElement> boss);

    Range bossYAttackRange;                 // rows from her to the end of a lane without a hero
    Ref<CellElement> attackCellEffect;      // at the end of each lane
    int spawnBossMaxYDistance = 18;         // monsters appear at most this many rows below her
    int minionsSpawnFrontBossDistance = 2;  // rows in front of her, as for IterateLanes
    Ref<Tracked> minionElement;             // template or group
    AnimationPair prepareAttackIdle;
    AnimationEffect attack;
    float attackDelayHit = 0.6f;  // seconds after attackCellEffect
    AnimationEffect moving;
    AnimationEffect startVulnerable;
    AnimationPair vulnerableIdle;
    DialogueReference firstVulnerable;

    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    using Pattern = GhostBossContext::Pattern;

    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context,
                   GhostBossPhase phase) override;
    glm::ivec2 GetRandomSpawnCoords(BossElement& boss, BaseBossContext& context) override;

private:
    Routine SpawnMinions(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context);
    void PlaceMinions(BossElement& boss, GhostBossContext& context, CellElement& minion);

    void PrepareAttack(BossElement& boss, GhostBossContext& context, const GhostBossPhase& phase) const;
    std::vector<int> ChooseColumns(const GhostBossPhase& phase) const;
    Routine Attack(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context);
    glm::ivec2 FindTarget(const BossElement& boss, int column) const;

    Routine DoVulnerable(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context);
    Routine UndoVulnerable(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context, int phaseId);

    BOOST_DESCRIBE_CLASS(GhostBossBehaviour, (BossBehaviour),
                         (bossYAttackRange, attackCellEffect, spawnBossMaxYDistance,
                          minionsSpawnFrontBossDistance, minionElement, prepareAttackIdle, attack,
                          attackDelayHit, moving, startVulnerable, vulnerableIdle, firstVulnerable),
                         (), ())
};

}  // namespace quib
