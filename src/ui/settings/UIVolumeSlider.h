#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "presentation/audio/AudioManager.h"

namespace engine {
class Slider;
}

namespace quib {

/// Connects the slider beside it to one of the volumes.
class UIVolumeSlider : public Component {
protected:
    void OnEnabled() override;

private:
    void SliderChanged(float);
    void VolumeChanged(AudioManager::VolumeChannel changed, float volume);

    AudioManager::VolumeChannel channel = AudioManager::VolumeChannel::None;
    Ref<Slider> slider;  // set while enabled

    BOOST_DESCRIBE_CLASS(UIVolumeSlider, (Component), (), (), (channel))
};

}  // namespace quib
