#pragma once

#include <optional>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioOutput.h"

/// A small way to play sounds, for programs without the presentation. The game has its own, in
/// presentation/audio.
namespace quib::Core {

class SoundSource;

/// Plays one of several clips, at random:
///
///     Core::Sound step{.clips = {left, right}, .randomPitch = 0.1f};
///     step.Play(&Owner());
struct Sound {
    std::vector<Ref<AudioClip>> clips = {};
    Ref<SoundSource> sourceTemplate = nullptr;  // what plays it; none: a plain one
    Ref<AudioGroup> group = nullptr;
    float volume = 1;
    float randomVolume = 0;  // up to this much more or less
    float pitch = 1;
    float randomPitch = 0;

    /// None if there are no clips. The place is seen from the parent.
    SoundSource* Play(Object* parent, glm::vec3 offset = glm::vec3(0), bool loop = false) const;

    BOOST_DESCRIBE_CLASS(Sound, (), (clips, sourceTemplate, group, volume, randomVolume, pitch, randomPitch),
                         (), ())
};

/// Plays them, with the output beside it, and is used again when it is done.
class SoundSource : public Component {
public:
    static SoundSource& GetSource(const Ref<SoundSource>& original);
    static void ReturnSource(const Ref<SoundSource>& original, SoundSource& instance);

    void Play(const Sound& sound, Object* parent, glm::vec3 offset, bool loop);
    void Stop();

    /// None when it is done.
    const Sound* CurrentSound() const { return sound ? &*sound : nullptr; }
    /// Listeners also hear of the later sounds that it plays.
    Multicast<SoundSource&> OnComplete;

protected:
    void OnEnabled() override { source = Get<AudioOutput>(); }
    void OnFrame() override;

private:
    void Complete();

    Ref<AudioOutput> source;
    std::optional<Sound> sound;

    BOOST_DESCRIBE_CLASS(SoundSource, (Component), (), (), ())
};

}  // namespace quib::Core
