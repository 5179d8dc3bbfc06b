#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/field/ElementModule.h"
#include "core/collections/PooledList.h"
#include "engine/events/Multicast.h"

namespace quib {

class AlertMark;
class MovingElement;

/// Makes a monster sleep and skip its turns until it is alerted: it sees a hero nearby, another monster wakes
/// it, or other code calls Activate. Monsters without this module are always awake.
///
/// While the player plans, marks show which monsters his plans will wake.
class EnemyProximityDetectionModule : public ElementModule {
public:
    /// Shows the marks of the monsters that the heroes would wake now, and hides all others.
    static void UpdateEnemiesToAlert();
    // For monsters that would notice somebody in this range, and all those they wake. Return their number.
    static int MarkEnemiesInRange(MovingElement& center, int range);
    static int AlertEnemiesInRange(MovingElement& center, int range);

    void RegisterIn(ElementModules& modules) override {
        if (!modules.proximity) modules.proximity = this;
    }

    bool IsAlerted() const { return isAlerted; }
    /// Wakes the monster, and those near it.
    void Activate();
    void Deactivate() { isAlerted = false; }
    /// Fired after the same event of the monsters that it wakes.
    Multicast<> OnAlerted;

    void ActivateAlertMark(bool show);

    /// Whether it notices the hero, or the ghost that stands where he will be. A negative distance means its
    /// own detection distance.
    bool ShouldDetect(MovingElement& hero, int overrideDistance = -1) const;
    /// Whether it wakes the other element.
    bool ShouldActivate(const CellElement& other) const;

    bool startsAwake = false;

    // In steps.
    int gridDetectionDistance = 0;
    int gridInvisibleDetectionDistance = 0;   // for invisible heroes; 0: never
    int gridProximityActivationDistance = 0;  // within which it wakes others; 0: nobody
    bool allSeeing = false;                   // even through walls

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
