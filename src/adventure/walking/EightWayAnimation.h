#pragma once

#include <boost/describe/class.hpp>

#include "core/Engine.h"
#include "engine/references/Ref.h"

namespace engine {
class SpriteClip;
}

namespace quib {

/// A clip for each side from which a character is seen. To look left, it is mirrored.
struct EightWayAnimation {
    Ref<SpriteClip> up, upRight, right, downRight, down;

    /// For an angle as in FaceDirection.h. `flipX` is -1 if the picture has to be mirrored. Throws for what
    /// is no angle.
    const Ref<SpriteClip>& Choose(float angle, float& flipX) const;

    BOOST_DESCRIBE_CLASS(EightWayAnimation, (), (up, upRight, right, downRight, down), (), ())
};

}  // namespace quib
