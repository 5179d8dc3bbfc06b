#pragma once

#include <boost/describe/class.hpp>
#include <vector>

#include "presentation/effects/ShakenView.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

/// Makes the main camera pulse, or the target if that is part of a menu.
class ScreenZoom : public SpecialEffect {
public:
    struct Zoom {
        float zoomDifference = 0;          // added to the size of the camera, or to the scale of the menu
        float zoomDuration = 0;            // seconds to reach it
        float backToOriginalDuration = 0;  // negative: stays zoomed until the next zoom of the list

        BOOST_DESCRIBE_CLASS(Zoom, (), (zoomDifference, zoomDuration, backToOriginalDuration), (), ())
    };

    Routine Perform(EffectTarget target) override;

    std::vector<Zoom> zooms;  // one after another

private:
    static Routine PerformPhase(ShakenView view, float from, float to, float duration);

    BOOST_DESCRIBE_CLASS(ScreenZoom, (SpecialEffect), (zooms), (), ())
};

}  // namespace quib
