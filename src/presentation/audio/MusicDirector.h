#pragma once

#include "presentation/audio/MusicPlaylist.h"
#include "presentation/audio/SoundSourceBase.h"

namespace quib {

/// Plays one piece of music after another without a gap. A change waits for the end of the current loop, or
/// happens at once with a fade.
class MusicDirector : public Component {
public:
    /// Null means silence. A piece that is already playing continues.
    void Change(MusicItem* next, bool immediate);
    /// Fades out first.
    void Stop();
    bool IsPlaying();

    // Read when the component is enabled.
    Ref<AudioGroup> mixerGroup;
    Ref<SoundSourceBase> sourceTemplate;
    float fadeIn = 0;
    float fadeOut = 0;

protected:
    void OnEnabled() override;

private:
    std::unique_ptr<SoundDef> sound;
    std::shared_ptr<MusicPlaylist> playlist;

    BOOST_DESCRIBE_CLASS(MusicDirector, (Component), (mixerGroup, sourceTemplate, fadeIn, fadeOut), (), ())
};

}  // namespace quib
