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

/// Plays the pieces of the soundtrack that the player has found, one after the other. Its children are the
/// pieces, in their order.
class OSTManager : public Component {
public:
    /// The piece that plays stops instead.
    void PlayOst(OSTItem& item, UIOstItem& row);
    void StopOst();
    void PlayNext();
    /// For a press on the player itself: plays the first one that was found, or stops.
    void PlayOrStop();

protected:
    void OnEnabled() override;
    void OnDisabled() override { StopOst(); }

private:
    void Finished(SoundSourceBase* source, FinishedPlayingArgs how);
    std::vector<UIOstItem*> Rows() const;

    Ref<AudioSnapshot> ostSnapshot;  // how the rest sounds meanwhile
    Ref<Object> stopButton;          // there as long as something plays

    Ref<OSTItem> currentOSTItem;
    Ref<UIOstItem> currentUiOSTItem;
    Ref<SoundSourceBase> currentSoundSourcePlaying;

    BOOST_DESCRIBE_CLASS(OSTManager, (Component), (), (), (ostSnapshot, stopButton))
};

}  // namespace quib
