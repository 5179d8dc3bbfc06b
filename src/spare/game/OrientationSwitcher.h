#pragma once

#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace quib {

/// Switches between the portrait and landscape versions of a UI panel. Tablets can have versions of their
/// own.
class OrientationSwitcher : public UiComponent {
protected:
    void OnCreated() override;
    void OnRectChanged() override { SetOrientation(); }

private:
    void FindViews();
    void SetOrientation();
    void ToggleView(bool isVertical, bool isTablet);

    // If unset, the children with these names are used.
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
