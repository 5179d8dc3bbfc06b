#pragma once

#include "battle/elements/hazards/HeroWatch.h"
#include "battle/grid/modules/AnimationEffect.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/traversal/LineOfFire.h"

namespace quib {

/// Shoots straight ahead along three lanes, up to whatever stops a massive attack. It arms itself when a hero
/// plans to stop there, marks everything it will hit, and fires in the monsters' turn: at monsters, too. It
/// covers 3 × 3 cells, with its own at the lower left.
class TurretElement : public CellElement, public IHasNeeds {
public:
    ElementKind Kinds() const override { return ElementKind::Turret; }
    int EnemyTurnPriority() const override { return enemyTurnPriority; }
    bool WillAttackPlayer() const override { return !heroesInRange.empty(); }
    /// The nearest hero in range, and Quib if both are equally near.
    CellElement* TargetPlayer() const override;
    Routine EnemyTurn() override;
    void ReportNeeds(LevelNeeds& needs) const override;

    std::optional<glm::ivec2> EffectCoords() const override;
    glm::ivec2 EffectDirection() const override { return direction; }

    glm::ivec2 direction{0, 1};
    int damage = 0;
    AnimationEffect attack;
    std::vector<Ref<Object>> atkFX;  // where it hits, a random one of these
    float stagger = 0;               // seconds between two rows
    int enemyTurnPriority = 0;

protected:
    void OnAddedToGrid() override;
    void OnWillRemoveFromGrid() override;

private:
    PooledList<Cell*> CellsInRange();
    bool IsBehindDoor() const;

    void PhaseChanged(Phase from, Phase to);
    void PlanChanged(PlayerElement& hero);
    void VisibilityChanged(MovingElement& hero);
    void QueueForTurn();
    void UpdateMarks();
    void MarkLine();
    void ShowImpact(const LineOfFire::Row& row, int distance);

    HeroWatch heroes;
    std::vector<Ref<PlayerElement>> heroesInRange;
    bool willActivate = false;

    BOOST_DESCRIBE_CLASS(TurretElement, (CellElement),
                         (direction, damage, attack, atkFX, stagger, enemyTurnPriority), (), ())
};

}  // namespace quib
