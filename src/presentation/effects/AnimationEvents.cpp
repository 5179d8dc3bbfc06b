#include "presentation/effects/AnimationEvents.h"

#include "engine/animation/ClipCall.h"
#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "presentation/audio/AudioManager.h"
#include "presentation/effects/ComicLine.h"
#include "presentation/effects/SpecialEffect.h"

namespace quib {

REGISTER_COMPONENT(AnimationEvents)
REGISTER_CLIP_CALL(AnimationEvents, TriggerEffect)
REGISTER_CLIP_CALL(AnimationEvents, TriggerSound)
REGISTER_CLIP_CALL(AnimationEvents, StopSound)
REGISTER_CLIP_CALL(AnimationEvents, TriggerSnapshot)
REGISTER_CLIP_CALL(AnimationEvents, ResetSnapshot)
REGISTER_CLIP_CALL(AnimationEvents, DestroyParentObject)
REGISTER_CLIP_CALL(AnimationEvents, DialogInComicReady)

void AnimationEvents::TriggerEffect(SpecialEffect* effect) {
    if (effect) effect->Trigger(EffectTarget::From(*this));
}

void AnimationEvents::TriggerSound(SoundDef* sound) {
    Sound::Play(*this, sound);
}

void AnimationEvents::StopSound(SoundDef* sound) {
    Sound::Stop(*this, sound);
}

void AnimationEvents::TriggerSnapshot(AudioSnapshot* snapshot) {
    AudioManager::Instance()->TransitionToSnapshot(*this, snapshot);
}

void AnimationEvents::ResetSnapshot() {
    AudioManager::Instance()->ResetSnapshot(*this);
}

void AnimationEvents::DestroyParentObject() {
    if (Object* parent = Owner().Parent()) parent->Destroy();
}

void AnimationEvents::DialogInComicReady() {
    if (auto* line = Owner().GetInChildren<ComicLine>()) line->AllowTyping();
}

}  // namespace quib
