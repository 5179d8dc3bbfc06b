#pragma once

#include <string>

#include "engine/ui/Toggle.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Plays all music of the game, one piece at a time. Music for battles changes where a loop ends, or at once.
/// It needs a MusicDirector beside it.
class Jukebox : public Component {
public:
    /// A piece of the folder `music`, as in "title". What isn't there is silence.
    void Play(const std::string& name);

private:
    Ref<Toggle> atOnce;

    Ref<SoundDef> tune;  // that plays now, if it isn't for battles

    BOOST_DESCRIBE_CLASS(Jukebox, (Component), (), (), (atOnce))
};

}  // namespace quib
