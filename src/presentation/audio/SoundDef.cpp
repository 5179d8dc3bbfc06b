/*
 * Hands out the playlist for a play and applies the sound's probability to it. GetPlaylist begins
 * a play at its first item, and Next moves a continuous one on.
 */
#include "presentation/audio/SoundDef.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "presentation/audio/SoundRandom.h"
#include "presentation/audio/SoundSourceBase.h"

namespace quib {

REGISTER_ASSET(SoundDef)

std::shared_ptr<Playlist> SoundDef::GetPlaylist() {
    if (probability <= 0 || (!customPlaylist && !HasEnabledItems())) return nullptr;
    std::shared_ptr<Playlist> playlist = customPlaylist;
    if (!playlist && !continuous) playlist = sharedPlaylist;
    // The playlist refers to this SoundDef's items, so it must not outlive them, and it keeps the
    // mode it was made with.
    if (!playlist) playlist = std::make_shared<ItemPlaylist>(items, mode);
    if (!continuous && !customPlaylist) sharedPlaylist = playlist;
    // The chance is drawn before Advance, so a play that loses it leaves the shared playlist where
    // it was.
    return IsChosen() && playlist->Advance() && playlist->Current() ? playlist : nullptr;
}

const SoundItem* SoundDef::Next(Playlist& playlist) const {
    if (!continuous) return nullptr;
    if (IsChosen()) playlist.Advance();  // otherwise the same item repeats
    return playlist.Current();
}

bool SoundDef::IsChosen() const {
    return probability >= 1 || SoundRandom::Get().Value() <= probability;
}

int SoundDef::CountEnabledItems() const {
    return int(std::ranges::count_if(items, [](const SoundItem& item) { return item.Probability() > 0; }));
}

float SoundDef::RandomVolumeSample() const {
    return SoundRandom::Get().Range(-randomVolume, randomVolume);
}

float SoundDef::RandomPitchSample() const {
    return SoundRandom::Get().Range(-randomPitch, randomPitch);
}

}  // namespace quib
