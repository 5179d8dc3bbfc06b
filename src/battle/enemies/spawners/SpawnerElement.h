#pragma once

#include "battle/grid/elements/DyingElement.h"
#include "battle/grid/view/AnimationPair.h"
#include "core/math/Range.h"

namespace quib {

enum class Phase;

/// A hole out of which monsters climb, in turn, as long as it is awake and there is room for them. Fractions
/// of a monster are saved for the next turns.
class SpawnerElement : public DyingElement {
public:
    ElementKind Kinds() const override { return ElementKind::Spawner; }
    bool WillAttackPlayer() const override { return ShouldTurnOn() && spawnAccum >= 1; }
    Routine EnemyTurn() override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    bool TurnedOn() const { return turnedOn; }
    /// Spawns the next monster. Null if there is no room for it, or too many of its kind are left.
    CellElement* Spawn();
    CellElement* Spawn(Tracked* templateOrGroup);

    struct SpawnLimit {
        Ref<Tracked> element{};  // an entry of `spawnElements`
        int spawnLimit = 0;      // at once

        BOOST_DESCRIBE_CLASS(SpawnLimit, (), (element, spawnLimit), (), ())
    };
    std::vector<glm::ivec2> spawnOffsets;     // from its cell; the first free one is used
    std::vector<Ref<Tracked>> spawnElements;  // templates or groups; sleepers stay in the way until woken
    Range spawnPerTurn;
    bool spawnWhenTurningOn = true;  // instead of a turn later
    std::vector<SpawnLimit> spawnLimits;
    int friendlyFireLight = 5;  // most damage that a light attack of a monster does
    AnimationPair turnOn, onIdle, turnOff, spawn;

protected:
    void OnEnabled() override;
    void OnAddedToCell() override;
    void OnStruck(const ElementAttack& attack, DamageResult result) override;

    virtual bool ShouldTurnOn() const;
    virtual void TurnOn();
    virtual void TurnOff();

private:
    void QueueForTurn();
    void PhaseChanged(Phase from, Phase to);
    void ShowIdle();
    void Accumulate();
    Cell* FindRoom(CellElement& original) const;

    bool turnedOn = false;
    float spawnAccum = 0;
    float spawnAccumThisTurn = 0;
    int spawnIndex = 0;
    struct LimitedSpawn {
        Ref<Tracked> entry;
        Ref<CellElement> spawned;
    };
    std::vector<LimitedSpawn> trackedSpawns;

    BOOST_DESCRIBE_CLASS(SpawnerElement, (DyingElement),
                         (spawnOffsets, spawnElements, spawnPerTurn, spawnWhenTurningOn, spawnLimits,
                          friendlyFireLight, turnOn, onIdle, turnOff, spawn),
                         (), ())
};

}  // namespace quib
