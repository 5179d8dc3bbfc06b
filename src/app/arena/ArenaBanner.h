#pragma once

#include "battle/grid/Phase.h"
#include "engine/objects/Object.h"
#include "presentation/audio/MusicPlaylist.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Says how the level has ended, and invites to another one. It needs a MusicDirector beside it.
class ArenaBanner : public Component {
protected:
    void OnEnabled() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void Decided(bool isWon);

    Ref<Object> hint;  // makes room for one of these
    Ref<Object> won, lost;
    Ref<Object> invitation;
    Ref<MusicItem> music;  // until it is decided
    Ref<SoundDef> victory, defeat;

    BOOST_DESCRIBE_CLASS(ArenaBanner, (Component), (), (),
                         (hint, won, lost, invitation, music, victory, defeat))
};

}  // namespace quib
