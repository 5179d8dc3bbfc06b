#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"

namespace engine {
class Slider;
}

namespace quib {

class GameUserSettings;
class RumblePattern;

/// Lets the slider beside it set how strong the rumble is, which can be felt at once.
class UIRumbleSlider : public Component {
protected:
    void OnEnabled() override;

private:
    void ShowSettings(GameUserSettings& settings);
    void SliderChanged(float);

    Ref<RumblePattern> changeFeedback;
    Ref<Slider> slider;  // while it is enabled

    BOOST_DESCRIBE_CLASS(UIRumbleSlider, (Component), (), (), (changeFeedback))
};

}  // namespace quib
