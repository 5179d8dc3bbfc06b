#pragma once

#include <string>
#include <vector>

#include "battle/grid/hitpoints/RecordedDeath.h"
#include "engine/events/Multicast.h"

namespace quib {

struct HitpointsEventArgs {
    HitpointsContainer& container;
    int hitpointsDelta;
    const ElementAttack& attack;
    DamageResult resultFlags = DamageResult::None;
};

struct HitpointsDepletedEventArgs : HitpointsEventArgs {
    /// The death is delayed. The event is fired again when it happens.
    bool deathLocked;
    Tracked* attackerTemplate;
};

/// The hitpoints of one element, or those shared by a group. Damage and healing go through ChangeHitpoints:
///
/// - OnHitpointsWillChange: listeners may modify the change, as a shield does
/// - the result is clamped between 0 and the maximum, and stored; OnHitpointsChanged
/// - at 0: the element's cell becomes its DeathCell, the DeathLock records the death, then
///   OnHitpointsDepleted, and the lock's OnAnyHitpointsDepleted
///
/// For a probe only the first event is fired. Nothing is stored, but the result is the same.
class HitpointsContainer : public Tracked {
public:
    HitpointsContainer(int hitpoints, int maxHitpoints, CellElement* element = nullptr);

    int Hitpoints() const { return hitpoints; }
    int MaxHitpoints() const { return maxHitpoints; }
    void SetMaxHitpoints(int value);

    /// While the DeathLock is held, nobody can be revived from 0: that logs an error and changes nothing.
    DamageResult ChangeHitpoints(int newHitpoints, const ElementAttack& attack);
    DamageResult Damage(const ElementAttack& attack);
    DamageResult Heal(int amount) { return Damage({.damage = -amount}); }

    Multicast<HitpointsEventArgs&> OnHitpointsWillChange;
    Multicast<const HitpointsEventArgs&> OnHitpointsChanged;
    Multicast<HitpointsContainer&> OnMaxHitpointsChanged;
    Multicast<const HitpointsDepletedEventArgs&> OnHitpointsDepleted;

    /// The owner. Null if the hitpoints are shared by a group.
    CellElement* Element() const { return element.Get(); }
    /// The current members of the group.
    const std::vector<Ref<CellElement>>& GroupElements() const { return groupElements; }
    void AddToGroup(CellElement& member);
    void RemoveFromGroup(CellElement& member);

    /// For the DeathLock: fires the events of a death, which happens now or is delayed.
    void NotifyDepleted(const RecordedDeath& death);

    bool ignoresDeathLock = false;

private:
    void Deplete(int delta, const ElementAttack& attack);

    int hitpoints;
    int maxHitpoints;
    Ref<CellElement> element;
    std::vector<Ref<CellElement>> groupElements;
};

}  // namespace quib
