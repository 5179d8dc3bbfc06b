#pragma once

#include <map>
#include <string>

#include "engine/sound/AudioSnapshot.h"

namespace engine {

/// The current volume of each group: its own, the snapshot's and the one that the game has set for its
/// parameter, together with those of all groups above it.
class GroupLevels {
public:
    /// In decibels; -80 and less are silence. The group needn't be loaded yet.
    void SetParameter(const std::string& name, float decibels) { parameters[name] = decibels; }

    /// Null returns all groups to their own volumes.
    void Show(const AudioSnapshot* snapshot, double seconds);
    void Advance(double seconds);

    /// As a factor, not in decibels.
    float VolumeOf(const AudioGroup* group) const;

private:
    struct Level {
        Ref<AudioGroup> group;
        float from = 0;
        float to = 0;
    };

    float Now(const Level& level) const { return level.from + (level.to - level.from) * float(progress); }
    Level& LevelOf(const Ref<AudioGroup>& group);

    std::map<std::string, float> parameters;
    std::vector<Level> levels;  // of all groups that a snapshot has changed
    double duration = 0;
    double progress = 1;  // of the change to the snapshot
};

}  // namespace engine
