#include "battle/hud/WobblesWhenTouched.h"

#include "engine/data/Describe.h"
#include "presentation/audio/Sound.h"
#include "tween/Animate.h"

namespace quib {

REGISTER_COMPONENT(WobblesWhenTouched)

void WobblesWhenTouched::OnPointerClick(const PointerEvent&) {
    Sound::Play(*this, sound.Get());
    auto nod = [](Object& object) {
        Animate::FromTo(object, 0.5f, "localEulerAngles", glm::vec3(0, 0, 4), glm::vec3(0))
            .Timing(TweenTiming::Menu)
            .Ease(EasingType::Elastic, EasingDirection::Out);
    };
    if (wobblingObjects.empty()) return nod(Owner());
    for (const Ref<Object>& one : wobblingObjects)
        if (one) nod(*one);
}

}  // namespace quib
