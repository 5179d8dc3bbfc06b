#pragma once

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Component.h"

namespace quib {

/// Gives the screen another safe area, to try out menus for phones with a notch. The area keeps its place
/// when the screen's size changes.
class SafeAreaOverride : public Component {
public:
    /// From 0 to 1. Empty means the whole screen.
    void SetArea(const Rect& value);
    const Rect& GetArea() const { return area; }

    /// Another area was set, on any of them.
    static Multicast<>& OnSafeAreaOverrideChanged();

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Apply();

    Rect area;

    BOOST_DESCRIBE_CLASS(SafeAreaOverride, (Component), (), (), (area))
};

}  // namespace quib
