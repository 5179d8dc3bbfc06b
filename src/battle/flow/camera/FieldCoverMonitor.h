#pragma once

#include "battle/flow/camera/FieldView.h"

namespace quib {

/// Buttons, notes and speech bubbles come and go. This tells when they have settled, so that the camera can
/// move whatever they hide out from under them.
class FieldCoverMonitor {
public:
    /// Call this in each frame with what has changed. True once, a few frames after the last change, but
    /// never while the field is held. `countsRemovals` says whether displays that have disappeared matter.
    bool HaveSettled(FieldView::Change change, bool countsRemovals, bool isHeld);
    static bool IsDialogueOpen();
    void Restart() { framesLeft = enough; }

    /// Whether the last change has added a display.
    bool WasCoverAdded() const { return hasMore; }
    /// Whether somebody is speaking, or has spoken since the last frame without a speech bubble. Nobody can
    /// plan then, so the field may move.
    bool IsDuringDialogue(bool isBubbleThere);

private:
    static constexpr int enough = 3;
    int framesLeft = enough;
    bool hasMore = false;
    bool isTalking = false, hasTalked = false;
};

}  // namespace quib
