/*
 * Plays music as one continuous SoundDef whose custom playlist belongs to the director. Change
 * sets the playlist's next item, then either asks the playing source to reschedule or stops it and
 * starts a new play.
 */
#include "presentation/audio/MusicDirector.h"

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "presentation/audio/Sound.h"
#include "presentation/audio/SoundSourceScheduled.h"

namespace quib {

REGISTER_COMPONENT(MusicDirector)

void MusicDirector::OnEnabled() {
    playlist = std::make_shared<MusicPlaylist>();
    sound = std::make_unique<SoundDef>();
    sound->continuous = true;
    sound->sourceTemplate = sourceTemplate;
    sound->mixerGroup = mixerGroup;
    sound->fadeInDuration = fadeIn;
    sound->fadeOutDuration = fadeOut;
    sound->customPlaylist = playlist;
}

void MusicDirector::Change(MusicItem* next, bool immediate) {
    if (!playlist || (next && !next->mainItem.clip)) return;
    // Also check the source, since the music may have been stopped meanwhile.
    auto* source = Sound::GetPlayingSource<SoundSourceScheduled>(*this, sound.get());
    // A repeated request for silence needs nothing, but a repeated piece is started again if its
    // source has gone.
    if (playlist->NextItem() == next && (source || !next)) return;
    LogInfo("{0}: {1} music to {2}", Class().name, immediate ? "Change" : "Queue",
            next ? next->mainItem.clip->Name() : "<Silence>");
    playlist->SetNextItem(next);
    if (source && !immediate) return source->Reschedule();
    Stop();
    // With a null next the playlist cannot advance, so this starts nothing and the music just
    // ends.
    Sound::Play(*this, sound.get());
}

bool MusicDirector::IsPlaying() {
    return Sound::GetPlayingSource<SoundSourceScheduled>(*this, sound.get());
}

void MusicDirector::Stop() {
    Sound::Stop(*this, sound.get());
}

}  // namespace quib
