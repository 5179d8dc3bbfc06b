#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/ui/UiEvents.h"

namespace engine {
class Slider;
}

namespace quib {

class RumblePattern;
class SoundDef;

/// Lets the slider beside it be heard and felt: when it is selected, on its way, and at its ends.
class UISliderSounds : public Component, public SelectHandler {
public:
    void OnSelect() override;

protected:
    void OnEnabled() override;

private:
    void SliderChanged(float value);

    Ref<SoundDef> select;
    bool rumbleSelect = true;
    Ref<SoundDef> slide;
    Ref<RumblePattern> rumbleSlide;
    float slideInterval = 0.05f;       // how far it moves from one sound to the next
    bool adjustSlideVolume = true;     // louder to the right
    Ref<SoundDef> reachMin, reachMax;  // without them it is as on the way
    Ref<RumblePattern> rumbleMin, rumbleMax;

    Ref<Slider> slider;   // while it is enabled
    float lastValue = 0;  // at the last sound

    BOOST_DESCRIBE_CLASS(UISliderSounds, (Component), (), (),
                         (select, rumbleSelect, slide, rumbleSlide, slideInterval, adjustSlideVolume,
                          reachMin, reachMax, rumbleMin, rumbleMax))
};

}  // namespace quib
