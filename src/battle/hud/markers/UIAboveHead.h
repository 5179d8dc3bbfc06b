#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Component.h"

namespace quib {

struct HitpointsDepletedEventArgs;
class UIAboveHeadElement;

/// A row of signs above the head of an element. Each sign says whether it is wanted, and the row shows those
/// side by side.
class UIAboveHead : public Component {
public:
    static constexpr int order = -1;  // before its signs, which need it

    /// Null if it isn't above an element.
    CellElement* Target() const { return target.Get(); }
    bool AnyElementsVisible() const { return anyElementsVisible; }
    /// The width of what is shown.
    float Width() const { return shownWidth; }
    void Layout();

protected:
    void OnEnabled() override;

private:
    void MarkerChanged(UIAboveHeadElement&) { Layout(); }
    void VisibilityChanged(CellElement&, bool) { Layout(); }
    void TargetDied(const HitpointsDepletedEventArgs&) { Start(HideAfterDeath()); }
    Routine HideAfterDeath();

    std::vector<Ref<UIAboveHeadElement>> elements;  // from left to right
    float spacing = 0.1f;
    float hideAfterDeath = 0.2f;

    Ref<CellElement> target;
    bool anyElementsVisible = false;
    float shownWidth = 0;

    BOOST_DESCRIBE_CLASS(UIAboveHead, (Component), (), (), (elements, spacing, hideAfterDeath))
};

}  // namespace quib
