#pragma once

#include <vector>

#include "battle/grid/field/CellElement.h"
#include "engine/objects/Component.h"

namespace quib {

struct HitpointsDepletedEventArgs;
class UIAboveHeadElement;

/// A row of signs above the head of an element. Each says for itself whether it is wanted; the row shows
/// those that are, side by side.
class UIAboveHead : public Component {
public:
    static constexpr int order = -1;  // its signs find it ready

    /// None if it isn't above an element.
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
