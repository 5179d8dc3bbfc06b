#pragma once

#include "core/Engine.h"

namespace quib {

class CellElement;
class PlayerElement;

/// Something that heroes collect when they pass next to it. Implemented by elements of the kind
/// ElementKind::Pickup.
class IPickup {
public:
    /// False once somebody has taken it.
    virtual bool CanBePickedUp() const = 0;
    /// From now on the pickup takes care of itself, and leaves its cell when it is done.
    virtual void PickUp(PlayerElement& hero) = 0;

    /// Plans can claim a pickup. One that will be collected by walking is no longer a target for attacks.
    enum class Claim { None = 0, WithAttack = 1, WithMovement = 2 };
    /// The strongest current claim.
    virtual Claim ProvisionalPickupLevel() const = 0;
    /// False if it can't be claimed.
    virtual bool PickUpProvisionally(CellElement& picker, Claim claim) = 0;
    virtual void ResetProvisionalPickup(CellElement& picker, Claim claim) = 0;

protected:
    virtual ~IPickup() = default;
};

}  // namespace quib
