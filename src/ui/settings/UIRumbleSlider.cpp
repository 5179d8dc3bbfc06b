/*
 * Keeps a slider and the stored rumble strength in step: loaded settings move the slider, and
 * moving the slider updates both the settings and the running rumbler.
 */
#include "ui/settings/UIRumbleSlider.h"

#include "engine/data/Describe.h"
#include "engine/ui/Slider.h"
#include "game/save/SettingsKeeper.h"
#include "input/haptics/RumblePattern.h"

namespace quib {

REGISTER_COMPONENT(UIRumbleSlider)

void UIRumbleSlider::OnEnabled() {
    slider = Get<Slider>();
    if (!slider) return;
    auto& keeper = SettingsKeeper::Current();
    WhileEnabled(keeper.OnLoaded, &UIRumbleSlider::ShowSettings);
    if (GameUserSettings* settings = keeper.UserSettings()) ShowSettings(*settings);
    WhileEnabled(slider->OnChanged, &UIRumbleSlider::SliderChanged);
}

void UIRumbleSlider::ShowSettings(GameUserSettings& settings) {
    // Set silently, so that showing a stored value doesn't count as a change by the player.
    slider->SetFractionSilently(settings.RumbleStrength());
}

void UIRumbleSlider::SliderChanged(float) {
    GameUserSettings* settings = SettingsKeeper::Current().UserSettings();
    if (!settings) return;
    settings->SetRumbleStrength(slider->Part());
    // The new strength is applied before the feedback plays, so that the player feels the chosen
    // setting.
    Rumbler::Current().strength = slider->Part();
    Rumbler::Play(changeFeedback.Get());
}

}  // namespace quib
