/*
 * Picks a clip for the facing angle and tells whether to mirror it.
 */
#include "adventure/walking/EightWayAnimation.h"

#include <cmath>
#include <numbers>

#include "adventure/house/FaceDirection.h"

namespace quib {

const Ref<SpriteClip>& EightWayAnimation::Choose(float angle, float& flipX) const {
    // At three quarters of pi this gives -1 with upRight, which shows up left.
    flipX = std::abs(angle) < std::numbers::pi_v<float> / 2 ? 1 : -1;
    switch (AngleToEighth(angle)) {
        case 1:
        case 3: return upRight;
        case 2: return up;
        case -1:
        case -3: return downRight;
        case -2: return down;
        default: return right;
    }
}

}  // namespace quib
