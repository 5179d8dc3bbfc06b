#pragma once

#include "engine/objects/Component.h"
#include "input/camera/CameraAspectRatioRange.h"

namespace quib {

/// Keeps the camera beside it to the shapes that the game was made for.
class CameraLimitAspectRatio : public Component {
public:
    static constexpr int order = -60;  // the camera manager gives it another range when it wakes

    CameraAspectRatioRange* CurrentRange() const { return currentRange.Get(); }
    /// Without one the camera keeps its last shape.
    void SetCurrentRange(CameraAspectRatioRange* value);

protected:
    void OnEnabled() override;
    void OnDisabled() override { SetCurrentRange(nullptr); }

private:
    void UpdateViewport();

    Ref<CameraAspectRatioRange> range;  // until another one is set
    Ref<CameraAspectRatioRange> currentRange;

    BOOST_DESCRIBE_CLASS(CameraLimitAspectRatio, (Component), (), (), (range))
};

}  // namespace quib
