/*
 * Finds the current house, and matches a collider to its walker; without a house or a walker, the
 * answer is null.
 */
#include "adventure/house/House.h"

#include "core/objects/InstanceOf.h"

namespace quib {

House* House::Main() {
    return InstanceOf<House>().Get();
}

HouseWalker* House::WalkerWith(const Collider& collider) {
    const House* house = Main();
    HouseWalker* walker = house ? house->Walker() : nullptr;
    return walker && walker->IsWalkCollider(collider) ? walker : nullptr;
}

}  // namespace quib
