#pragma once

#include <limits>
#include <optional>

#include "battle/enemies/elements/EnemyProfile.h"
#include "battle/flow/IWalksInEnemyTurn.h"
#include "battle/grid/elements/IQueuesForEnemyTurn.h"
#include "battle/grid/elements/MovingElement.h"

namespace quib {

/// A monster that walks and attacks. Its profile decides what it does, and this class carries that out in the
/// enemies' phase. Sleeping monsters do nothing.
class EnemyElement : public MovingElement, public IQueuesForEnemyTurn, public IWalksInEnemyTurn {
public:
    ElementKind Kinds() const override {
        return ElementKind::Enemy | (requiredToWin ? ElementKind::RequiredToWin : ElementKind::None);
    }

    /// Its plan for this turn, or a later one.
    const EnemyPatternContext& ProfileCtx() const { return profileCtx; }
    /// Where its walk will end this turn. `nullopt` if it stays.
    std::optional<glm::ivec2> GetPathTarget() const;
    /// The first cell it stood on.
    Cell* StartCell() const { return startCell.Get(); }
    bool IsMoving() const { return isMoving; }
    /// The flag says whether it gave up because others were in the way.
    Multicast<EnemyElement&, bool> OnMovementStop;

    /// Monsters hurt each other only with attacks made for that. Returns Ignored for all others. If it
    /// returns None, the attack may hit, perhaps with less damage.
    static DamageResult HandleFriendlyFire(ElementAttack& attack, int friendlyFireLightDamage);

    /// Makes this behaviour its first choice. Others with the same profile keep theirs.
    void InjectBehaviour(EnemyBehaviour& behaviour, const std::string& reason);
    /// Multiplies its maximum hitpoints, and gives it the difference. Factors of 0 and 1 do nothing.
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
    void KickOut(CellElement& kicker) override;

    int stepsPerTurn = 0;  // 0: can't walk
    Ref<EnemyProfile> enemyProfile;
    bool canBeStunned = true;
    bool requiredToWin = true;
    int movementPriority = 0;  // highest acts first, then the nearest to a hero
    bool othersCanCrossWhileMoving = false;
    bool groupMovement = false;
    bool overtowerSmallEnemies = false;  // minions can stand under it
    int friendlyFireLight = 5;           // most damage that a light attack of another monster does
    bool crushPickups = false;

    // For the behaviours of its profile.

    int turnsWithoutBehaviour = 0;
    float lastSpawnedAt = std::numeric_limits<float>::infinity();

protected:
    void OnAddedToGrid() override;
    void OnAddedToCell() override;
    void OnDisabled() override;
    void OnPathAborted() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

    virtual int DetermineEnemyTurnPriority() const;
    /// For when it is put elsewhere, from where its path doesn't lead on.
    void EndWalk();

    EnemyPatternContext profileCtx;
    int enemyTurnPriority = 0;  // set when it queues for its turn

private:
    void QueueForTurn();
    int StepCost(int node);
    int FindReachablePathIndex();
    float StartMove();
    void StopMove();

    Ref<Cell> startCell;
    std::shared_ptr<EnemyProfile> ownProfile;  // set by InjectBehaviour
    int reachablePathIndex = 0;                // where its walk ends this turn
    bool isMoving = false;                     // until it has arrived or given up
    bool isPlayingMoveAnimation = false;

    BOOST_DESCRIBE_CLASS(EnemyElement, (MovingElement),
                         (stepsPerTurn, enemyProfile, canBeStunned, requiredToWin, movementPriority,
                          othersCanCrossWhileMoving, groupMovement, overtowerSmallEnemies, friendlyFireLight,
                          crushPickups),
                         (), ())
};

}  // namespace quib
