#pragma once

#include "ui/frames/FPSManager.h"
#include "workshop/cheats/UICheatElement.h"

namespace quib {

class Dropdown;

/// Sets one part of the frame-rate governor's mode. "Default" leaves it to the governor.
class UIModeDropdown : public UICheatElement {
protected:
    void OnEnabled() override;
    bool ShouldBeVisible() override;
    /// In the order of their values in FPSManager::Mode.
    virtual std::vector<std::string> Options() const = 0;
    virtual FPSManager::Mode Mask() const = 0;

private:
    /// The lowest bit of the mask.
    int LowestBit() const { return int(Mask()) & -int(Mask()); }
    void Choose(int index);

    Ref<Dropdown> dropdown;

    BOOST_DESCRIBE_CLASS(UIModeDropdown, (UICheatElement), (), (), ())
};

class UIFpsModeDropdown : public UIModeDropdown {
    std::vector<std::string> Options() const override {
        return {"Default", "Unlimited", "60fps", "30fps", "15fps"};
    }
    FPSManager::Mode Mask() const override { return FPSManager::Mode::FPSMask; }

    BOOST_DESCRIBE_CLASS(UIFpsModeDropdown, (UIModeDropdown), (), (), ())
};

class UIScaleModeDropdown : public UIModeDropdown {
    std::vector<std::string> Options() const override {
        return {"Default", "Full", "90%", "80%", "70%", "60%", "50%"};
    }
    FPSManager::Mode Mask() const override { return FPSManager::Mode::ScaleMask; }

    BOOST_DESCRIBE_CLASS(UIScaleModeDropdown, (UIModeDropdown), (), (), ())
};

}  // namespace quib
