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
    /// He doesn't die yet. It is told again when he does.
    bool deathLocked;
    Tracked* attackerTemplate;
};

/// The hitpoints of one element, or those that a group has together. All changes go through ChangeHitpoints:
///
/// - OnHitpointsWillChange: listeners may change the change, as a shield does
/// - it is stored, within 0 and the maximum; OnHitpointsChanged
/// - if none are left: the element's cell becomes its DeathCell, the DeathLock hears of it, then
///   OnHitpointsDepleted, and the lock's OnAnyHitpointsDepleted
///
/// A probe only asks the first ones, stores nothing, and gets the same answer.
class HitpointsContainer : public Tracked {
public:
    HitpointsContainer(int hitpoints, int maxHitpoints, CellElement* element = nullptr);

    int Hitpoints() const { return hitpoints; }
    int MaxHitpoints() const { return maxHitpoints; }
    void SetMaxHitpoints(int value);

    /// Under the DeathLock nobody comes back from 0: that is an error, and he stays dead.
    DamageResult ChangeHitpoints(int newHitpoints, const ElementAttack& attack);
    DamageResult Damage(const ElementAttack& attack);
    DamageResult Heal(int amount) { return Damage({.damage = -amount}); }

    Multicast<HitpointsEventArgs&> OnHitpointsWillChange;
    Multicast<const HitpointsEventArgs&> OnHitpointsChanged;
    Multicast<HitpointsContainer&> OnMaxHitpointsChanged;
    Multicast<const HitpointsDepletedEventArgs&> OnHitpointsDepleted;

    /// Whose they are. None if a group has them.
    CellElement* Element() const { return element.Get(); }
    /// The elements of the group that are there now.
    const std::vector<Ref<CellElement>>& GroupElements() const { return groupElements; }
    void AddToGroup(CellElement& member);
    void RemoveFromGroup(CellElement& member);

    /// For the DeathLock: he dies now, or waits for it.
    void TellDepleted(const RecordedDeath& death);

    bool ignoresDeathLock = false;

private:
    void Deplete(int delta, const ElementAttack& attack);

    int hitpoints;
    int maxHitpoints;
    Ref<CellElement> element;
    std::vector<Ref<CellElement>> groupElements;
};

}  // namespace quib
