/*
 * Counts taps through a list of break steps. Begin resets the counters and performs the first step
 * at once, so taps start with the second one. A tap then either plays an in-between noise or
 * breaks the current step and moves on. The returned seconds are for the caller to enforce, and
 * the caller has to pass the same steps and frame until IsOver.
 */
#include "story/comics/ComicBreak.h"

#include "presentation/audio/Sound.h"
#include "presentation/effects/Dovarozuv.h"
#include "tween/Animate.h"

namespace quib {

/// Null if the frame has only one image.
static CanvasGroup* SecondImage(const Object& frame) {
    return frame.Children().size() > 1 ? frame.Children()[1]->Get<CanvasGroup>() : nullptr;
}

static void FadeOut(CanvasGroup* group, float seconds) {
    if (group && seconds > 0) Animate::FromTo(*group, seconds, "alpha", 1.0f, 0.0f);
}

float ComicBreak::Begin(Component& comic, std::vector<BreakStep>& steps, Object& frame) {
    isOver = steps.empty();
    currentBreakStep = 1;
    currentInBetweenStep = 1;
    if (CanvasGroup* second = SecondImage(frame)) second->SetAlpha(0);
    if (isOver) return 0;
    Dovarozuv::Perform(steps[0].breakEffect, comic);
    return steps[0].lockBreakEffectSeconds;
}

float ComicBreak::Tap(Component& comic, std::vector<BreakStep>& steps, Object& frame) {
    isOver = currentBreakStep >= steps.size();
    if (isOver) return 0;
    BreakStep& step = steps[currentBreakStep];
    if (currentInBetweenStep < step.stepsToBreak) {
        // With stepsToBreak 4 and pitches from 1 to 2, the taps before the break sound at 1, 1.25
        // and 1.5; the fourth tap breaks.
        const float part = float(currentInBetweenStep - 1) / float(step.stepsToBreak);
        const Range& pitch = step.pitchProgression;
        Sound::Play(comic, step.inBetweenSound.Get(), 1, pitch.min + part * (pitch.max - pitch.min));
        Dovarozuv::Perform(step.inBetweenEffect, comic);
        ++currentInBetweenStep;
        return 0;
    }
    Dovarozuv::Perform(step.breakEffect, comic);
    FadeOut(step.whiteScreenCanvasGroup.Get(), step.whiteFadingLength);
    ++currentBreakStep;
    currentInBetweenStep = 1;
    // Checked again, so that the tap that breaks the last step also lets the caller leave the
    // frame.
    isOver = currentBreakStep >= steps.size();
    if (isOver) return 0;
    if (CanvasGroup* second = SecondImage(frame)) {
        second->Owner().SetActive(true);
        FadeOut(second, step.secondImageFadingLength);
    }
    return step.lockBreakEffectSeconds;
}

}  // namespace quib
