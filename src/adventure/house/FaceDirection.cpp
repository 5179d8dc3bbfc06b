/*
 * Converts between angles, eighths of a circle and the eight face directions. GetFaceDirection
 * takes the angle from atan2, AngleToEighth rounds it to a signed count of eighths, and
 * AngleToFaceDirection looks that count up in a table for its sign.
 */
#include "adventure/house/FaceDirection.h"

#include <cmath>
#include <numbers>
#include <stdexcept>

namespace quib {

// An eighth of a circle in radians, so 45 degrees.
static constexpr float eighth = std::numbers::pi_v<float> / 4;

float FaceDirectionToAngle(FaceDirection direction) {
    switch (direction) {
        case FaceDirection::RightUp: return eighth;
        case FaceDirection::Up: return 2 * eighth;
        case FaceDirection::LeftUp: return 3 * eighth;
        case FaceDirection::Left: return 4 * eighth;
        case FaceDirection::LeftDown: return -3 * eighth;
        case FaceDirection::Down: return -2 * eighth;
        case FaceDirection::RightDown: return -eighth;
        default: return 0;
    }
}

int AngleToEighth(float angle) {
    // Angles on the border round away from 0.
    const float count = angle > 0 ? std::floor(angle / eighth + 0.5f) : std::ceil(angle / eighth - 0.5f);
    // Written as a negation so that NaN, which fails every comparison, throws too. The tables
    // below rely on this limit, since they end at index 4.
    if (!(std::abs(count) <= 4))
        throw std::out_of_range("Failed to convert angle to face direction: " + std::to_string(angle));
    return int(count);
}

FaceDirection AngleToFaceDirection(float angle) {
    static constexpr FaceDirection upwards[] = {FaceDirection::Right, FaceDirection::RightUp,
                                                FaceDirection::Up, FaceDirection::LeftUp,
                                                FaceDirection::Left};
    static constexpr FaceDirection downwards[] = {FaceDirection::Right, FaceDirection::RightDown,
                                                  FaceDirection::Down, FaceDirection::LeftDown,
                                                  FaceDirection::Left};
    const int eighths = AngleToEighth(angle);
    // For example, -2.0 is -2.55 eighths, which rounds to -3, and downwards[3] is LeftDown. Both 4
    // and -4 give Left.
    return eighths > 0 ? upwards[eighths] : downwards[-eighths];
}

FaceDirection GetFaceDirection(glm::vec2 from, glm::vec2 to) {
    return AngleToFaceDirection(std::atan2(to.y - from.y, to.x - from.x));
}

}  // namespace quib
