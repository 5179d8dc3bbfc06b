#pragma once

#include <vector>

#include "core/math/Range.h"
#include "engine/ui/CanvasGroup.h"
#include "presentation/effects/Effect.h"

namespace quib {

/// Something in a comic that gives way a little with each tap, and breaks with the last one.
struct BreakStep {
    int stepsToBreak = 4;  // taps it takes, including the last
    Effect inBetweenEffect;
    Ref<SoundDef> inBetweenSound;
    Range pitchProgression{1, 1};
    Ref<CanvasGroup> whiteScreenCanvasGroup;  // flashes when it breaks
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

/// A comic frame that the player breaks by tapping. Showing the frame plays the first step's effect; each of
/// the others has to be tapped through.
class ComicBreak {
public:
    /// Both return the seconds during which further taps are ignored.
    float Begin(Component& comic, std::vector<BreakStep>& steps, Object& frame);
    float Tap(Component& comic, std::vector<BreakStep>& steps, Object& frame);

    bool IsOver() const { return isOver; }

private:
    size_t currentBreakStep = 0;
    int currentInBetweenStep = 1;
    bool isOver = true;
};

}  // namespace quib
