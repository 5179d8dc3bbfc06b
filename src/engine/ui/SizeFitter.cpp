/*
 * Asks for a layout when enabled, and during it sets its rectangle to the preferred length along
 * each fitted axis.
 */
#include "engine/ui/SizeFitter.h"

#include "engine/data/Describe.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/UiRect.h"

namespace engine {

REGISTER_COMPONENT(SizeFitter)

void SizeFitter::OnEnabled() {
    World::Current().Part<Layouts>().Mark(Owner());
}

void SizeFitter::SetLayout(int axis) {
    if (axis == 0 ? fitsWidth : fitsHeight) Area().SetLength(axis, Layouts::Measure(Owner(), axis).preferred);
}

}  // namespace engine
