/*
 * Refuses to spawn an element if the cell already holds one of exactly the same class.
 */
#include "battle/enemies/bosses/emberfell/InvisibleSpawnerHellVegetationElement.h"

#include <algorithm>
#include <typeinfo>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(InvisibleSpawnerHellVegetationElement)

bool InvisibleSpawnerHellVegetationElement::HasRoomFor(CellElement& original) {
    return std::ranges::none_of(MainCell()->Elements(), [&](const Ref<CellElement>& element) {
        const CellElement& other = *element;
        // Compares dynamic types, so a base or derived class counts as different.
        return typeid(other) == typeid(original);
    });
}

}  // namespace quib
