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

/// Plays sounds and rumbles for the slider beside it: on selection, while it moves, and at its ends.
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
    float slideInterval = 0.05f;       // distance between two sounds
    bool adjustSlideVolume = true;     // louder towards the right
    Ref<SoundDef> reachMin, reachMax;  // null: same as `slide`
    Ref<RumblePattern> rumbleMin, rumbleMax;

    Ref<Slider> slider;   // set while enabled
    float lastValue = 0;  // value at the last sound

    BOOST_DESCRIBE_CLASS(UISliderSounds, (Component), (), (),
                         (select, rumbleSelect, slide, rumbleSlide, slideInterval, adjustSlideVolume,
                          reachMin, reachMax, rumbleMin, rumbleMax))
};

}  // namespace quib
