/*
 * Returns the main item of the current piece again and again, and counts down to its break item.
 */
#include "presentation/audio/MusicPlaylist.h"

#include <cmath>

#include "engine/data/Describe.h"
#include "presentation/audio/SoundRandom.h"

namespace quib {

REGISTER_ASSET(MusicItem)

void MusicPlaylist::SetNextItem(Ref<MusicItem> value) {
    if (nextItem == value) return;
    nextItem = value;
    PlanBreak();
}

void MusicPlaylist::PlanBreak() {
    const bool hasBreaks = nextItem && nextItem->breakItem.clip && nextItem->breakAfter.max > 0;
    // A value of 2 gives main, main, break, and then a new number is drawn; 0 plays the break at
    // once.
    loopsToBreak = hasBreaks ? int(std::nearbyint(nextItem->breakAfter.Random(SoundRandom::Get()))) : -1;
}

bool MusicPlaylist::Advance() {
    current = nullptr;
    if (!nextItem) return false;
    if (loopsToBreak == 0) {
        current = &nextItem->breakItem;
        PlanBreak();
    } else {
        current = &nextItem->mainItem;
        if (loopsToBreak > 0) --loopsToBreak;
    }
    return bool(current->clip);
}

}  // namespace quib
