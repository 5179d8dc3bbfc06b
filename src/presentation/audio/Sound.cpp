/*
 * Starts, stops and finds the sounds of a target, whose playing sources are its direct children;
 * Stop and IsPlaying search those, so there is no separate list to keep. Names are first resolved
 * to a SoundDef by FindSound. A play passes the limits and the concurrency rule before it takes a
 * playlist and a pooled source.
 */
#include "presentation/audio/Sound.h"

#include <algorithm>

#include "core/collections/PooledList.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "presentation/audio/SoundPool.h"

namespace quib {

REGISTER_COMPONENT(Sound)

void Sound::OnEnabled() {
    if (playWhenEnabled) Play();
}

SoundSourceBase* Sound::Play(float volume, float pitch) {
    return Play(*this, Owner().transform.WorldPosition(), volume, pitch);
}

SoundSourceBase* Sound::Play(Component& target, glm::vec3 place, float volume, float pitch) {
    SoundSourceBase* source = Play(target, sound.Get(), volume, pitch);
    if (!source) return nullptr;
    source->Owner().transform.SetWorldPosition(place);
    if (!soundName.empty()) source->Owner().SetName(soundName + " playing on " + target.Owner().Name());
    return source;
}

/// Limits how often a sound plays per frame, so that many hits at once sound like one.
static bool IsWithinLimits(SoundDef& sound, const SoundSourceBase& source) {
    const uint32_t frame = World::Current().time.Frame();
    if (source.maxPlaysPerFrame > 0) {
        // The first play in a new frame resets the count. With a limit of 2, the third play in the
        // same frame is refused. The count is kept in the SoundDef, so all targets share it.
        if (std::exchange(sound.lastPlayedFrame, frame) != frame) sound.playsThisFrame = 0;
        if (sound.playsThisFrame >= source.maxPlaysPerFrame) return false;
        ++sound.playsThisFrame;
    }
    return source.maxSameSoundPlaying <= 0 || sound.playingCount < source.maxSameSoundPlaying;
}

SoundSourceBase* Sound::Play(Component& target, SoundDef* sound, float volume, float pitch) {
    if (!sound || !target.Owner().IsActiveInTree()) return nullptr;
    SoundPool& pool = SoundPool::Current();
    SoundSourceBase& original = sound->sourceTemplate ? *sound->sourceTemplate : pool.DefaultTemplate();
    if (!IsWithinLimits(*sound, original)) return nullptr;
    if (sound->concurrency != SoundConcurrency::PlayMultiple && IsPlaying(target, sound)) {
        if (sound->concurrency == SoundConcurrency::IgnoreLatter) return nullptr;
        // With a fade-out, the former play is still heard while the new one starts.
        Stop(target, sound);
    }
    // GetPlaylist moves a shared playlist on, so it comes after the checks: a play they refuse
    // must not use up an item.
    auto playlist = sound->GetPlaylist();
    if (!playlist) return nullptr;
    SoundSourceBase& source = pool.Get(original, target.Owner());
    if (source.Play(*sound, std::move(playlist), volume, pitch)) return &source;
    // The source has already been taken from the pool, and a play that never began does not return
    // it by itself.
    pool.Return(source);
    return nullptr;
}

void Sound::Stop(Component& target, const SoundDef* sound) {
    if (!sound) return;
    // Works on a copy because Stop can call listeners that add or remove children.
    for (const IntrusivePtr<Object>& child : EnumeratePooledCopy(target.Owner().Children()))
        if (auto* source = child->Get<SoundSourceBase>()) source->Stop(*sound);
}

bool Sound::IsPlaying(Component& target, const SoundDef* sound) {
    return GetPlayingSource(target, sound);
}

SoundSourceBase* Sound::Play(Component& target, std::string_view name, float volume, float pitch) {
    return Play(target, FindSound(target, name), volume, pitch);
}

void Sound::Stop(Component& target, std::string_view name) {
    Stop(target, FindSound(target, name));
}

bool Sound::IsPlaying(Component& target, std::string_view name) {
    return IsPlaying(target, FindSound(target, name));
}

static char ToLower(char letter) {
    return letter >= 'A' && letter <= 'Z' ? char(letter + 'a' - 'A') : letter;
}

bool Sound::HasName(std::string_view name) const {
    std::string_view rest = soundName;
    while (!rest.empty()) {
        // For "growl, bark" the first name ends at 5; six characters go, then the space, which
        // leaves "bark". Without a comma, the name ends with the text.
        const size_t end = std::min(rest.find(','), rest.size());
        if (!name.empty() && std::ranges::equal(rest.substr(0, end), name, {}, ToLower, ToLower)) return true;
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (rest.starts_with(' ')) rest.remove_prefix(1);
    }
    return false;
}

// The target's own components come before those of its children, and the first active match wins.
// Null means no match, which Play and Stop accept.
SoundDef* Sound::FindSound(Component& target, std::string_view name) {
    const auto find = [&](const Object& object) -> const Sound* {
        for (const Component* component : object.Components())
            if (auto* sound = dynamic_cast<const Sound*>(component);
                sound && sound->IsActiveAndEnabled() && sound->HasName(name))
                return sound;
        return nullptr;
    };
    const Sound* found = find(target.Owner());
    for (const Object* child : target.Owner().Children())
        if (!found) found = find(*child);
    return found ? found->sound.Get() : nullptr;
}

}  // namespace quib
