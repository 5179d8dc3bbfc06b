#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace engine {
class Sprite;
}

namespace quib {

class SoundDef;

/// Shows pictures one after the other in the renderer beside it, each with its sound, like a television.
/// Switched on again, it continues where it stopped.
class SpriteSlideShow : public Component {
protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Slide {
        Ref<Sprite> sprite;
        float duration = 0;  // seconds; 0: the default
        Ref<SoundDef> sound;

        BOOST_DESCRIBE_CLASS(Slide, (), (sprite, duration, sound), (), ())
    };

    Routine Play();
    void StopSound();

    std::vector<Slide> slides;
    float defaultDuration = 1;

    size_t currentSlide = 0;
    RoutineHandle playing;

    BOOST_DESCRIBE_CLASS(SpriteSlideShow, (Component), (), (), (slides, defaultDuration))
};

}  // namespace quib
