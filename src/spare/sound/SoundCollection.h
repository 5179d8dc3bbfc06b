#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "presentation/audio/Sound.h"

namespace quib {

/// Plays the named sounds of an object and its children, and keeps track of those it has started:
///
///     SoundCollection sounds(*this);
///     sounds.Play("growl");
///     sounds.StopAll();
///
/// A name is the complete `soundName`, even if that contains commas. Case is ignored.
class SoundCollection : public Tracked {
public:
    explicit SoundCollection(Component& target) : target(&target) {}

    /// Searches for sounds again. Otherwise the first search counts.
    void Refresh();
    Sound* GetSound(std::string_view name);
    bool HasSound(std::string_view name) { return GetSound(name); }
    std::vector<std::string> AllSounds();

    /// Null if nothing plays.
    SoundSourceBase* Play(std::string_view name);
    void Stop(std::string_view name);
    void StopAll();
    /// Includes fade-outs.
    bool IsPlaying(std::string_view name);

private:
    struct Known {
        std::string name;
        Ref<Sound> sound;
    };
    /// Even if its sound is no longer found by name.
    struct Playing {
        Ref<Sound> sound;
        Ref<SoundSourceBase> source;
    };

    void Gather(const Object& object);
    Known* Find(std::string_view name);
    bool IsPlaying(const Ref<Sound>& sound) const;
    void Stop(const Ref<Sound>& sound);
    void SourceFinished(SoundSourceBase* source, const FinishedPlayingArgs& how);

    Ref<Component> target;
    std::optional<std::vector<Known>> sounds;
    std::vector<Playing> playing;
};

}  // namespace quib
