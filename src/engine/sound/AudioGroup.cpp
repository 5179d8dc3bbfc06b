/*
 * Registers the group and, once loaded, cuts a chain of parents that leads back to it, which
 * GroupLevels::VolumeOf would follow forever.
 */
#include "engine/sound/AudioGroup.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace engine {

REGISTER_ASSET(AudioGroup)

void AudioGroup::OnLoaded() {
    for (const AudioGroup* group = parent.Get(); group; group = group->parent.Get()) {
        if (group != this) continue;
        LogError("{0}: the group is a part of itself", Path());
        parent = nullptr;
        return;
    }
}

}  // namespace engine
