#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace engine {
class SpriteClip;
}

namespace quib {

/// One clip for each direction a character can face. Those for the left are mirrored.
struct EightWayAnimation {
    Ref<SpriteClip> up, upRight, right, downRight, down;

    /// Takes an angle as in FaceDirection.h. Sets `flipX` to -1 if the picture has to be mirrored. Throws
    /// like AngleToFaceDirection.
    const Ref<SpriteClip>& Choose(float angle, float& flipX) const;

    BOOST_DESCRIBE_CLASS(EightWayAnimation, (), (up, upRight, right, downRight, down), (), ())
};

}  // namespace quib
