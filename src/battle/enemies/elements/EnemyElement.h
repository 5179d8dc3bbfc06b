#pragma once

#include <limits>
#include <optional>

#include "battle/enemies/elements/EnemyProfile.h"
#include "battle/flow/IWalksInEnemyTurn.h"
#include "battle/grid/elements/IQueuesForEnemyTurn.h"
#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// A monster that walks and attacks. Its profile decides what it does; this carries it out, as the enemies'
/// phase asks for it. A sleeping one does nothing.
class EnemyElement : public MovingElement, public IQueuesForEnemyTurn, public IWalksInEnemyTurn {
public:
    ElementKind Kinds() const override {
        return ElementKind::Enemy | (requiredToWin ? ElementKind::RequiredToWin : ElementKind::None);
    }

    /// What it does this turn, or will do.
    const EnemyPatternContext& ProfileCtx() const { return profileCtx; }
    /// Where its walk will end this turn; none if it stays.
    std::optional<glm::ivec2> GetPathTarget() const;
    /// The first one on which it has stood.
    Cell* StartCell() const { return startCell.Get(); }
    bool IsMoving() const { return isMoving; }
    /// Whether it was given up because others were in the way.
    Multicast<EnemyElement&, bool> OnMovementStop;

    /// Monsters hurt each other only with what is made for that. Says None if the attack may hit one; it can
    /// be made weaker.
    static DamageResult HandleFriendlyFire(ElementAttack& attack, int friendlyFireLightDamage);

    /// From now on it tries this before all else. Others with its profile don't.
    void InjectBehaviour(EnemyBehaviour& behaviour, const std::string& reason);
    /// Multiplies its hitpoints, and how many it can have. Nothing happens for 0 and 1.
    void MultiplyLife(float factor, const Ref<Sprite>& sign = {});

    // Its turn.

    int EnemyTurnPriority() const override { return enemyTurnPriority; }
    Routine RolloverEnemyTurn() override;
    bool PrepareMove() override;
    void OnPathsDecided() override;
    void OnStartMove() override;
    NextMove CheckNextMove() override;
    Routine MoveOne() override;
    void OnEnemyWasBlocked() override;
    bool MovesInGroup() const override { return groupMovement; }
    Routine EnemyTurn() override;

    // What it intends.

    bool WillAttackPlayer() const override { return profileCtx.HasAttackThisTurn(); }
    CellElement* TargetPlayer() const override;
    bool WillMove() const override { return profileCtx.HasMovement(); }
    glm::ivec2 MovementTargetCoords() const override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    Blocking IsTarget(CellElement& element, Blocking whatItBlocks) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;
    bool ShouldShowTargetMark(const CellMark& mark) const override;
    void OnStartPush() override;
    void OnEndPush() override;

    int stepsPerTurn = 0;  // 0: it can't walk
    Ref<EnemyProfile> enemyProfile;
    bool canBeStunned = true;
    bool requiredToWin = true;
    int movementPriority = 0;  // the highest acts first; of equals, the nearest
    bool othersCanCrossWhileMoving = false;
    bool groupMovement = false;
    bool overtowerSmallEnemies = false;  // minions can stand below it
    int friendlyFireLight = 5;           // at most, from a light attack of another monster
    bool crushPickups = false;

    // For its profile.

    int turnsWithoutBehaviour = 0;
    float lastSpawnedAt = std::numeric_limits<float>::infinity();

protected:
    void OnAddedToGrid() override;
    void OnAddedToCell() override;
    void OnDisabled() override;
    void OnPathAborted() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

    virtual int DetermineEnemyTurnPriority() const;

    EnemyPatternContext profileCtx;
    int enemyTurnPriority = 0;  // since it has queued

private:
    void QueueForTurn();
    int StepCost(int node);
    int FindReachablePathIndex();
    float StartMove();
    void StopMove();

    Ref<Cell> startCell;
    std::shared_ptr<EnemyProfile> ownProfile;  // if it differs from that of its kind
    int reachablePathIndex = 0;                // to which it will walk this turn
    bool isMoving = false;                     // from its start until it has arrived or given up
    bool isPlayingMoveAnimation = false;

    BOOST_DESCRIBE_CLASS(EnemyElement, (MovingElement),
                         (stepsPerTurn, enemyProfile, canBeStunned, requiredToWin, movementPriority,
                          othersCanCrossWhileMoving, groupMovement, overtowerSmallEnemies, friendlyFireLight,
                          crushPickups),
                         (), ())
};

}  // namespace quib
