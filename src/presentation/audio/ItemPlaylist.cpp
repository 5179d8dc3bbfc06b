/*
 * Picks the next item by the selection mode, then lets the item's probability decide whether to
 * keep it or draw again. A list with one item skips that test.
 */
#include "presentation/audio/ItemPlaylist.h"

#include "presentation/audio/SoundRandom.h"

namespace quib {

bool ItemPlaylist::Advance() {
    if (items.empty()) return false;
    if (items.size() == 1) {
        current = &items.front();
        return true;
    }
    constexpr int mostAttempts = 50;  // after that, any item will do
    // A rejected draw also moves last, so Sequential goes on to the following item.
    for (int i = 0; i < mostAttempts; ++i) {
        last = NextIndex();
        current = &items[last];
        const float probability = current->Probability();
        if (probability >= 1) break;
        if (probability > 0 && SoundRandom::Get().Value() <= probability) break;
    }
    return true;
}

int ItemPlaylist::NextIndex() {
    const int count = int(items.size());
    Random& random = SoundRandom::Get();
    switch (mode) {
        case SoundItemSelection::Sequential: return (last + 1) % count;
        case SoundItemSelection::Random: return random.Range(0, count);
        case SoundItemSelection::PartialRandom: {
            if (last < 0) return random.Range(0, count);
            // Draws from one item fewer and steps over the last index: with three items and last =
            // 1, a draw of 0 stays 0 and 1 becomes 2.
            const int other = random.Range(0, count - 1);
            return other < last ? other : other + 1;
        }
        case SoundItemSelection::FirstOnly: break;
    }
    return 0;
}

}  // namespace quib
