/*
 * Reports a mask that is switched on or off to the canvases as a change of the tree.
 */
#include "engine/ui/UiMask.h"

#include "engine/data/Describe.h"
#include "engine/ui/Canvases.h"

namespace engine {

REGISTER_COMPONENT(UiMask)

void UiMask::OnEnabled() {
    World::Current().Part<Canvases>().TreeChanged();
}

void UiMask::OnDisabled() {
    World::Current().Part<Canvases>().TreeChanged();
}

}  // namespace engine
