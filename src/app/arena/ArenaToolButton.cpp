#include "app/arena/ArenaToolButton.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(ArenaToolButton)

void ArenaToolButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    WhileEnabled(hand->OnToolChanged, &ArenaToolButton::ToolChanged);
    ToolChanged();
}

}  // namespace quib
