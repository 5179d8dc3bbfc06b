/*
 * Goes through all buffs of the element whenever one is added or expires, and takes over the last
 * sign it finds.
 */
#include "battle/hud/markers/UIBuffSign.h"

#include "battle/grid/field/ElementBuff.h"
#include "battle/hud/markers/UIAboveHead.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIBuffSign)

void UIBuffSign::OnEnabled() {
    const UIAboveHead* row = UI();
    CellElement* element = row ? row->Target() : nullptr;
    if (!element) return;
    WhileEnabled(element->OnBuffAdded, &UIBuffSign::BuffsChanged);
    WhileEnabled(element->OnBuffExpired, &UIBuffSign::BuffsChanged);
    // Accounts for buffs that came before the subscription.
    for (const Ref<ElementBuff>& buff : ToPooledList(element->AllBuffs()))
        BuffsChanged(*element, *buff);
}

void UIBuffSign::BuffsChanged(CellElement& element, ElementBuff&) {
    Ref<Sprite> sign;
    for (const Ref<ElementBuff>& buff : element.AllBuffs())
        if (buff && buff->Configuration().sign) sign = buff->Configuration().sign;
    // Without a sign the old picture stays, so it doesn't change while it shrinks away.
    if (sign && picture) picture->sprite = sign;
    SetShouldBeVisible(bool(sign));
}

}  // namespace quib
