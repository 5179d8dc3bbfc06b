#include "ui/navigation/UINavigationSides.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/Selectable.h"

namespace quib {

REGISTER_COMPONENT(UINavigationSides)

void UINavigationSides::OnMove(MoveEvent& event) {
    if (event.direction != MoveDirection::Left && event.direction != MoveDirection::Right) return;
    auto* control = Get<Selectable>();
    Selectable* next = event.direction == MoveDirection::Left ? left.Get() : right.Get();
    if (!next && control) next = FindNearest(*control, event.direction, false);
    if (next) event.next = &next->Owner();
}

}  // namespace quib
