#include "adventure/building/BubblePlace.h"

#include <algorithm>

namespace quib {

/// The part of the subject between two heights, beyond what may be covered.
static float HiddenPart(const Rect& subject, float top, float bottom) {
    static constexpr float feet = 0.3f;
    const float covered = std::min(bottom, subject.Max().y) - std::max(top, subject.min.y);
    return std::max(0.0f, covered / subject.size.y - feet);
}

bool IsBubbleBetterAtTop(const std::vector<Rect>& subjects, float roomHeight) {
    const float bubble = roomHeight * 0.33f;
    static constexpr float bystander = 0.05f;  // its weight, against 1 for the most important subject
    float hiddenAbove = 0, hiddenBelow = 0, weight = 1;
    for (const Rect& subject : subjects) {
        hiddenAbove += weight * HiddenPart(subject, 0, bubble);
        hiddenBelow += weight * HiddenPart(subject, roomHeight - bubble, roomHeight);
        weight = std::max(weight / 4, bystander);
    }
    return hiddenAbove < hiddenBelow;
}

}  // namespace quib
