#include "spare/ui/UIStartScrollPosition.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/ScrollView.h"

namespace quib {

REGISTER_COMPONENT(UIStartScrollPosition)

void UIStartScrollPosition::OnEnabled() {
    Start(Place());
}

/// The content may still be laid out in this frame.
Routine UIStartScrollPosition::Place() {
    co_await NextFrame();
    auto* view = Get<ScrollView>();
    if (!view) co_return;
    if (horizontalPosition >= 0) view->SetNormalizedPosition(0, horizontalPosition);
    if (verticalPosition >= 0) view->SetNormalizedPosition(1, verticalPosition);
}

}  // namespace quib
