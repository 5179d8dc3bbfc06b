/*
 * Registers the component and keeps the mixer's count of listeners: one more when enabled, one
 * less when disabled.
 */
#include "engine/sound/AudioListener.h"

#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/sound/Mixer.h"

namespace engine {

REGISTER_COMPONENT(AudioListener)

void AudioListener::OnEnabled() {
    World::Current().Part<Mixer>().CountListener(1);
}

void AudioListener::OnDisabled() {
    World::Current().Part<Mixer>().CountListener(-1);
}

}  // namespace engine
