#pragma once

#include <optional>

#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiComponent.h"

namespace engine {

/// Tells a layout how large its object should be, overriding the object's other components:
///
///     {"class": "LayoutElement", "preferredHeight": 60, "flexibleWidth": 1}
class LayoutElement : public UiComponent, public LayoutIgnorer {
public:
    bool IgnoresLayout() const override { return ignoresLayout; }
    void SetIgnoresLayout(bool value);
    void SetMinimum(int axis, std::optional<float> value);
    void SetPreferred(int axis, std::optional<float> value);

    /// Replaces the sizes that are set here.
    void OverrideSize(LayoutSize& size, int axis) const;

private:
    std::optional<float> minWidth, minHeight;
    std::optional<float> preferredWidth, preferredHeight;
    std::optional<float> flexibleWidth, flexibleHeight;
    bool ignoresLayout = false;

    BOOST_DESCRIBE_CLASS(LayoutElement, (UiComponent), (), (),
                         (minWidth, minHeight, preferredWidth, preferredHeight, flexibleWidth, flexibleHeight,
                          ignoresLayout))
};

}  // namespace engine
