/*
 * Destroys the owner in the first frame without a playing output, so playback has to begin before
 * that.
 */
#include "spare/sound/DestroyOnAudioStop.h"

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioOutput.h"

namespace quib {

REGISTER_COMPONENT(DestroyOnAudioStop)

void DestroyOnAudioStop::OnFrame() {
    const auto* output = Get<AudioOutput>();
    if (!output || !output->IsPlaying()) Owner().Destroy();
}

}  // namespace quib
