#pragma once

#include "game/catalog/MusicType.h"

namespace quib {

/// What dialogues ask of whatever chooses the music of a battle: a component of its scene.
class DialogueMusic {
public:
    /// Of the chapter's pieces the one of this type, at once.
    virtual void ChangeTo(MusicType type) = 0;

protected:
    ~DialogueMusic() = default;
};

}  // namespace quib
