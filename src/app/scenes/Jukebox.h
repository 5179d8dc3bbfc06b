#pragma once

#include <string>

#include "engine/ui/Toggle.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Plays all music of the game, one piece at a time. Battle music changes at the end of a loop, or at once.
/// Needs a MusicDirector beside it.
class Jukebox : public Component {
public:
    /// A piece from the folder `music`, such as "title". Unknown names give silence.
    void Play(const std::string& name);

private:
    Ref<Toggle> atOnce;

    Ref<SoundDef> tune;  // the current piece, unless it is battle music

    BOOST_DESCRIBE_CLASS(Jukebox, (Component), (), (), (atOnce))
};

}  // namespace quib
