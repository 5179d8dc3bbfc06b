#pragma once

#include "battle/enemies/bosses/BossActions.h"
#include "battle/enemies/bosses/BossBehaviour.h"
#include "core/math/Range.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

class QuandrilTentacleElement;

struct GrimthornPhase : BossPhase {
    // How many rings she strikes.
    int attackDistance = 0;
    int attackStartRange = -1;    // overrides hers, to serve the near or the far; -1: hers
    int spawnAttackDistance = 0;  // rings she strikes while her guests appear

    BOOST_DESCRIBE_CLASS(GrimthornPhase, (BossPhase), (attackDistance, attackStartRange, spawnAttackDistance),
                         (), ())
};

class GrimthornContext : public BaseBossContext {
public:
    /// In steps from `attackCenter`.
    struct Rings {
        int first = 0, count = 0;
    };
    /// What she does in this turn.
    enum class Pattern { None = 0, Spawn = 1, Prepare = 2, Attack = 3, Wait = 4 };
    Pattern currentPattern = Pattern::None;

    std::vector<Ref<QuandrilTentacleElement>> tentacles;
    Rings marked;              // a hit may change her stage meanwhile, but she strikes what she has shown
    bool firstAttack = false;  // its dialogue has been played
};

/// She sits at the head of her table. Rings roll down it, then her arms come up, and hitting those hurts her.
///
///     last turn        this turn
///     None, Wait       Spawn: calls guests; the arms sink
///     Spawn            Prepare: marks the rings, and where the arms will rise
///     Prepare          Attack: strikes ring after ring; the arms rise
///     Attack           Wait, or at once Spawn if she was hurt meanwhile
///
/// A hit makes the arms sink, and the one that took it dies.
class GrimthornBossBehaviour : public BossBehaviour<GrimthornPhase, GrimthornContext> {
public:
    /// Also decides what she does this turn, as it is called first.
    bool EnemyTurnCamera(BossElement& boss) override;
    void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) override;

    glm::ivec2 attackCenter{0};
    int attackStartRange = 0;  // steps from `attackCenter` to the first ring
    int attackDamage = 0;
    DamageType attackDamageType = DamageType::Regular;
    Blocking attackBlocking = Blocking::None;  // cells where something blocks this are spared
    Ref<Tracked> attackSpawn;                  // template or group left in each struck cell; optional
    Effect attackEffect;                       // in each cell
    Range attackDistanceStagger;               // seconds from ring to ring
    Range attackCellStagger;                   // seconds by which a cell lags behind its ring
    AnimationEffect prepare;
    AnimationEffect attack;
    AnimationPair weakIdle;  // while her arms are up
    DialogueReference firstAttack;

    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    using Pattern = GrimthornContext::Pattern;
    using Rings = GrimthornContext::Rings;

    bool Initialize(BossElement& boss, GrimthornContext& context) const override;
    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<GrimthornContext> context,
                   GrimthornPhase phase) override;
    void OnBeforeSpawn(BossElement& boss, BaseBossContext& context) override;
    void OnSpawn(BossElement& boss, BaseBossContext& context) override;

private:
    Routine Prepare(Ref<BossElement> boss, std::shared_ptr<GrimthornContext> context, Rings rings);
    Routine Attack(Ref<BossElement> boss, std::shared_ptr<GrimthornContext> context);
    Routine AttackCoroutine(Ref<BossElement> boss, Rings rings);
    Routine AttackCellCoroutine(Ref<BossElement> boss, Ref<Cell> cell);
    std::vector<Cell*> Band(BossElement& boss, Rings rings) const;
    BossActions::Blow AttackBlow() const { return {attackDamage, attackDamageType}; }

    BOOST_DESCRIBE_CLASS(GrimthornBossBehaviour, (BossBehaviour),
                         (attackCenter, attackStartRange, attackDamage, attackDamageType, attackBlocking,
                          attackSpawn, attackEffect, attackDistanceStagger, attackCellStagger, prepare,
                          attack, weakIdle, firstAttack),
                         (), ())
};

}  // namespace quib
