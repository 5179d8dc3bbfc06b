#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "presentation/audio/Sound.h"

namespace quib {

/// The named sounds of an object and its children, for code that wants to know which of them it has started:
///
///     SoundCollection sounds(*this);
///     sounds.Play("growl");
///     sounds.StopAll();
///
/// Names are case-sensitive. Each is the whole `soundName`, also one with commas.
class SoundCollection : public Tracked {
public:
    explicit SoundCollection(Component& target) : target(&target) {}

    /// Looks again for the sounds, of which it otherwise knows those that were there at the first question.
    void Refresh();
    Sound* GetSound(std::string_view name);
    bool HasSound(std::string_view name) { return GetSound(name); }
    std::vector<std::string> AllSounds();

    /// None if nothing plays.
    SoundSourceBase* Play(std::string_view name);
    void Stop(std::string_view name);
    void StopAll();
    /// Even while it fades out.
    bool IsPlaying(std::string_view name);

private:
    struct Known {
        std::string name;
        Ref<Sound> sound;
        std::vector<Ref<SoundSourceBase>> sources{};  // that it has started and that haven't finished
    };

    void Gather(const Object& object);
    Known* Find(std::string_view name);
    static void Stop(const Known& known);
    void SourceFinished(SoundSourceBase* source, const FinishedPlayingArgs& how);

    Ref<Component> target;
    std::optional<std::vector<Known>> sounds;
};

}  // namespace quib
