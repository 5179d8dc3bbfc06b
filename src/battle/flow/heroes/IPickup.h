#pragma once

#include "core/Engine.h"

namespace quib {

class CellElement;
class PlayerElement;

/// Something that heroes collect when they come beside it. The things of a level implement it, and are of the
/// kind ElementKind::Pickup.
class IPickup {
public:
    /// Nobody has taken it yet.
    virtual bool CanBePickedUp() const = 0;
    /// It looks after itself from now on, and leaves its cell when it is done.
    virtual void PickUp(PlayerElement& hero) = 0;

    /// Plans can claim it: what a movement will collect is no target for an attack any more.
    enum class Claim { None = 0, WithAttack = 1, WithMovement = 2 };
    /// The strongest one.
    virtual Claim ProvisionalPickupLevel() const = 0;
    /// Says whether it can be claimed.
    virtual bool PickUpProvisionally(CellElement& picker, Claim claim) = 0;
    virtual void ResetProvisionalPickup(CellElement& picker, Claim claim) = 0;

protected:
    virtual ~IPickup() = default;
};

}  // namespace quib
