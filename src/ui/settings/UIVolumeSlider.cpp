/*
 * Ties a slider to one audio channel in both directions: the slider sets the volume, and volume
 * changes from elsewhere move the slider.
 */
#include "ui/settings/UIVolumeSlider.h"

#include "engine/data/Describe.h"
#include "engine/ui/Slider.h"

namespace quib {

REGISTER_COMPONENT(UIVolumeSlider)

void UIVolumeSlider::OnEnabled() {
    slider = Get<Slider>();
    if (!slider) return;
    AudioManager& audio = *AudioManager::Instance();
    slider->SetFractionSilently(audio.GetVolume(channel));
    WhileEnabled(slider->OnChanged, &UIVolumeSlider::SliderChanged);
    WhileEnabled(audio.OnVolumeChanged, &UIVolumeSlider::VolumeChanged);
}

void UIVolumeSlider::SliderChanged(float) {
    AudioManager::Instance()->SetVolume(channel, slider->Part());
}

/// The player's settings may be loaded while the slider is visible.
void UIVolumeSlider::VolumeChanged(AudioManager::VolumeChannel changed, float volume) {
    // Changes of other channels are ignored. The silent update keeps the slider from sending the
    // volume back to the audio manager.
    if (changed == channel) slider->SetFractionSilently(volume);
}

}  // namespace quib
