#pragma once

#include "battle/enemies/drops/IPowerOrb.h"
#include "battle/flow/heroes/IPickup.h"
#include "battle/grid/Phase.h"
#include "battle/grid/field/BuffConfiguration.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/rendering/DropEffect.h"
#include "engine/objects/Object.h"
#include "presentation/effects/Effect.h"

namespace quib {

class PlayerElement;

/// Lies on a cell and gives something to the hero who passes beside it, or strikes it: health, steps, power.
/// Monsters may cross it, but break it if they stop there.
class PickupElement : public CellElement, public IPickup, public IPowerOrb {
public:
    ElementKind Kinds() const override { return ElementKind::Pickup; }

    bool CanBePickedUp() const override { return !pickedUp; }
    void PickUp(PlayerElement& hero) override;
    /// Gives nothing. An unbreakable one stays, unless it is forced.
    void Break(bool forceBreak);
    void Break() override { Break(false); }
    bool HoldsPower() const override;
    /// The power is complete: what else there is of it flies away, and gives nothing any more.
    static void CleanRemaining();

    Claim ProvisionalPickupLevel() const override;
    bool PickUpProvisionally(CellElement& picker, Claim claim) override;
    void ResetProvisionalPickup(CellElement& picker, Claim claim) override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    Ref<Object> container;  // what is seen of it until it flies off
    Owned<BuffConfiguration> buff;
    bool applyToMainPlayer = false;
    bool unbreakable = false;
    Ref<Object> provisionalEffect;  // while a path will collect it
    Ref<Object> targetEffect;       // while an attack will
    Effect pickupEffect;
    Ref<DropEffect>
        pickupDropEffect;  // flies to the counter of power, and gives it only there; none: at once
    Effect breakEffect;

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnAddedToCell() override;
    void OnWillRemoveFromCell() override;

private:
    struct ProvisionalPickup {
        Ref<CellElement> picker;
        Claim claim;

        bool operator==(const ProvisionalPickup&) const = default;
    };

    void ChangeProvisionalPower(int by);
    void UpdateVisuals(Claim before);
    bool IsWasted() const;
    void Marked(CellMark& mark, bool isAdded);
    void ElementAdded(Cell& cell, CellElement& element);
    void CostChanged(Cell& cell, CellElement& element);
    void PhaseChanged(Phase from, Phase to);
    RoutineHandle FlyToCounter();
    Routine Collect(Ref<PlayerElement> hero);
    Routine FlyAway();
    /// Seconds until its impact.
    float Perform(Effect& effect);
    Routine BreakDown();

    bool pickedUp = false;
    std::vector<ProvisionalPickup> provisional;

    BOOST_DESCRIBE_CLASS(PickupElement, (CellElement),
                         (container, buff, applyToMainPlayer, unbreakable, provisionalEffect, targetEffect,
                          pickupEffect, pickupDropEffect, breakEffect),
                         (), ())
};

}  // namespace quib
