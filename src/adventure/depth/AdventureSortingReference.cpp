/*
 * Registers the component that gives a picture another sorting position.
 */
#include "adventure/depth/AdventureSortingReference.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(AdventureSortingReference)

}  // namespace quib
