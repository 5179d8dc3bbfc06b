#pragma once

#include "battle/enemies/bosses/BossActions.h"
#include "battle/enemies/bosses/BossBehaviour.h"
#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/glitches/GlitchElement.h"
#include "core/math/Range.h"
#include "game/catalog/DialogueReference.h"

namespace quib {

struct DuskvanePhase : BossPhase {
    int cloneCount = 0;
    int layoversWhenHiding = 0;  // detours of each hider
    Range hideSpeed;
    std::vector<Ref<GlitchElement>> glitches;  // templates; each hider gets a random one
    int attackSize = 0;                        // radius of each strike, in steps
    int attacksPerPartition = 0;
    int maxHiddenRounds = 6;  // then he comes out by himself

    BOOST_DESCRIBE_CLASS(DuskvanePhase, (BossPhase),
                         (cloneCount, layoversWhenHiding, hideSpeed, glitches, attackSize,
                          attacksPerPartition, maxHiddenRounds),
                         (), ())
};

class DuskvaneContext : public BaseBossContext {
public:
    /// What he did last, or what happened to him.
    enum class Pattern {
        Start = 0,
        Spawn = 1,
        Prepare = 2,
        Attack = 3,
        Dizzy = 4,
        Damaged = 5,
        PrepareCounter = 6,
        Timeout = 7
    };
    Pattern currentPattern = Pattern::Start;
    bool IsHiddenPattern() const {
        return Pattern::Spawn <= currentPattern && currentPattern <= Pattern::Attack;
    }

    std::vector<glm::ivec2> destinations;           // he and his clones hide near these
    std::vector<Ref<BossPartElement>> clones;       // inactive ones are waiting to be reused
    std::vector<Ref<GlitchElement>> cloneGlitches;  // including his own
    Ref<GlitchElement> foundIn;                     // his own, once it is opened
    int hiddenRounds = 0;
    int dizzyRemainingRounds = 0;
    std::vector<Ref<Cell>> attackLocations;  // the marked cells

    // Dialogues that have been played.
    bool bossFirstHide = false;
    bool bossFirstStunned = false;
    bool bossFirstCounterAttack = false;
};

/// He and his clones hide under glitches, far from the heroes. Opening his glitch reveals him, and then he
/// can be hurt once.
///
///     last step        this turn
///     Start            spins, hides
///     Spawn            Prepare: marks cells all over the field
///     Prepare          Attack: strikes them
///     Attack           Spawn: calls monsters
///     Dizzy            nothing, for some turns; then PrepareCounter: marks the cells around him
///     PrepareCounter   spins, hides, calls monsters
///     Damaged          hides, calls monsters
///     Timeout          spins, hides, calls monsters
///
/// Being found makes him Dizzy, being hit Damaged. If nobody finds him in time he comes out (Timeout), but
/// not before he has struck the marked cells.
class DuskvaneBossBehaviour : public BossBehaviour<DuskvanePhase, DuskvaneContext> {
public:
    void OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) override;

    Ref<BossPartElement> cloneTemplate;
    int hideAreaSize = 0;  // in steps around a destination, which itself stays free; at least 1
    int dizzyRounds = 1;

    // While hidden, he strikes `attacksPerPartition` places in each square of this region.
    glm::ivec2 attackAreaMin{0}, attackAreaMax{0};
    int attackPartitionSize = 1;  // cells along the side of a square
    Range attackStagger;          // seconds from one cell to the next
    int attackDamage = 0;
    DamageType attackDamageType = DamageType::Regular;

    // While visible, he spins and strikes everything around him.
    int counterSize = 0;  // in steps
    int counterDamage = 0;
    DamageType counterDamageType = DamageType::Regular;
    Range counterDistanceStagger;  // seconds from one ring to the next
    Range counterCellStagger;      // extra delay of each cell

    AnimationEffect hide;
    AnimationPair hiddenIdle;
    AnimationPair giveaway;  // of his glitch, if nobody has found him after two turns
    AnimationEffect reveal;
    AnimationPair dizzyIdle;
    AnimationEffect counter;
    Effect counterEffect;  // in each struck cell, like attackEffect
    Effect attackEffect;

    DialogueReference bossFirstHide, bossFirstStunned, bossFirstCounterAttack;

    void ReportNeeds(LevelNeeds& needs) const override;

protected:
    using Pattern = DuskvaneContext::Pattern;

    bool Initialize(BossElement& boss, DuskvaneContext& context) const override;
    Routine DoStep(Ref<BossElement> boss, std::shared_ptr<DuskvaneContext> context,
                   DuskvanePhase phase) override;
    std::optional<glm::ivec2> EndCameraCoords(const BossElement& boss) const override;
    void OnSpawn(BossElement& boss, BaseBossContext& context) override;

private:
    void FocusOnBoss(const BossElement& boss) const;  // before a dialogue

    // Hiding; in DuskvaneHiding.cpp.

    Routine Hide(Ref<BossElement> boss, std::shared_ptr<DuskvaneContext> context, DuskvanePhase phase);
    /// Cells for `count` hiders. Empty if there is no room.
    std::vector<glm::ivec2> ChooseHidingPlaces(BossElement& boss, const DuskvaneContext& context,
                                               int count) const;
    BossPartElement& GetOrCreateClone(BossElement& boss, DuskvaneContext& context) const;
    Routine MoveAndGlitch(std::shared_ptr<DuskvaneContext> context, Ref<MovingElement> mover,
                          glm::ivec2 coords, DuskvanePhase phase);
    void OnGlitchCellChanged(Cell* oldCell, std::span<const Ref<Cell>> oldAdditionalCells,
                             CellElement& element);
    void ShowGiveaway(const BossElement& boss, const DuskvaneContext& context) const;
    /// `found` is the glitch in which he was found; null if he comes out by himself.
    void Reveal(BossElement& boss, DuskvaneContext& context, GlitchElement* found);
    Routine OnBossFirstStunned(Ref<BossElement> boss);

    // Striking; in DuskvaneAttacks.cpp.

    void Prepare(BossElement& boss, DuskvaneContext& context, const DuskvanePhase& phase) const;
    Routine Attack(Ref<BossElement> boss, std::shared_ptr<DuskvaneContext> context);
    void PrepareCounter(BossElement& boss) const;
    Routine AttackCounter(Ref<BossElement> boss);
    Routine CounterAtOnce(Ref<BossElement> boss);
    Routine AttackCounterCoroutine(Ref<BossElement> boss);

    BOOST_DESCRIBE_CLASS(DuskvaneBossBehaviour, (BossBehaviour),
                         (cloneTemplate, hideAreaSize, dizzyRounds, attackAreaMin, attackAreaMax,
                          attackPartitionSize, attackStagger, attackDamage, attackDamageType, counterSize,
                          counterDamage, counterDamageType, counterDistanceStagger, counterCellStagger, hide,
                          hiddenIdle, giveaway, reveal, dizzyIdle, counter, counterEffect, attackEffect,
                          bossFirstHide, bossFirstStunned, bossFirstCounterAttack),
                         (), ())
};

}  // namespace quib
