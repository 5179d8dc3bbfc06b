#pragma once

#include "game/catalog/MusicType.h"

namespace quib {

/// How dialogues control the music of a battle. Implemented by a component of its scene.
class DialogueMusic {
public:
    /// Switches to the chapter's track of this type at once.
    virtual void ChangeTo(MusicType type) = 0;

protected:
    ~DialogueMusic() = default;
};

}  // namespace quib
