#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "presentation/audio/SoundDef.h"

namespace quib {

/// Optional settings for a frame of a comic.
class ComicFrame : public Component {
public:
    float minimumTime = 0;  // seconds before the frame can be left
    bool continueAutomatically = false;
    std::vector<Ref<SoundDef>> playSounds;
    std::vector<Ref<SoundDef>> stopSounds;

private:
    BOOST_DESCRIBE_CLASS(ComicFrame, (Component),
                         (minimumTime, continueAutomatically, playSounds, stopSounds), (), ())
};

}  // namespace quib
