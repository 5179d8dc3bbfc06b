/*
 * Plays one soundtrack piece at a time and moves on when it ends by itself. Starting a piece goes
 * through PlayOst, which first clears the old one with StopOst. The current item, row and sound
 * source are shared state: the source tells whether a finish event still matters, and the row
 * tells where to continue.
 */
#include "ui/soundtrack/OSTManager.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/objects/Object.h"
#include "engine/ui/AuthoredCall.h"
#include "game/catalog/UnlockableItem.h"
#include "presentation/audio/AudioManager.h"
#include "ui/soundtrack/UIIItemUnreadBadge.h"
#include "ui/soundtrack/UIOstButton.h"
#include "ui/soundtrack/UIOstItem.h"

namespace quib {

REGISTER_COMPONENT(OSTManager)
REGISTER_CALL(OSTManager, StopOst)
REGISTER_CALL(OSTManager, PlayOrStop)

void OSTManager::OnEnabled() {
    if (stopButton) stopButton->SetActive(false);
}

std::vector<UIOstItem*> OSTManager::Rows() const {
    std::vector<UIOstItem*> rows;
    // Children without a row or an item are skipped, but rows that can't be played yet are
    // included.
    for (const auto& child : Owner().Children())
        if (auto* row = child->Get<UIOstItem>(); row && row->Item()) rows.push_back(row);
    return rows;
}

void OSTManager::PlayOst(OSTItem& item, UIOstItem& row) {
    // Must be read before StopOst, which clears the current item.
    const bool wasPlaying = currentOSTItem == &item;
    StopOst();
    if (wasPlaying) return;
    UIIItemUnreadBadge::MarkAsRead(item, true);
    AudioManager::Instance()->TransitionToSnapshot(*this, ostSnapshot.Get());
    // Not on this object: the music fades out after its page has closed.
    currentSoundSourcePlaying = AudioManager::Instance()->PlayPermanentSound(item.soundDef.Get());
    if (currentSoundSourcePlaying)
        currentSoundSourcePlaying->FinishedPlaying.Subscribe(this, &OSTManager::Finished);
    currentOSTItem = &item;
    currentUiOSTItem = &row;
    row.ShowPlaying(true);
    if (stopButton) stopButton->SetActive(true);
}

void OSTManager::StopOst() {
    // Clear the source first, so that Finished doesn't go on to the next piece.
    if (const Ref<SoundSourceBase> source = std::exchange(currentSoundSourcePlaying, nullptr)) source->Stop();
    if (currentUiOSTItem) currentUiOSTItem->ShowPlaying(false);
    AudioManager::Instance()->ResetSnapshot(*this, ostSnapshot.Get());
    if (stopButton) stopButton->SetActive(false);
    currentOSTItem = nullptr;
    currentUiOSTItem = nullptr;
}

void OSTManager::Finished(SoundSourceBase* source, FinishedPlayingArgs how) {
    // Ignores a source that was replaced or stopped through StopOst. The current row is kept,
    // because PlayNext needs it to find its place.
    if (currentSoundSourcePlaying != source) return;
    currentSoundSourcePlaying = nullptr;
    if (!how.stopped) PlayNext();
}

void OSTManager::PlayNext() {
    std::vector<UIOstItem*> rows = Rows();
    const auto current = std::ranges::find(rows, currentUiOSTItem.Get());
    if (current == rows.end()) return;
    // With rows A, B, C, D and B current, the order becomes C, D, A, B. If the last row is
    // current, the order stays and the search starts at the first.
    std::ranges::rotate(rows, current + 1);  // the current one comes last
    // If no other row is playable, the search reaches the current one, and PlayOst then stops the
    // music, as its item is still set.
    for (UIOstItem* row : rows)
        if (row == currentUiOSTItem.Get() || (row->Button() && row->Button()->IsInteractable()))
            return PlayOst(*row->Item(), *row);
}

void OSTManager::PlayOrStop() {
    if (currentOSTItem) return StopOst();
    for (UIOstItem* row : Rows())
        if (row->Button() && row->Button()->IsInteractable()) return PlayOst(*row->Item(), *row);
}

}  // namespace quib
