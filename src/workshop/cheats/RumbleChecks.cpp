/*
 * Shows a phone's vibration features on a toggle that can't be pressed, and plays a test pattern
 * on a click. The toggle is set on enabling and doesn't follow later changes.
 */
#include "workshop/cheats/RumbleChecks.h"

#include "engine/data/Describe.h"
#include "engine/ui/Toggle.h"
#include "input/haptics/AndroidRumbler.h"
#include "input/haptics/RumblePattern.h"
#include "input/haptics/Rumbler.h"

namespace quib {

REGISTER_COMPONENT(UIAndroidRumblerDebug)
REGISTER_COMPONENT(UIRumbleTestButton)

void UIAndroidRumblerDebug::OnEnabled() {
    auto* toggle = Get<Toggle>();
    if (!toggle) return;
    toggle->SetInteractable(false);
    toggle->SetOn(IsFeatureSupported());
}

bool UIAndroidRumblerDebug::IsFeatureSupported() const {
    const Vibrator* vibrator = Vibrator::Main();
    // Without a Vibrator, or with another kind of device active, each feature counts as
    // unsupported.
    if (!vibrator || !dynamic_cast<AndroidRumbler*>(Rumbler::Current().ActiveDevice())) return false;
    if (debugType == DebugType::HasVibrator) return vibrator->HasVibrator();
    return debugType == DebugType::HasAmplitudeControl && vibrator->HasAmplitudeControl();
}

void UIRumbleTestButton::OnClick() {
    Rumbler::Play(pattern.Get());
}

}  // namespace quib
