#include "ui/navigation/UINavigationSides.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/Selectable.h"

namespace quib {

REGISTER_COMPONENT(UINavigationSides)

void UINavigationSides::OnMove(MoveEvent& event) {
    if (event.direction != MoveDirection::Left && event.direction != MoveDirection::Right) return;
    const auto& side = event.direction == MoveDirection::Left ? left : right;
    const auto next = std::ranges::find_if(side, [](const Ref<Selectable>& control) {
        return control && control->IsActiveAndEnabled() && control->IsInteractable();
    });
    if (next != side.end()) event.next = &(*next)->Owner();
}

}  // namespace quib
