#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/data/Asset.h"
#include "engine/events/Multicast.h"

namespace quib {

/// The range of aspect ratios a part of the game supports. Other screens get black bars.
class CameraAspectRatioRange : public Asset {
public:
    float MinAspect() const;
    float MaxAspect() const;
    bool IsValid() const;

    /// If above 0, the only supported aspect ratio.
    float OverrideFixedAspect() const { return overrideFixedAspect; }
    void SetOverrideFixedAspect(float value);

    Multicast<> OnChanged;

    /// The part of the screen to use; see Camera::viewport.
    Rect ViewportOn(float screenAspect) const;

private:
    float minAspectNum = 16;
    float minAspectDen = 10;
    float maxAspectNum = 16;
    float maxAspectDen = 9;
    float overrideFixedAspect = 0;

    BOOST_DESCRIBE_CLASS(CameraAspectRatioRange, (Asset), (), (),
                         (minAspectNum, minAspectDen, maxAspectNum, maxAspectDen, overrideFixedAspect))
};

}  // namespace quib
