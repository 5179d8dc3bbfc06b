#pragma once

#include "battle/flow/camera/FieldView.h"

namespace quib {

/// Buttons, notes and speech bubbles come and go. This says when they have come to rest, so that what they
/// hide may come out from below.
class CoverWatch {
public:
    /// To be told in each frame what has changed; true once, some frames after the last change. As long as
    /// the field is held they don't rest. What has gone only matters if somebody minds that.
    bool HaveSettled(FieldView::Change change, bool mindsLess, bool isHeld);
    static bool IsTalkOpen();
    void BeginAnew() { framesLeft = enough; }

    /// There is more than before, and not only less.
    bool HaveMore() const { return hasMore; }
    /// Somebody speaks, or has spoken since the last time that all of his bubble was gone. Nobody can plan
    /// then, so the field may move.
    bool IsTalk(bool isBubbleThere);

private:
    static constexpr int enough = 3;
    int framesLeft = enough;
    bool hasMore = false;
    bool isTalking = false, hasTalked = false;
};

}  // namespace quib
