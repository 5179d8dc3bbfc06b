/*
 * Puts a sorting group on the stage as soon as it is enabled.
 */
#include "engine/drawing/SortingGroup.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Stage.h"

namespace engine {

REGISTER_COMPONENT(SortingGroup)

void SortingGroup::OnEnabled() {
    World::Current().Part<Stage>().Add(*this);
}

}  // namespace engine
