/*
 * Destroys the optional editor visuals as soon as the element is enabled.
 */
#include "battle/grid/elements/DummyElement.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(DummyElement)

void DummyElement::OnEnabled() {
    CellElement::OnEnabled();
    if (editorVisuals) editorVisuals->DestroyNow();
}

}  // namespace quib
