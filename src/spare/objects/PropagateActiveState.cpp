/*
 * Switches the listed objects on or off along with this component, skipping empty references.
 */
#include "spare/objects/PropagateActiveState.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(PropagateActiveState)

void PropagateActiveState::SetAllActive(bool value) {
    for (const Ref<Object>& object : objects)
        if (object) object->SetActive(value);
}

}  // namespace quib
