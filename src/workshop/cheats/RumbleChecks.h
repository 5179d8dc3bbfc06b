/*
 * Declares two test controls: one that sets the toggle beside it to a vibration feature's support,
 * chosen by debugType, and a button that plays a pattern.
 */
#pragma once

#include <boost/describe/enum.hpp>

#include "ui/buttons/UIButtonBase.h"

namespace engine {
class Toggle;
}

namespace quib {

class RumblePattern;

/// Shows what the phone's vibration motor supports.
class UIAndroidRumblerDebug : public Component {
public:
    enum class DebugType { None = 0, HasVibrator = 1, HasAmplitudeControl = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(DebugType, None, HasVibrator, HasAmplitudeControl)

protected:
    void OnEnabled() override;

private:
    // Also needs an AndroidRumbler as the active device.
    bool IsFeatureSupported() const;

    // None leaves the toggle off.
    DebugType debugType = DebugType::None;

    BOOST_DESCRIBE_CLASS(UIAndroidRumblerDebug, (Component), (), (), (debugType))
};

/// Plays a rumble pattern.
class UIRumbleTestButton : public UIButtonBase {
protected:
    void OnClick() override;

private:
    Ref<RumblePattern> pattern;

    BOOST_DESCRIBE_CLASS(UIRumbleTestButton, (UIButtonBase), (), (), (pattern))
};

}  // namespace quib
