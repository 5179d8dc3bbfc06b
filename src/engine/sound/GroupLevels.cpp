/*
 * Works out how loud a group is from its own volume, its parameter and the snapshot shown, added
 * up in decibels through all its parents. Show sets the goals of a fade, Advance moves it on, and
 * VolumeOf gives the factor at this moment.
 */
#include "engine/sound/GroupLevels.h"

#include <algorithm>
#include <cmath>

namespace engine {

GroupLevels::Level& GroupLevels::LevelOf(const Ref<AudioGroup>& group) {
    auto known =
        std::find_if(levels.begin(), levels.end(), [&](auto& level) { return level.group == group; });
    return known != levels.end() ? *known : levels.emplace_back(Level{group});
}

void GroupLevels::Show(const AudioSnapshot* snapshot, double seconds) {
    // Each fade begins at the present level, so a new snapshot in the middle of one makes no jump.
    // Groups the snapshot doesn't name go back to 0.
    for (Level& level : levels)
        level = {level.group, Now(level), 0};
    if (snapshot)
        for (const GroupLevel& wanted : snapshot->levels)
            LevelOf(wanted.group).to = wanted.volume;
    duration = seconds;
    // Without a duration the fade is over at once, and Advance never divides by 0.
    progress = seconds > 0 ? 0 : 1;
}

void GroupLevels::Advance(double seconds) {
    if (progress < 1) progress = std::min(progress + seconds / duration, 1.0);
}

float GroupLevels::VolumeOf(const AudioGroup* group) const {
    constexpr float silence = -80;
    float decibels = 0;
    for (; group; group = group->parent.Get()) {
        auto parameter = parameters.find(group->parameter);
        auto level =
            std::find_if(levels.begin(), levels.end(), [&](auto& one) { return one.group == group; });
        float set = parameter != parameters.end() ? parameter->second : 0;
        float shown = level != levels.end() ? Now(*level) : 0;
        // One silent part anywhere up the tree mutes the group, whatever the others add.
        if (std::min({group->volume, set, shown}) <= silence) return 0;
        decibels += group->volume + set + shown;
    }
    // A group at -3 with a snapshot level of -12 under a parent at -5 gets -20 decibels, a factor
    // of 0.1.
    return std::pow(10.0f, decibels / 20);
}

}  // namespace engine
