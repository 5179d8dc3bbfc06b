#include "engine/animation/Animators.h"

#include "engine/animation/Animator.h"
#include "engine/log/Log.h"

namespace engine {

Animators::Animators() {
    World::Current().OnPlayClips.Subscribe(this, &Animators::PlayClips);
}

void Animators::Add(Animator& animator) {
    if (!std::exchange(animator.isListed, true)) animators.push_back(&animator);
}

void Animators::PlayClips() {
    std::erase_if(animators, [](const Ref<Animator>& animator) {
        if (animator && animator->IsActiveAndEnabled()) return false;
        if (animator) animator->isListed = false;
        return true;
    });
    // A listener that replaces a finished clip may play one on another animator, or on a new one. So all are
    // told before any of them shows.
    for (void (Animator::*part)() : {&Animator::Advance, &Animator::Show}) {
        for (size_t i = 0; i < animators.size(); ++i) {
            Ref<Animator> animator = animators[i];
            if (!animator || !animator->IsActiveAndEnabled()) continue;
            try {
                (animator.Get()->*part)();
            } catch (...) {
                LogCurrentException(animator.Get(), "OnPlayClips");
            }
        }
    }
}

}  // namespace engine
