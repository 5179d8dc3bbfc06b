#pragma once

#include "core/Engine.h"
#include "engine/frame/World.h"

namespace quib {

/// What the elements of a level share although it belongs to none of them: the hitpoints of a group, deaths
/// that are held back. There is one for the whole game, and it forgets when a level is built: that may be the
/// same one again.
class LevelPart : public WorldPart {
public:
    /// The grid says so before it makes its first element.
    static void BeginLevel();

protected:
    LevelPart();
    virtual void ForgetLevel() = 0;
};

}  // namespace quib
