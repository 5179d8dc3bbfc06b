#pragma once

#include "workshop/cheats/UICheatElement.h"

namespace engine {
class Toggle;
}

namespace quib {

/// An entry that can be switched on and off.
class UICheatToggle : public UICheatElement {
protected:
    void OnEnabled() override;
    bool ShouldBeVisible() override;
    virtual bool IsOn() const = 0;
    virtual void SetOn(bool value) = 0;

private:
    Ref<Toggle> toggle;

    BOOST_DESCRIBE_CLASS(UICheatToggle, (UICheatElement), (), (), ())
};

/// Keeps the heroes from losing hitpoints, in this level and all later ones.
class UIImmortalToggle : public UICheatToggle {
    bool IsOn() const override;
    void SetOn(bool value) override;

    BOOST_DESCRIBE_CLASS(UIImmortalToggle, (UICheatToggle), (), (), ())
};

class UIShowStatsToggle : public UICheatToggle {
    bool IsOn() const override;
    void SetOn(bool value) override;

    BOOST_DESCRIBE_CLASS(UIShowStatsToggle, (UICheatToggle), (), (), ())
};

/// Whether the frame-rate governor may change its level.
class UIAutomaticFPSToggle : public UICheatToggle {
    bool IsOn() const override;
    void SetOn(bool value) override;

    BOOST_DESCRIBE_CLASS(UIAutomaticFPSToggle, (UICheatToggle), (), (), ())
};

}  // namespace quib
