/*
 * Counts frames over intervals of real time and lowers or raises the quality level by one step
 * when the measured rate calls for it. ApplyMode writes the settings that a mode fixes, and
 * SetLevel fills in those left to the automatic mode. Menus suspend the measuring, and the end of
 * a load starts it afresh after a delay.
 */
#include "ui/frames/FPSManager.h"

#include "core/objects/InstanceOf.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/RenderSettings.h"
#include "engine/log/Log.h"
#include "game/flow/GameManager.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(FPSManager)

static constexpr int automaticFps = 60;

static RenderSettings& Settings() {
    return World::Current().Part<RenderSettings>();
}

static double Now() {
    return World::Current().time.Exact(Clock::Unscaled);
}

FPSManager* FPSManager::Instance() {
    return InstanceOf<FPSManager>().Get();
}

void FPSManager::OnEnabled() {
    Ref<FPSManager>& instance = InstanceOf<FPSManager>();
    // An active instance stays in charge, and the newcomer removes itself before it has subscribed
    // to anything.
    if (instance && instance != this && instance->IsActiveAndEnabled()) return Destroy();
    instance = this;
    if (MenuManager* menus = MenuManager::Instance())
        WhileEnabled(menus->OnTopMenuChanged, &FPSManager::TopMenuChanged);
    if (GameManager* game = GameManager::Instance())
        WhileEnabled(game->OnIsLoadingChanged, &FPSManager::LoadingChanged);
    SetFPSMode(Mode::Automatic);
    // Must follow SetFPSMode, which has just started an interval without a delay.
    StartInterval(ignoreLoadTime);
}

void FPSManager::OnDisabled() {
    // A duplicate that removed itself must not reset the settings of the instance in charge.
    if (InstanceOf<FPSManager>() == this) SetFPSMode(Mode::Default);
}

void FPSManager::SetFPSMode(Mode value) {
    if (fpsMode == value) return;
    // Set before ApplyMode, because SetLevel reads it to see which settings are fixed.
    fpsMode = value;
    ApplyMode(value);
}

void FPSManager::ApplyMode(Mode mode) {
    RenderSettings& settings = Settings();
    switch (mode & Mode::FPSMask) {
        case Mode::Default: settings.targetFrameRate = -1; break;
        case Mode::FPS999: settings.targetFrameRate = 999; break;
        case Mode::FPS60: settings.targetFrameRate = 60; break;
        case Mode::FPS30: settings.targetFrameRate = 30; break;
        case Mode::FPS15: settings.targetFrameRate = 15; break;
        default: LogWarning("FPSManager: Invalid FPS mode {0}", mode & Mode::FPSMask);
    }
    switch (mode & Mode::ScaleMask) {
        case Mode::Default:
        case Mode::ScaleFull: settings.scale = 1; break;
        case Mode::Scale90: settings.scale = 0.9f; break;
        case Mode::Scale80: settings.scale = 0.8f; break;
        case Mode::Scale70: settings.scale = 0.7f; break;
        case Mode::Scale60: settings.scale = 0.6f; break;
        case Mode::Scale50: settings.scale = 0.5f; break;
        default: LogWarning("FPSManager: Invalid Scale mode {0}", mode & Mode::ScaleMask);
    }
    currentLevel = -1;
    if (HasAny(mode, Mode::Automatic)) {
        SetLevel(0);
        StartInterval(0);
    }
    // If a menu is open now, closing it brings back the new mode's rate instead of the old one.
    previousFps = settings.targetFrameRate;
}

/// Doesn't touch settings that the mode has fixed.
void FPSManager::SetLevel(int level) {
    currentLevel = level;
    int fps = automaticFps;
    float scale = 1;
    // Levels add up, and a later value replaces an earlier one. If the first reduces to 30 fps and
    // the second scales by 0.8, level 2 has both, and level 0 has neither.
    for (int i = 0; i < level; ++i) {
        if (levels[i].reduceFpsTo > 0) fps = levels[i].reduceFpsTo;
        if (levels[i].scaleFactor > 0) scale = levels[i].scaleFactor;
    }
    if (!HasAny(fpsMode, Mode::FPSMask)) Settings().targetFrameRate = fps;
    if (!HasAny(fpsMode, Mode::ScaleMask)) Settings().scale = scale;
}

void FPSManager::StartInterval(double delay) {
    intervalStart = Now() + delay;
    frames = 0;
}

void FPSManager::OnFrame() {
    // When a tape is played, the duration of frames is fixed and says nothing about the machine.
    if (!HasAny(fpsMode, Mode::Automatic) || inMenu || !Settings().isRealTime) return;
    const double now = Now(), passed = now - intervalStart;
    // The start lies in the future during a delay, and frames drawn until then aren't counted.
    if (passed < 0) return;
    ++frames;
    if (passed < checkInterval) return;
    const double rate = frames / passed;
    // 150 frames in 3 seconds are a rate of 50, which leaves a level with a threshold of 55. The
    // last level has no entry in the list, so it can't be left downwards.
    if (currentLevel < int(levels.size()) && rate < levels[currentLevel].fpsThreshold) {
        downgradeTime = now;
        SetLevel(currentLevel + 1);
    } else if (currentLevel >= 1 && now > downgradeTime + upgradeLock &&
               rate >= Settings().targetFrameRate - 0.5) {
        // Needs a rate within half a frame of the target, such as 59.5 for 60. Only steps down set
        // the lock, so steps up can follow each other at every interval.
        SetLevel(currentLevel - 1);
    }
    StartInterval(0);
}

/// Menus run at the full frame rate, even if the game behind them has been slowed down.
void FPSManager::TopMenuChanged(Menu* top) {
    const bool wasInMenu = std::exchange(inMenu, top != nullptr);
    if (!HasAny(fpsMode, Mode::Automatic)) return;
    int& target = Settings().targetFrameRate;
    if (!wasInMenu && inMenu) {
        previousFps = target;
        // A negative target stands for the display's own rate and is left alone, as are targets of
        // 60 and more.
        if (target >= 0 && target < automaticFps) target = automaticFps;
    } else {
        target = previousFps;
        // Frames in a menu aren't counted but its time would be, so the old interval would give
        // too low a rate.
        StartInterval(0);
    }
}

void FPSManager::LoadingChanged(bool isLoading) {
    if (isLoading) return;
    // In automatic mode this also goes back to level 0, so each load starts at full quality.
    ApplyMode(fpsMode);
    if (HasAny(fpsMode, Mode::Automatic)) StartInterval(ignoreLoadTime);
}

}  // namespace quib
