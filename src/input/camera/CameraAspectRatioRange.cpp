/*
 * Computes the supported aspect ratios and the centred part of the screen that keeps within them.
 * A positive override replaces both limits.
 */
#include "input/camera/CameraAspectRatioRange.h"

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(CameraAspectRatioRange)

float CameraAspectRatioRange::MinAspect() const {
    return overrideFixedAspect > 0 ? overrideFixedAspect : minAspectNum / minAspectDen;
}

float CameraAspectRatioRange::MaxAspect() const {
    return overrideFixedAspect > 0 ? overrideFixedAspect : maxAspectNum / maxAspectDen;
}

// Check this before using the limits: a zero denominator would make them infinite or NaN.
bool CameraAspectRatioRange::IsValid() const {
    return overrideFixedAspect > 0 ||
           (minAspectDen != 0 && maxAspectDen != 0 && MinAspect() > 0 && MaxAspect() > 0);
}

void CameraAspectRatioRange::SetOverrideFixedAspect(float value) {
    if (overrideFixedAspect == value) return;
    overrideFixedAspect = value;
    OnChanged();
}

Rect CameraAspectRatioRange::ViewportOn(float screenAspect) const {
    if (screenAspect < MinAspect()) {
        // With the default minimum of 1.6, a 4:3 screen gets height 1.333 / 1.6 = 0.833, starting
        // at y = 0.083.
        const float height = screenAspect / MinAspect();
        return {{0, (1 - height) / 2}, {1, height}};
    }
    if (screenAspect > MaxAspect()) {
        const float width = MaxAspect() / screenAspect;
        return {{(1 - width) / 2, 0}, {width, 1}};
    }
    return {{0, 0}, {1, 1}};
}

}  // namespace quib
