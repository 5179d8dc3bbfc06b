#include "ui/navigation/UINavigationSides.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/Selectable.h"

namespace quib {

REGISTER_COMPONENT(UINavigationSides)

void UINavigationSides::OnMove(MoveEvent& event) {
    if (event.direction != MoveDirection::Left && event.direction != MoveDirection::Right) return;
    auto* control = Get<Selectable>();
    Selectable* next = control ? FindNearest(*control, event.direction, false) : nullptr;
    if (next) event.next = &next->Owner();
}

}  // namespace quib
