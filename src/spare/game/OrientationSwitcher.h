#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Shows a panel of the UI upright or lying, as the screen is held. Tablets may have views of their own.
class OrientationSwitcher : public UiComponent {
protected:
    void OnCreated() override;
    void OnRectChanged() override { SetOrientation(); }

private:
    void FindViews();
    void SetOrientation();
    void ToggleView(bool isVertical, bool isTablet);

    // If data doesn't name these, the children with these names are used.
    Ref<Object> landscape;
    Ref<Object> portrait;
    Ref<Object> landscapeTablet;
    Ref<Object> portraitTablet;
    glm::vec2 landscapeRR{1920, 1080};  // the reference resolutions
    glm::vec2 portraitRR{1080, 1980};

    BOOST_DESCRIBE_CLASS(OrientationSwitcher, (UiComponent), (), (),
                         (landscape, portrait, landscapeTablet, portraitTablet, landscapeRR, portraitRR))
};

}  // namespace quib
