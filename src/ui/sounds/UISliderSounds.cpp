/*
 * Gives a slider sound and rumble, spacing them out by distance while it moves but always
 * answering a change that lands on an end.
 */
#include "ui/sounds/UISliderSounds.h"

#include <cmath>

#include "engine/data/Describe.h"
#include "engine/ui/Slider.h"
#include "input/InputManager.h"
#include "input/haptics/RumblePattern.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(UISliderSounds)

void UISliderSounds::OnEnabled() {
    slider = Get<Slider>();
    if (!slider) return;
    // The first sound is measured from the value at enabling.
    lastValue = slider->Value();
    WhileEnabled(slider->OnChanged, &UISliderSounds::SliderChanged);
}

void UISliderSounds::OnSelect() {
    Sound::Play(*this, select.Get());
    if (rumbleSelect) InputManager::Rumble(RumbleLibrary::Preset::Selection);
}

void UISliderSounds::SliderChanged(float value) {
    const float part = slider->Part();
    const bool isMin = part <= 0, isMax = part >= 1;
    // lastValue stays put on silent changes, so small steps add up: with an interval of 0.05,
    // going from 0.50 to 0.53 is silent, and going on to 0.56 plays.
    if (!isMin && !isMax && std::abs(value - lastValue) < slideInterval) return;
    lastValue = value;

    // Between the ends this picks the maximum's sound, but isAtEnd keeps it from being used.
    const Ref<SoundDef>& endSound = isMin ? reachMin : reachMax;
    const Ref<RumblePattern>& endRumble = isMin ? rumbleMin : rumbleMax;
    const bool isAtEnd = isMin || isMax;
    const float strength = adjustSlideVolume ? part : 1;
    Sound::Play(*this, (isAtEnd && endSound ? endSound : slide).Get(), strength);
    Rumbler::Play((isAtEnd && endRumble ? endRumble : rumbleSlide).Get(), strength);
}

}  // namespace quib
