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

/// A boss on the grid: which hits count, his parts, and the stage that the fight has reached. What he does is
/// in his behaviour, and what he has done so far in its context.
class BossElement : public EnemyElement, public IHasNeeds {
public:
    /// The one of this battle, or none.
    static BossElement* Main();

    ElementKind Kinds() const override { return EnemyElement::Kinds() | ElementKind::Boss; }

    /// None before the level has started.
    BaseBossBehaviour* BossBehaviour() const;
    std::shared_ptr<BaseBossContext> bossContext;  // of that

    /// Index of a stage of his behaviour; -1 before the first one.
    int CurrentBossPhase() const { return currentBossPhase; }
    void SetCurrentBossPhase(int value);
    Multicast<BossElement&, int> OnBossPhaseChanged;

    // Parts that stood there when the level started. Their names are compared without regard to case.

    const std::vector<Ref<BossPartElement>>& Parts() const { return parts; }
    /// None if there is no such part.
    BossPartElement* GetBossPart(std::string_view name) const;
    std::vector<Ref<BossPartElement>> GetBossParts(std::string_view name) const;

    /// Whether a hit has cost him hitpoints since the players planned last.
    bool WasDamagedThisRound() const { return damagedThisRound; }
    DamageResult ReceiveAttack(ElementAttack attack) override;
    /// Shows that a hero's blow on him, or on one of his parts, was in vain. Other blows show nothing.
    void ShrugOff(CellElement& struck, const ElementAttack& attack);

    /// A switch of the level speaks to him, through a BossSignalTransmitterElement.
    virtual Routine ReceiveTrigger(bool /*value*/, Ref<CellElement> /*sender*/) { return {}; }

    /// Straight there, through whatever is in the way; for the level's dialogues. 0 is his own speed.
    Routine MoveBoss(glm::ivec2 target, float speed);
    bool MoveEnemyTurnCamera() override;
    void TellNeeds(LevelNeeds& needs) const override;
    /// In the middle of his cells.
    std::optional<glm::ivec2> EffectCoords() const override;

    bool damagedByRegularType = false;
    DamageType damagedByTypes = DamageType::Regular;  // others that can hurt him; he ignores the rest
    bool damageOncePerRound = false;
    int fixReceivedDamage = 0;  // each hit costs him exactly this much; 0: what it has
    AnimationEffect shrugOff;   // a blow was in vain

protected:
    void OnEnabled() override;
    void OnAddedToGrid() override;

    /// A turn in which he was hurt, before the traps act: the triggers of his new stage go off, one after the
    /// other.
    virtual Routine AnswerDamage();
    /// One of these triggers is about to go off.
    virtual void OnPhaseTrigger() {}

private:
    DamageResult Suffer(ElementAttack attack);
    void PhaseChanged(Phase from, Phase to);
    void StartLevel();
    void HitpointsDepleted(const HitpointsDepletedEventArgs& depletion);
    void KillParts(const ElementAttack& attack);
    Routine BeforeTraps();

    int currentBossPhase = -1;
    std::vector<Ref<BossPartElement>> parts;
    bool damagedThisRound = false;
    float shruggedOffAt = -1;  // one blow may meet several of his cells

    BOOST_DESCRIBE_CLASS(BossElement, (EnemyElement),
                         (damagedByRegularType, damagedByTypes, damageOncePerRound, fixReceivedDamage,
                          shrugOff),
                         (), ())
};

}  // namespace quib
