/*
 * Counts down the frames since the displays last changed, and remembers a finished dialogue until
 * a frame without a bubble is reported.
 */
#include "battle/flow/camera/CoverWatch.h"

#include "ui/menus/MenuManager.h"

namespace quib {

bool CoverWatch::IsTalkOpen() {
    const MenuManager* menus = MenuManager::Instance();
    return menus && menus->CaptureInput();
}

bool CoverWatch::HaveSettled(FieldView::Change change, bool mindsLess, bool isHeld) {
    const bool wasTalking = std::exchange(isTalking, IsTalkOpen());
    hasTalked = hasTalked || (wasTalking && !isTalking);
    if (change != FieldView::Change::None) {
        hasMore = change == FieldView::Change::More;
        framesLeft = hasMore || mindsLess ? enough : 0;
    }
    // The frame of the change already counts: 3 becomes 2 at once, so the second quiet frame after
    // it returns true.
    return framesLeft > 0 && !isHeld && --framesLeft == 0;
}

bool CoverWatch::IsTalk(bool isBubbleThere) {
    const bool isTalk = hasTalked || isTalking;
    if (!isBubbleThere) hasTalked = false;
    return isTalk;
}

}  // namespace quib
