#pragma once

#include "engine/objects/Component.h"
#include "input/camera/CameraAspectRatioRange.h"

namespace quib {

/// Limits the camera beside it to the supported aspect ratios.
class CameraLimitAspectRatio : public Component {
public:
    static constexpr int order = -60;  // before the camera manager, which sets the range when it wakes

    CameraAspectRatioRange* CurrentRange() const { return currentRange.Get(); }
    /// Null keeps the current viewport.
    void SetCurrentRange(CameraAspectRatioRange* value);

protected:
    void OnEnabled() override;
    void OnDisabled() override { SetCurrentRange(nullptr); }

private:
    void UpdateViewport();

    Ref<CameraAspectRatioRange> range;  // the initial range
    Ref<CameraAspectRatioRange> currentRange;

    BOOST_DESCRIBE_CLASS(CameraLimitAspectRatio, (Component), (), (), (range))
};

}  // namespace quib
