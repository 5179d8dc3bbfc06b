#pragma once

#include <memory>
#include <set>

#include "battle/flow/heroes/CharacterGhost.h"
#include "battle/flow/heroes/HeroPair.h"
#include "battle/flow/heroes/HeroPlan.h"
#include "battle/flow/heroes/PlayerGamepadMovement.h"
#include "battle/flow/heroes/PlayerTouchMovement.h"
#include "battle/flow/heroes/Profile.h"
#include "battle/flow/patterns/ActionPatternContext.h"
#include "battle/grid/elements/MovingElement.h"
#include "core/collections/PooledList.h"

namespace quib {

/// What the player can't do with a hero.
enum class PlayerLocking {
    None = 0,
    Rotation = 1,
    Movement = 2,
    Controls = Rotation | Movement,
    Selection = 4,
    All = Controls | Selection,
    ResetBeforePlayerTurn = 1024,  // the lock only lasts until the next turn
    NoAutomaticDeselect = 2048,    // a selected hero stays selected
};
BOOST_DESCRIBE_ENUM(PlayerLocking, None, Rotation, Movement, Controls, Selection, All, ResetBeforePlayerTurn,
                    NoAutomaticDeselect)
constexpr void IsSetOfFlags(PlayerLocking) {}

/// One of the two heroes of a battle. While the player plans, he gets a path and an attack; then the battle
/// tells him to carry out both. What the two heroes do together is up to the HeroPair.
class PlayerElement : public MovingElement {
public:
    bool IsQuib() const { return playerProfile && playerProfile->name == PlayerProfile::QuibProfileName; }
    ElementKind Kinds() const override { return ElementKind::Player; }

    // The plan for this turn.

    HeroPlan plan{*this};
    PlayerTouchMovement touch{*this};
    PlayerGamepadMovement gamepad{*this};
    /// The path, the attack, or what can be planned has changed.
    Multicast<PlayerElement&> OnPlannedMoveChanged;
    /// Drops the whole plan.
    void ResetMovement();
    /// Shows that he can't enter this cell next to him or his ghost, and why.
    void Refuse(glm::ivec2 coords);
    /// Shows that a lesson forbids this for now.
    void RefuseAsLocked();
    CharacterGhost* Ghost() const override { return ghostInstance.Get(); }
    glm::ivec2 GhostOrOwnDirection() override;

    /// Null if he won't attack.
    const std::shared_ptr<ActionPattern::Context>& Attack() const { return attack; }
    ActionPatternType PlannedAttack() const {
        return attack ? attack->pattern->patternType : ActionPatternType::Solo;
    }
    bool WillDoCombinationAttack() const { return PlannedAttack() != ActionPatternType::Solo; }
    bool IsReadyToAttack() const { return attack && attack->HasAttackPlanned(); }
    void DropAttack();

    /// The attacks he can't use now, for whatever reason.
    ActionPatternMask DisabledAttacks() const { return disabledAttacks; }
    void DisableAttacks(const Tracked& because, ActionPatternMask patterns) override;

    // Carrying out his turn.

    Routine Move();
    Routine CarryOutAttack();
    Multicast<PlayerElement&, const std::shared_ptr<ActionPattern::Context>&> AfterAttack;

    // What the player can do with him.

    PlayerLocking Lock() const { return lock; }
    void SetLock(PlayerLocking value);
    Multicast<PlayerElement&> OnLockChanged;
    bool CanBeSelected() const;
    Multicast<PlayerElement&> OnCanBeSelectedChanged;
    bool HasBeenSelected() const { return hasBeenSelected; }  // this turn

    // Called by the BattleCommander.

    void OnSelected();
    void OnDeselected();
    /// Enlarges the hero, or his ghost, if he is selected.
    void ShowSelection();

    // Called by the HeroPair and the plan.

    void UpdateAttacksDisabled();
    void ChooseAttack();
    /// The elements that the chosen attack would hit.
    std::set<const CellElement*> FindStruck() const;
    std::set<const CellElement*> FindStruckWith(std::shared_ptr<ActionPattern::Context> other);
    void MarkAttack();
    /// Called when the other hero leads a joint attack: he faces the same direction, and turns back later.
    void SetDirectionFromCombo(glm::ivec2 comboDirection);
    void UndoDirectionFromCombo();
    /// Where he looks when he attacks alone.
    glm::ivec2 SoloDirection() {
        return soloDirection != glm::ivec2(0) ? soloDirection : GhostOrOwnDirection();
    }
    /// Called when the player has turned him himself.
    void KeepDirection(glm::ivec2 direction) { soloDirection = direction; }
    HeroDirections Directions() const { return {Direction(), plan.Direction(), soloDirection}; }
    void SetDirections(const HeroDirections& directions);
    /// Called when his path changes, so the two may no longer stand together.
    void ForgetCombination();
    /// In the cell and all eight around it.
    PooledList<Ref<IPickup>> PickupsAround(const Cell& cell) const;

    // Costs and blocking.

    bool CanTraverseCell(Cell& cell, bool willStopInCell = true) override {
        return !CostForTraversingCell(cell, willStopInCell).IsClosed();
    }
    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking BlockingForElement(CellElement& element, DamageType damageType) override;
    Blocking IsTarget(CellElement& element, Blocking whatItBlocks) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;
    bool ShouldShowTargetMark(const CellMark& mark) const override;
    void KickOut(CellElement& kicker) override;
    Routine OnTraverseCell(Ref<Cell> cell) override;

    struct StepSoundPair {
        Ref<SoundDef> regular;
        Ref<SoundDef> bonus;  // for steps from the buff

        BOOST_DESCRIBE_CLASS(StepSoundPair, (), (regular, bonus), (), ())
    };

    int stepsPerTurn = 0;
    Ref<PlayerProfile> playerProfile;
    Ref<CharacterGhost> ghost;  // a template
    AnimationPair selectAnimation;
    float selectedVisualScale = 1.1f;
    AnimationEffect pathBlockedEffect;
    StepSoundPair stepSounds;
    StepSoundPair stepBackSounds;
    Ref<SoundDef> refusalSound;
    Ref<Object> refusalMark;  // a template, shown on the obstacle
    float stepSemitoneIncrease = 0;
    float bonusStepSemitoneIncrease = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;
    bool ShouldAbortPath() const override { return MovingElement::ShouldAbortPath() || IsDepleted(); }
    Routine OnPathEnterCell(Ref<Cell> target, bool isLastCell) override;
    void OnPathAborted() override;
    Routine OnPathBlocked(Ref<Cell> blockingCell, int pathIndex) override;

private:
    void ShakeHead();
    struct AttackLock {
        Ref<const Tracked> because;
        ActionPatternMask patterns;
    };

    void PhaseWillChange(Phase from, Phase to);
    void PhaseChanged(Phase from, Phase to);
    void SetCanBeSelectedInPhase(bool value);
    void VisibilityMayHaveChanged(MovingElement&);
    void MakeGhost();
    void PickupOrbs(const Cell& cell);
    void LookTo(glm::ivec2 direction);
    void UpdateIdleAnimations();
    void UpdateAttackMarkAlpha();
    Routine SpendSpecialCharge();
    Routine ActBeforeEnemyAttacks();

    Ref<CharacterGhost> ghostInstance;
    std::shared_ptr<ActionPattern::Context> attack;
    std::vector<AttackLock> attackLocks;
    ActionPatternMask disabledAttacks = ActionPatternMask::None;
    glm::ivec2 soloDirection{0};  // before a joint attack turned him; (0, 0) if it didn't
    std::optional<int> pathBlockedAt;
    PlayerLocking lock = PlayerLocking::None;
    bool canBeSelectedInPhase = true;
    bool hasBeenSelected = false;

    BOOST_DESCRIBE_CLASS(PlayerElement, (MovingElement),
                         (stepsPerTurn, playerProfile, ghost, selectAnimation, selectedVisualScale,
                          pathBlockedEffect, stepSounds, stepBackSounds, refusalSound, refusalMark,
                          stepSemitoneIncrease, bonusStepSemitoneIncrease),
                         (), ())
};

}  // namespace quib
