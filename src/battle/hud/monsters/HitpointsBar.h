#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows the hitpoints that its parent element has left, and next to them those of its shield. It is there
/// from the first loss on, even if the element has healed since. The part that the heroes are about to take
/// blinks.
class HitpointsBar : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void HitpointsChanged(const HitpointsEventArgs& change);
    void UIVisibleChanged(CellElement&, bool) { Update(); }
    void BuffAdded(CellElement& owner, ElementBuff& added);
    void Update();

    Ref<Object> bar;
    Ref<Object> filling, shieldFilling;
    Ref<SpriteRenderer> plannedLoss;  // the blinking part, drawn behind both

    Ref<CellElement> element;
    bool hitpointsActive = false, shieldActive = false;  // whether some have been lost
    int plannedDamage = 0, plannedOfShield = 0;
    int shieldHitpoints = 0, maxHitpoints = 0;  // as last shown

    BOOST_DESCRIBE_CLASS(HitpointsBar, (Component), (), (), (bar, filling, shieldFilling, plannedLoss))
};

}  // namespace quib
