/*
 * Restarts a countdown when displays change, so that a burst of changes is answered once, and
 * notes whether a dialogue is or was on.
 */
#include "battle/flow/camera/FieldCoverMonitor.h"

#include "ui/menus/MenuManager.h"

namespace quib {

bool FieldCoverMonitor::IsDialogueOpen() {
    const MenuManager* menus = MenuManager::Instance();
    return menus && menus->CaptureInput();
}

bool FieldCoverMonitor::HaveSettled(FieldView::Change change, bool countsRemovals, bool isHeld) {
    const bool wasTalking = std::exchange(isTalking, IsDialogueOpen());
    hasTalked = hasTalked || (wasTalking && !isTalking);
    if (change != FieldView::Change::None) {
        hasMore = change == FieldView::Change::More;
        framesLeft = hasMore || countsRemovals ? enough : 0;
    }
    return framesLeft > 0 && !isHeld && --framesLeft == 0;
}

bool FieldCoverMonitor::IsDuringDialogue(bool isBubbleThere) {
    const bool isTalk = hasTalked || isTalking;
    // Cleared after the result is taken, so the first frame without a bubble still counts as part
    // of the dialogue.
    if (!isBubbleThere) hasTalked = false;
    return isTalk;
}

}  // namespace quib
