#pragma once

#include "presentation/audio/MusicItem.h"
#include "presentation/audio/Playlist.h"

namespace quib {

/// Repeats one piece of music until it is given another. By default the change comes one item late, because
/// the next item is already scheduled. To change after the current item, ask the source to reschedule:
///
///     playlist->SetNextItem(wildMusic);
///     source->Reschedule();
class MusicPlaylist : public Playlist {
public:
    const Ref<MusicItem>& NextItem() const { return nextItem; }
    /// Null means silence.
    void SetNextItem(Ref<MusicItem> value);

    bool Advance() override;
    const SoundItem* Current() const override { return current; }

private:
    void PlanBreak();

    Ref<MusicItem> nextItem;
    int loopsToBreak = -1;  // negative: no break
    const SoundItem* current = nullptr;
};

}  // namespace quib
