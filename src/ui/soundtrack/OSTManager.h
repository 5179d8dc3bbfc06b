#pragma once

#include <vector>

#include "engine/objects/Component.h"
#include "presentation/audio/SoundSourceBase.h"

namespace engine {
class AudioSnapshot;
}

namespace quib {

class OSTItem;
class UIOstItem;

/// Plays the soundtrack pieces the player has found, one after another. Its children are the pieces, in
/// order.
class OSTManager : public Component {
public:
    /// Stops the piece instead if it is already playing.
    void PlayOst(OSTItem& item, UIOstItem& row);
    void StopOst();
    void PlayNext();
    /// Stops the music, or plays the first piece that was found.
    void PlayOrStop();

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopOst(); }

private:
    void Finished(SoundSourceBase* source, FinishedPlayingArgs how);
    std::vector<UIOstItem*> Rows() const;

    Ref<AudioSnapshot> ostSnapshot;  // the audio mix while a piece plays
    Ref<Object> stopButton;          // active while a piece plays

    Ref<OSTItem> currentOSTItem;
    Ref<UIOstItem> currentUiOSTItem;
    Ref<SoundSourceBase> currentSoundSourcePlaying;

    BOOST_DESCRIBE_CLASS(OSTManager, (Component), (), (), (ostSnapshot, stopButton))
};

}  // namespace quib
