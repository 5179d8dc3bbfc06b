#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/field/ElementModule.h"
#include "core/collections/PooledList.h"
#include "engine/events/Multicast.h"

namespace quib {

class AlertMark;
class MovingElement;

/// A monster with this sleeps, and takes no turn until it is alerted: because a hero comes near and it sees
/// him, because another monster wakes it, or because somebody calls Activate. Monsters without it are always
/// awake.
///
/// While the player plans, marks show whom his plans will wake.
class EnemyProximityDetectionModule : public ElementModule {
public:
    /// Shows the marks of those that the heroes would wake now, and hides all others.
    static void UpdateEnemiesToAlert();
    // For monsters that would notice somebody within this range, and all that those wake. Return how many.
    static int MarkEnemiesInRange(MovingElement& center, int range);
    static int AlertEnemiesInRange(MovingElement& center, int range);

    void Introduce(ElementModules& modules) override {
        if (!modules.proximity) modules.proximity = this;
    }

    bool IsAlerted() const { return isAlerted; }
    /// Wakes it, and those near it.
    void Activate();
    void Deactivate() { isAlerted = false; }
    /// After those that it wakes have told the same.
    Multicast<> OnAlerted;

    void ActivateAlertMark(bool show);

    /// Whether it notices the hero, or the ghost that stands where he will be. It does so within its own
    /// distance unless another one is given.
    bool ShouldDetect(MovingElement& hero, int overrideDistance = -1) const;
    /// Whether it wakes the other one.
    bool ShouldActivate(const CellElement& other) const;

    bool startsAwake = false;

    // In steps.
    int gridDetectionDistance = 0;
    int gridInvisibleDetectionDistance = 0;   // for heroes that aren't seen; 0: never
    int gridProximityActivationDistance = 0;  // within which it wakes others; 0: none
    bool allSeeing = false;                   // also through walls

protected:
    void OnModuleEnable() override;
    void OnModuleDisable() override;

private:
    using Modules = PooledList<Ref<EnemyProximityDetectionModule>>;

    static Modules FindEnemiesToAlert(std::initializer_list<MovingElement*> heroes, int overrideDistance);
    void AddWithThoseItWakes(Modules& found);
    bool CanBeWoken() const { return !isAlerted && IsActiveAndEnabled(); }
    bool Sees(const Cell& cell) const;
    void CellChanged(Cell* oldCell, std::span<const Ref<Cell>>, CellElement&);
    void PhaseChanged(Phase from, Phase to);

    bool isAlerted = false;
    Ref<AlertMark> exclamationMark;

    BOOST_DESCRIBE_CLASS(EnemyProximityDetectionModule, (ElementModule),
                         (startsAwake, gridDetectionDistance, gridInvisibleDetectionDistance,
                          gridProximityActivationDistance, allSeeing),
                         (), ())
};

}  // namespace quib
