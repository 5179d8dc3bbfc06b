#pragma once

#include "game/catalog/MusicType.h"

namespace quib {

/// What dialogues ask of whatever chooses the music of a battle: a component of its scene.
class DialogueMusic {
public:
    /// Changes at once to the chapter's piece of this type.
    virtual void ChangeTo(MusicType type) = 0;

protected:
    ~DialogueMusic() = default;
};

}  // namespace quib
