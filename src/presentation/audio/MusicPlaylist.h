#pragma once

#include "presentation/audio/MusicItem.h"
#include "presentation/audio/Playlist.h"

namespace quib {

/// Plays one piece of music until it is given another one. That comes when the present item has ended if the
/// source is asked to reschedule:
///
///     playlist->SetNextItem(wildMusic);
///     source->Reschedule();
class MusicPlaylist : public Playlist {
public:
    const Ref<MusicItem>& NextItem() const { return nextItem; }
    /// None is silence.
    void SetNextItem(Ref<MusicItem> value);

    bool Advance() override;
    const SoundItem* Current() const override { return current; }

private:
    void PlanBreak();

    Ref<MusicItem> nextItem;
    int loopsToBreak = -1;  // below 0: there is none
    const SoundItem* current = nullptr;
};

}  // namespace quib
