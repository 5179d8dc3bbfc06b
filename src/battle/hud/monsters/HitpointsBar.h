#pragma once

#include "battle/grid/elements/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

struct HitpointsEventArgs;
class ShieldBuff;

/// Shows how many hitpoints the element above it has left, as soon as some are missing. As long as a shield
/// takes the blows, it shows that.
class HitpointsBar : public Component {
protected:
    void OnEnabled() override;

private:
    void HitpointsChanged(const HitpointsEventArgs&) { Update(); }
    void UIVisibleChanged(CellElement&, bool) { Update(); }
    void BuffAdded(CellElement&, ElementBuff& buff);
    void BuffExpired(CellElement&, ElementBuff&) { Update(); }
    void ShieldChanged(ShieldBuff&, int) { Update(); }
    const ShieldBuff* Shield() const;
    void Update();

    Ref<Object> bar;
    Ref<Object> filling, shieldFilling;  // the one that shows shrinks
    Ref<CellElement> element;

    BOOST_DESCRIBE_CLASS(HitpointsBar, (Component), (), (), (bar, filling, shieldFilling))
};

}  // namespace quib
