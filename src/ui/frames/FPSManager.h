#pragma once

#include <vector>

#include "core/data/Flags.h"
#include "engine/objects/Component.h"

namespace quib {

class Menu;

/// Keeps the game smooth on slow machines: it counts the frames, and goes down a ladder of levels that are
/// cheaper to draw, and up again. Its mode can fix the frame rate or the scale instead.
class FPSManager : public Component {
public:
    enum class Mode {
        Default = 0,  // as fast as the display, and every pixel of it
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

    /// What makes it leave a level, and what is different from the next one on.
    struct Level {
        int fpsThreshold = 0;   // slower than that
        int reduceFpsTo = 0;    // 0: stays as it is
        float scaleFactor = 0;  // likewise

        BOOST_DESCRIBE_CLASS(Level, (), (fpsThreshold, reduceFpsTo, scaleFactor), (), ())
    };

    /// The one of the game, or none.
    static FPSManager* Instance();

    Mode FPSMode() const { return fpsMode; }
    void SetFPSMode(Mode value);
    /// -1 while it isn't automatic.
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

    float checkInterval = 3;   // seconds, as all of these
    float upgradeLock = 6;     // after a step down
    float ignoreLoadTime = 3;  // a new place takes a moment until it runs smoothly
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
