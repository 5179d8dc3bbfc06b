/*
 * Adds up frame time and destroys its owner in the frame that reaches the limit.
 */
#include "battle/grid/elements/TemporaryEffectElement.h"

#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(TemporaryEffectElement)

void TemporaryEffectElement::OnEnabled() {
    CellElement::OnEnabled();
    // An element that is enabled again gets its full time.
    timestamp = 0;
}

void TemporaryEffectElement::OnFrame() {
    timestamp += World::Current().time.Delta();
    if (timestamp >= timeBeforeDestroy) Owner().Destroy();
}

}  // namespace quib
