#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/basics/Rect.h"
#include "engine/data/Asset.h"
#include "engine/events/Multicast.h"

namespace quib {

/// The shapes of screen for which a part of the game was made, from the narrowest to the widest. On all
/// others there are bars beside it.
class CameraAspectRatioRange : public Asset {
public:
    float MinAspect() const;
    float MaxAspect() const;
    bool IsValid() const;

    /// Above 0, only this one shape.
    float OverrideFixedAspect() const { return overrideFixedAspect; }
    void SetOverrideFixedAspect(float value);

    Multicast<> OnChanged;

    /// The part of such a screen that is used; see Camera::viewport.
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
