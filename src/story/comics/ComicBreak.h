#pragma once

#include <vector>

#include "core/math/Range.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Something gives way a little with each tap, and then all at once.
struct BreakStep {
    int stepsToBreak = 4;  // taps, the last one of which breaks it
    Effect inBetweenEffect;
    Ref<SoundDef> inBetweenSound;
    Range pitchProgression{1, 1};
    Ref<CanvasGroup> whiteScreenCanvasGroup;  // a flash when it breaks
    float whiteFadingLength = 0.4f;
    float secondImageFadingLength = 0.4f;
    float lockBreakEffectSeconds = 0.4f;
    Effect breakEffect;

    BOOST_DESCRIBE_CLASS(BreakStep, (),
                         (stepsToBreak, inBetweenEffect, inBetweenSound, pitchProgression,
                          whiteScreenCanvasGroup, whiteFadingLength, secondImageFadingLength,
                          lockBreakEffectSeconds, breakEffect),
                         (), ())
};

/// A frame that the player breaks with his taps. The first step's effect opens it, and each of the others has
/// to be tapped through.
class ComicBreak {
public:
    /// Both give the seconds in which taps don't count.
    float Begin(Component& comic, std::vector<BreakStep>& steps, Object& frame);
    float Tap(Component& comic, std::vector<BreakStep>& steps, Object& frame);

    bool IsOver() const { return isOver; }

private:
    size_t currentBreakStep = 0;
    int currentInBetweenStep = 1;
    bool isOver = true;
};

}  // namespace quib
