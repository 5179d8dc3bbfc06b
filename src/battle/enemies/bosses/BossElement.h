#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "battle/enemies/bosses/BaseBossContext.h"
#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/needs/IHasNeeds.h"

namespace quib {

class BaseBossBehaviour;
class BossPartElement;

/// A boss on the grid: which hits count, his parts, and the current stage of the fight. His behaviour decides
/// what he does, and keeps its state in the context.
class BossElement : public EnemyElement, public IHasNeeds {
public:
    /// The boss of the current battle, or null.
    static BossElement* Main();

    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::Boss; }

    /// Null before the level has started.
    BaseBossBehaviour* BossBehaviour() const;
    std::shared_ptr<BaseBossContext> bossContext;  // state of his behaviour

    /// Index into the stages of his behaviour; -1 before the first one.
    int CurrentBossPhase() const { return currentBossPhase; }
    void SetCurrentBossPhase(int value);
    Multicast<BossElement&, int> OnBossPhaseChanged;

    // The parts that were there when the level started. Their names are case-insensitive.

    const std::vector<Ref<BossPartElement>>& Parts() const { return parts; }
    /// Null if there is no such part.
    BossPartElement* GetBossPart(std::string_view name) const;
    std::vector<Ref<BossPartElement>> GetBossParts(std::string_view name) const;

    /// Whether he has lost hitpoints since the last planning phase.
    bool WasDamagedThisRound() const { return damagedThisRound; }
    DamageResult ReceiveAttack(ElementAttack attack) override;
    /// Whether such blows have no effect on him at the moment.
    virtual bool Ignores(const ElementAttack& attack) const;
    /// Shows that a hero's blow on him, or on one of his parts, had no effect. Blows by others show nothing.
    void ShrugOff(CellElement& struck, const ElementAttack& attack);

    /// A signal from a switch of the level, sent through a BossSignalTransmitterElement.
    virtual Routine ReceiveTrigger(bool /*value*/, Ref<CellElement> /*sender*/) { return {}; }

    /// Moves him straight to the target, through whatever is in the way. For dialogues. Speed 0 means his
    /// own.
    Routine MoveBoss(glm::ivec2 target, float speed);
    /// The same along any path.
    Routine MovePathUnchecked(std::vector<glm::ivec2> path, float speed = 0) {
        return MoveAlongPath(std::move(path), speed);
    }
    bool MoveEnemyTurnCamera() override;
    void ReportNeeds(LevelNeeds& needs) const override;
    /// The middle one of his cells.
    std::optional<glm::ivec2> EffectCoords() const override;

    bool damagedByRegularType = false;
    DamageType damagedByTypes = DamageType::Regular;  // other damage types that hurt him; he ignores the rest
    bool damageOncePerRound = false;
    int fixReceivedDamage = 0;  // damage of every hit; 0: that of the attack
    AnimationEffect shrugOff;   // when a blow has no effect

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;

    /// Runs before the traps act, once for each hit that has hurt him this turn. Fires the triggers of his
    /// current stage, one after the other.
    virtual Routine ReactToDamage();
    /// Called before each of these triggers fires.
    virtual void OnPhaseTrigger() {}

private:
    DamageResult TakeDamage(ElementAttack attack);
    void PhaseChanged(Phase from, Phase to);
    void StartLevel();
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    void KillParts(const ElementAttack& attack);
    Routine BeforeTraps();

    int currentBossPhase = -1;
    std::vector<Ref<BossPartElement>> parts;
    bool damagedThisRound = false;
    float shruggedOffAt = -1;  // one blow may hit several of his cells

    BOOST_DESCRIBE_CLASS(BossElement, (EnemyElement),
                         (damagedByRegularType, damagedByTypes, damageOncePerRound, fixReceivedDamage,
                          shrugOff),
                         (), ())
};

}  // namespace quib
