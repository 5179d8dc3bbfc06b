/*
 * Computes the points from which a thing can be reached, as a closed outline in the drawing's
 * coordinates. FindReach samples the floor's outline about every 10 units, keeps what lies on the
 * picture's foot and runs that line there and back: a, b becomes a, b, b, a. ReachAround starts
 * from a hole's outline instead. Both need a non-empty outline, and both results pass through
 * `place`.
 */
#include "adventure/building/ThingReach.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/drawing/Sprite.h"

namespace quib {

using Points = RoomPlan::Points;

/// The thing's footprint, with a margin in front for the edge of the floor. The view is slanted, so wide
/// things are also deep.
static Rect FootOf(const Sprite& picture) {
    // A picture 200 wide and 300 high gives min(300, 120) = 120: the foot starts 120 above its
    // lower edge and ends 60 below it.
    static constexpr float pixelsPerUnit = 100, depth = 0.6f, margin = 60;
    const glm::vec2 corner = picture.Corner() * pixelsPerUnit, size = picture.Size() * pixelsPerUnit;
    const float height = std::min(size.y, size.x * depth);
    return {{corner.x, corner.y + size.y - height}, {size.x, height + margin}};
}

static Points::iterator NearestTo(glm::vec2 place, Points& points) {
    return std::ranges::min_element(points, {}, [&](glm::vec2 one) { return glm::distance(one, place); });
}

/// Drops points beyond a gap: they belong to the floor behind other things.
static void DropPointsBeyondGaps(Points::iterator here, Points& along) {
    static constexpr float widestGap = 80;
    const auto isGap = [](glm::vec2 one, glm::vec2 next) { return glm::distance(one, next) > widestGap; };
    const auto last = std::adjacent_find(here, along.end(), isGap);
    if (last != along.end()) along.erase(last + 1, along.end());
    // The front is trimmed second, because erasing there first would invalidate `here`.
    const auto first = std::adjacent_find(std::reverse_iterator(here + 1), along.rend(), isGap);
    if (first != along.rend()) along.erase(along.begin(), first.base() - 1);
}

Points ThereAndBack(Points line) {
    const Points back(line.rbegin(), line.rend());
    line.insert(line.end(), back.begin(), back.end());
    return line;
}

Points FindReach(const Sprite& picture, glm::vec2 place, const Points& floor) {
    const Rect foot = FootOf(picture);
    Points along;
    glm::vec2 from = floor.back();
    for (glm::vec2 to : floor) {
        static constexpr float step = 10;
        const int steps = std::max(int(glm::distance(from, to) / step), 1);
        for (int i = 0; i < steps; ++i) {
            const glm::vec2 point = from + (to - from) * (float(i) / float(steps));
            if (foot.Contains(point)) along.push_back(point);
        }
        from = to;
    }
    // With no sample on the foot, this point and `place` still make a line.
    if (along.empty()) along.push_back(place + glm::vec2(1, 0));
    DropPointsBeyondGaps(NearestTo(place, along), along);
    along.insert(NearestTo(place, along), place);
    return ThereAndBack(along);
}

Points ReachAround(glm::vec2 place, Points hole) {
    const auto nearest = NearestTo(place, hole);
    const glm::vec2 corner = *nearest;
    // Adds a spike to `place`: if b is nearest, a, b, c becomes a, b, place, b, c.
    hole.insert(nearest, {corner, place});
    return hole;
}

}  // namespace quib
