/*
 * Cycles through the slides while enabled, holding each picture and its sound for the slide's
 * duration. currentSlide outlives the routine, so enabling it again starts the interrupted slide
 * afresh.
 */
#include "adventure/decor/SpriteSlideShow.h"

#include "engine/data/Describe.h"
#include "engine/drawing/Sprite.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

REGISTER_COMPONENT(SpriteSlideShow)

void SpriteSlideShow::OnEnabled() {
    if (!slides.empty()) Start(Play(), playing);
}

void SpriteSlideShow::OnDisabled() {
    playing.Stop();
    // The stopped routine no longer gets to its own StopSound. An empty list has no current slide
    // to look up.
    if (!slides.empty()) StopSound();
}

Routine SpriteSlideShow::Play() {
    while (true) {
        const Slide& slide = slides[currentSlide];
        if (auto* renderer = Get<SpriteRenderer>()) renderer->sprite = slide.sprite;
        Sound::Play(*this, slide.sound.Get());
        co_await Wait::ForSeconds(slide.duration > 0 ? slide.duration : defaultDuration);
        // Must happen before currentSlide moves on, because StopSound finds the sound through it.
        StopSound();
        currentSlide = (currentSlide + 1) % slides.size();
    }
}

void SpriteSlideShow::StopSound() {
    if (const SoundDef* sound = slides[currentSlide].sound.Get()) Sound::Stop(*this, sound);
}

}  // namespace quib
