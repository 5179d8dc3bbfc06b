#pragma once

#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/enemies/bosses/LaserBossBehaviour.h"

namespace quib {

struct VornPhase : BossPhase {
    bool spawnAndPrepare = false;  // she calls monsters and aims in the same turn

    BOOST_DESCRIBE_CLASS(VornPhase, (BossPhase), (spawnAndPrepare), (), ())
};

class VornContext : public BaseBossContext {
public:
    /// What she did last.
    enum class Pattern { None = 0, Spawn = 1, MoveAndPrepare = 2, Attack = 3 };
    Pattern currentPattern = Pattern::None;

    // Each claw keeps its distance from the head, in columns.
    Ref<BossPartElement> leftClaw, rightClaw;
    int leftClawOffset = 0, rightClawOffset = 0;
};

/// A head and two claws that slide along the upper edge.
///
///     last step        this turn                             a hit before the next one
///     None, Spawn      MoveAndPrepare                        spoils her aim: she goes on as after Attack
///     MoveAndPrepare   Attack: strikes the marked lanes
///     Attack           Spawn, later also MoveAndPrepare
///
/// She aims at the hero who stands farthest to the right.
class VornBossBehaviour : public BossBehaviour<VornPhase, VornContext, LaserBossBehaviour> {
public:
    void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) override;

    std::string leftClawName, rightClawName;
    Range movementRange;  // columns where the head can stop
    // Overlap between the move of one part and that of the next, as a share of the travel time.
    float moveHeadOverlap = 0;
    float moveClawOverlap = 0;
    AnimationEffect prepareAttack;
    AnimationPair prepareIdle;
    AnimationEffect attack;
    Effect strikeEffect;  // in each cell of the lanes
    AnimationPair tiredIdle;
    AnimationEffect clawPhaseEffect;  // of each claw, together with the `phaseEffect` of the head

    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    using Pattern = VornContext::Pattern;

    bool Initialize(BossElement& boss, VornContext& context) const override;
    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<VornContext> context, VornPhase phase) override;
    void OnBeforeSpawn(BossElement& boss, BaseBossContext& context) override;

private:
    enum class Mood { Calm, Aiming, Tired };
    void ShowMood(BossElement& boss, const VornContext& context, Mood mood) const;

    Routine MoveAndPrepare(Ref<BossElement> boss, std::shared_ptr<VornContext> context);
    Routine Attack(Ref<BossElement> boss, std::shared_ptr<VornContext> context);
    int ChooseColumn(const BossElement& boss) const;
    Routine MoveTo(Ref<BossElement> boss, std::shared_ptr<VornContext> context, int column);
    std::vector<Cell*> Lanes(const BossElement& boss) const;

    BOOST_DESCRIBE_CLASS(VornBossBehaviour, (BossBehaviour),
                         (leftClawName, rightClawName, movementRange, moveHeadOverlap, moveClawOverlap,
                          prepareAttack, prepareIdle, attack, strikeEffect, tiredIdle, clawPhaseEffect),
                         (), ())
};

}  // namespace quib
