#pragma once

#include "battle/grid/field/CellElement.h"
#include "battle/grid/hitpoints/HitpointsContainer.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

namespace quib {

/// Shows how many hitpoints the element above it has left, as soon as some are missing, and behind them what
/// its shield will hold. What the heroes are about to take of both blinks.
class HitpointsBar : public Component {
protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void HitpointsChanged(const HitpointsEventArgs& change);
    void UIVisibleChanged(CellElement&, bool) { Update(); }
    void Update();

    Ref<Object> bar;
    Ref<Object> filling, shieldFilling;
    Ref<SpriteRenderer> going;  // behind them

    Ref<CellElement> element;
    int plannedDamage = 0, plannedOfShield = 0;
    int shieldHitpoints = 0;  // as it shows them

    BOOST_DESCRIBE_CLASS(HitpointsBar, (Component), (), (), (bar, filling, shieldFilling, going))
};

}  // namespace quib
