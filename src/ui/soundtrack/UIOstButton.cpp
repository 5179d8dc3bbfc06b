#include "ui/soundtrack/UIOstButton.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/ui/EventSystem.h"
#include "ui/levels/Beside.h"
#include "ui/navigation/UINavigationSides.h"

namespace quib {

REGISTER_COMPONENT(UIOstButton)

Selectable* UIOstButton::FindSiblingButton(int direction) const {
    return FindBeside<Selectable>(*this, direction, AtTheEnd::GoRound);
}

void UIOstButton::OnMove(MoveEvent& event) {
    const auto beside = [&](const Ref<Selectable>& given) {
        return UINavigationSides::Beside(*this, event.direction, given);
    };
    Selectable* next = nullptr;
    switch (event.direction) {
        case MoveDirection::Left: next = beside(navigateLeft); break;
        case MoveDirection::Right: next = beside(navigateRight); break;
        case MoveDirection::Up: next = FindSiblingButton(-1); break;
        case MoveDirection::Down: next = FindSiblingButton(1); break;
        default: break;
    }
    if (next) World::Current().Part<EventSystem>().Select(&next->Owner());
}

}  // namespace quib
