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

/// Lies in a cell and gives health, steps or power to a hero who passes by, or strikes it. Monsters may cross
/// it, but break it if they stop there.
class PickupElement : public CellElement, public IPickup, public IPowerOrb {
public:
    ElementKind Kinds() const override { return ElementKind::Pickup; }

    bool CanBePickedUp() const override { return !pickedUp; }
    void PickUp(PlayerElement& hero) override;
    /// Destroys it without giving anything. Unbreakable ones only break if forced.
    void Break(bool forceBreak);
    void Break() override { Break(false); }
    bool HoldsPower() const override;
    /// Called when the power is complete: the remaining power flies away, without giving anything.
    static void CleanRemaining();

    Claim ProvisionalPickupLevel() const override;
    bool PickUpProvisionally(CellElement& picker, Claim claim) override;
    void ResetProvisionalPickup(CellElement& picker, Claim claim) override;

    GridTraversal::Cost CalculateTraversingCostInternal(CellElement& traverser, bool willStopInCell) override;
    DamageResult ReceiveAttack(ElementAttack attack) override;

    Ref<Object> container;  // its visible part until it flies off
    Owned<BuffConfiguration> buff;
    bool applyToMainPlayer = false;
    bool unbreakable = false;
    Ref<Object> provisionalEffect;  // while a planned path will collect it
    Ref<Object> targetEffect;       // while a planned attack will
    Ref<Object> wastedEffect;       // instead of both, while it would help nobody
    Effect pickupEffect;
    /// Flies to the counter of power, which only rises when it arrives. None: the counter rises at once.
    Ref<DropEffect> pickupDropEffect;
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
    RoutineHandle StartCollecting(PlayerElement& hero);
    Routine Collect(Ref<PlayerElement> hero);
    Routine FlyAway();
    /// Returns the seconds until the impact.
    float Perform(Effect& effect);
    Routine BreakDown();

    bool pickedUp = false;
    std::vector<ProvisionalPickup> provisional;

    BOOST_DESCRIBE_CLASS(PickupElement, (CellElement),
                         (container, buff, applyToMainPlayer, unbreakable, provisionalEffect, targetEffect,
                          wastedEffect, pickupEffect, pickupDropEffect, breakEffect),
                         (), ())
};

}  // namespace quib
