#pragma once

#include "battle/grid/elements/CellElement.h"
#include "engine/objects/Object.h"

namespace quib {

struct HitpointsEventArgs;

/// Shows how many hitpoints the element above it has left, as soon as some are missing.
class HitpointsBar : public Component {
protected:
    void OnEnabled() override;

private:
    void HitpointsChanged(const HitpointsEventArgs&) { Update(); }
    void Update();

    Ref<Object> bar, filling;  // that one shrinks
    Ref<CellElement> element;

    BOOST_DESCRIBE_CLASS(HitpointsBar, (Component), (), (), (bar, filling))
};

}  // namespace quib
