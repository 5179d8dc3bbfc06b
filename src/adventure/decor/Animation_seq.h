#pragma once

#include <vector>

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/routines/Routine.h"

namespace engine {
class Sprite;
}

namespace quib {

/// A flip-book: plays pictures through the material beside it, and so on everything that shares the material.
class Animation_seq : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine Play();
    void ShowNext();

    float fps = 24;
    std::vector<Ref<Sprite>> frames;

    size_t frameIndex = 0;

    BOOST_DESCRIBE_CLASS(Animation_seq, (Component), (), (), (fps, frames))
};

}  // namespace quib
