#pragma once

#include "core/Engine.h"
#include "core/data/Flags.h"

namespace quib {

/// When a tween moves its property, and by which clock. Without any of the first three it moves in fixed
/// steps.
enum class TweenTiming {
    Undefined = 0,

    Update = 2,      // once a frame, after the frame hooks and before the routines
    StepUpdate = 4,  // in fixed steps
    PostUpdate = 8,  // once a frame, after the late hooks

    DefaultTime = 16,   // the game's time, which may be slowed or stopped
    UnscaledTime = 32,  // runs on while the game is paused
    RealTime = 64,

    Default = Update | DefaultTime,
    Physics = StepUpdate | DefaultTime,
    Menu = Update | UnscaledTime,
};
constexpr void IsSetOfFlags(TweenTiming) {}

/// What a tween does to older ones of the same property when it begins. At most one flag from each group.
enum class TweenOverwrite {
    None = -1,
    Undefined = 0,

    OnInitialize = 1,  // before its delay
    OnStart = 2,       // after its delay

    Stop = 4,
    Finish = 8,
    Cancel = 16,

    All = 32,
    Overlapping = 64,  // those that begin or end while the new one runs

    Default = Overlapping | Stop | OnStart,
    Immediate = All | Stop | OnInitialize,
};
constexpr void IsSetOfFlags(TweenOverwrite) {}

/// Which of them are kept for later use when they have ended.
enum class TweenRecycle { None = -1, Undefined = 0, Tweens = 2, Groups = 4, All = Tweens | Groups };
constexpr void IsSetOfFlags(TweenRecycle) {}

enum class TweenState { Unused, Uninitialized, Waiting, Tweening, Complete, Error };

/// How a tween ended. `Overwrite` is added to it if a newer tween was the reason.
enum class TweenCompletedBy { Undefined = 0, Stop = 1, Finish = 2, Cancel = 4, Complete = 8, Overwrite = 16 };
constexpr void IsSetOfFlags(TweenCompletedBy) {}

/// Which values are given: the end, the start, both, or the difference. The rest is read from the property.
enum class TweenMethod { To, From, FromTo, By };

/// The least serious messages that a tween logs.
enum class TweenLogLevel { Debug = 1, Warning, Error, Silent };

enum class TweenEvent { Initialize, Start, Update, Complete, Error };

}  // namespace quib
