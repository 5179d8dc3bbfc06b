/*
 * Finds the hand among its parents when enabled, and keeps its sign in step with the tool in hand.
 */
#include "app/arena/ArenaToolButton.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(ArenaToolButton)

void ArenaToolButton::OnEnabled() {
    UIButtonBase::OnEnabled();
    hand = Owner().GetInParents<ArenaHand>();
    WhileEnabled(hand->OnToolChanged, &ArenaToolButton::ToolChanged);
    ToolChanged();
}

}  // namespace quib
