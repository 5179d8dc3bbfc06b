#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// State shared by the elements of a level but owned by none of them, such as a group's hitpoints or delayed
/// deaths. Each part lives as long as the game, so it has to reset itself whenever a level is built, even if
/// it is the same level again.
class LevelPart : public WorldPart {
public:
    /// Resets all parts. The grid calls this before it creates its first element.
    static void BeginLevel();

protected:
    LevelPart();
    virtual void ResetLevelState() = 0;
};

}  // namespace quib
