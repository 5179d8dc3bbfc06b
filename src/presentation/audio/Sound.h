#pragma once

#include <glm/vec3.hpp>
#include <string>
#include <string_view>

#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays sounds on an object, and gives an object's sounds names:
///
///     Sound::Play(*this, hurtSound);            // a Ref<SoundDef>
///     Sound::Play(*this, "growl");              // of a Sound component here or on a direct child
///     Sound::Play(*this, stepSound, 1, pitch);
///
/// Sounds stop when their object is destroyed or hidden. With DestroyWithWarning, when the scene is unloaded
/// or when a menu or button leaves, they fade out or play to their end first, depending on the SoundDef.
class Sound : public Component {
public:
    /// Returns null if nothing plays: there is no sound, its probability was against it, too many of its kind
    /// are playing, or the target is inactive. For the result see SoundSourceBase.
    static SoundSourceBase* Play(Component& target, SoundDef* sound, float volume = 1, float pitch = 1);
    static SoundSourceBase* Play(Component& target, std::string_view name, float volume = 1, float pitch = 1);
    /// Fades out first, if the sound has a fade-out.
    static void Stop(Component& target, const SoundDef* sound);
    static void Stop(Component& target, std::string_view name);
    static bool IsPlaying(Component& target, const SoundDef* sound);
    static bool IsPlaying(Component& target, std::string_view name);
    template <class Source = SoundSourceBase>
    static Source* GetPlayingSource(Component& target, const SoundDef* sound);

    static SoundDef* FindSound(Component& target, std::string_view name);

    /// Plays this component's own sound.
    SoundSourceBase* Play(float volume = 1, float pitch = 1);
    /// The same on another object, and at a place in the world.
    SoundSourceBase* Play(Component& target, glm::vec3 place, float volume = 1, float pitch = 1);
    void Stop() { Stop(*this); }
    void Stop(Component& target) { Stop(target, sound.Get()); }

    std::string soundName;  // or several, separated by commas
    Ref<SoundDef> sound;

protected:
    void OnEnabled() override;

private:
    bool HasName(std::string_view name) const;

    bool playWhenEnabled = false;

    BOOST_DESCRIBE_CLASS(Sound, (Component), (soundName, sound), (), (playWhenEnabled))
};

template <class Source>
Source* Sound::GetPlayingSource(Component& target, const SoundDef* sound) {
    if (!sound) return nullptr;
    for (const Object* child : target.Owner().Children())
        if (auto* source = child->Get<Source>(); source && source->IsPlaying(*sound)) return source;
    return nullptr;
}

}  // namespace quib
