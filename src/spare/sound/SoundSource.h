#pragma once

#include <optional>
#include <vector>

#include "core/Engine.h"
#include "engine/events/Multicast.h"
#include "engine/objects/Object.h"
#include "engine/sound/AudioOutput.h"

/// A minimal sound player, for programs without the presentation. The game uses presentation/audio.
namespace quib::Core {

class SoundSource;

/// Plays a random one of several clips:
///
///     Core::Sound step{.clips = {left, right}, .randomPitch = 0.1f};
///     step.Play(&Owner());
struct Sound {
    std::vector<Ref<AudioClip>> clips = {};
    Ref<SoundSource> sourceTemplate = nullptr;  // template of the source; null: a plain one
    Ref<AudioGroup> group = nullptr;
    float volume = 1;
    float randomVolume = 0;  // largest random change in either direction
    float pitch = 1;
    float randomPitch = 0;

    /// Null if there are no clips. The offset is in the parent's space.
    SoundSource* Play(Object* parent, glm::vec3 offset = glm::vec3(0), bool loop = false) const;

    BOOST_DESCRIBE_CLASS(Sound, (), (clips, sourceTemplate, group, volume, randomVolume, pitch, randomPitch),
                         (), ())
};

/// Plays one sound with the output beside it, and is then reused.
class SoundSource : public Component {
public:
    static SoundSource& GetSource(const Ref<SoundSource>& original);
    static void ReturnSource(const Ref<SoundSource>& original, SoundSource& instance);

    void Play(const Sound& sound, Object* parent, glm::vec3 offset, bool loop);
    void Stop();

    /// Null when it is done.
    const Sound* CurrentSound() const { return sound ? &*sound : nullptr; }
    /// Listeners stay subscribed when the source is reused.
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
