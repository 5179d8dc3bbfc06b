#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class Slider;
}

namespace quib {

class GameUserSettings;
class RumblePattern;

/// Connects the slider beside it to the strength of the rumble, and rumbles at each change.
class UIRumbleSlider : public Component {
protected:
    void OnEnabled() override;

private:
    void ShowSettings(GameUserSettings& settings);
    void SliderChanged(float);

    Ref<RumblePattern> changeFeedback;
    Ref<Slider> slider;  // set while enabled

    BOOST_DESCRIBE_CLASS(UIRumbleSlider, (Component), (), (), (changeFeedback))
};

}  // namespace quib
