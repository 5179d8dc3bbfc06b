/*
 * Poses an animator with a clip at a chosen time.
 */
#include "spare/effects/ClipPreview.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/objects/Object.h"

namespace quib {

REGISTER_COMPONENT(ClipPreview)

void ClipPreview::OnEnabled() {
    animator = Owner().GetInChildren<Animator>();
    Check(bool(animator), "Could not find animator as child of {0}", Owner().Name());
}

void ClipPreview::OnFrame() {
    // Repeated in every frame, so changes to the clip, loop or time show at once.
    if (animator && clip) animator->StateOf(*clip).Play(loop, 1, time);
}

}  // namespace quib
