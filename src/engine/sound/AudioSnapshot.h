#pragma once

#include <vector>

#include "engine/sound/AudioGroup.h"

namespace engine {

struct GroupLevel {
    Ref<AudioGroup> group;
    float volume = 0;  // in decibels, on top of the group's own
};
BOOST_DESCRIBE_STRUCT(GroupLevel, (), (group, volume))

/// How loud the groups are at some point of the game: softer music in a menu, for example. All other groups
/// keep their own volumes.
///
///     {"class": "AudioSnapshot", "levels": [{"group": "sounds/music.json", "volume": -12}]}
class AudioSnapshot : public Asset {
public:
    std::vector<GroupLevel> levels;

private:
    BOOST_DESCRIBE_CLASS(AudioSnapshot, (Asset), (levels), (), ())
};

}  // namespace engine
