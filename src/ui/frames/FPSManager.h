#pragma once

#include <vector>

#include "core/data/Flags.h"
#include "engine/objects/Component.h"

namespace quib {

class Menu;

/// Keeps the game smooth on slow machines: counts frames, and steps down through levels that are cheaper to
/// draw, or back up. Its mode can fix the frame rate or the scale instead.
class FPSManager : public Component {
public:
    enum class Mode {
        Default = 0,  // the display's frame rate at full resolution
        Automatic = 1,
        FPSMask = 224,
        FPS999 = 32,
        FPS60 = 64,
        FPS30 = 96,
        FPS15 = 128,
        ScaleMask = 7168,
        ScaleFull = 1024,
        Scale90 = 2048,
        Scale80 = 3072,
        Scale70 = 4096,
        Scale60 = 5120,
        Scale50 = 6144
    };
    friend constexpr void IsSetOfFlags(Mode) {}

    /// The frame rate below which a level is left, and the settings that apply from then on.
    struct Level {
        int fpsThreshold = 0;   // leaves the level below this rate
        int reduceFpsTo = 0;    // 0: unchanged
        float scaleFactor = 0;  // 0: unchanged

        BOOST_DESCRIBE_CLASS(Level, (), (fpsThreshold, reduceFpsTo, scaleFactor), (), ())
    };

    /// May be null.
    static FPSManager* Instance();

    Mode FPSMode() const { return fpsMode; }
    void SetFPSMode(Mode value);
    /// -1 unless the mode is automatic.
    int CurrentLevel() const { return currentLevel; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

private:
    void ApplyMode(Mode mode);
    void SetLevel(int level);
    void StartInterval(double delay);
    void TopMenuChanged(Menu* top);
    void LoadingChanged(bool isLoading);

    float checkInterval = 3;   // seconds, like the two below
    float upgradeLock = 6;     // no step up for this long after a step down
    float ignoreLoadTime = 3;  // ignores the first moments after a load
    std::vector<Level> levels;

    Mode fpsMode = Mode::Default;
    double intervalStart = 0;
    double downgradeTime = 0;
    int frames = 0;
    int previousFps = -1;
    bool inMenu = false;
    int currentLevel = -1;

    BOOST_DESCRIBE_CLASS(FPSManager, (Component), (), (),
                         (checkInterval, upgradeLock, ignoreLoadTime, levels))
};

}  // namespace quib
