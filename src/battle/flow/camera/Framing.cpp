/*
 * Searches for the camera view that hides the least, weighing figures that are covered or off the
 * screen against zoom and centering. The screen is cut into squares whose free ones are worked out
 * once and cached, so a point on the ground is tested by turning it into a square. Find accepts
 * the cheapest compromise, while FindClearView insists that nothing is hidden and may return
 * nothing. Although they are const, both fill the cache and reorder the points, so calls on one
 * object must not run at the same time.
 */
#include "battle/flow/camera/Framing.h"

#include <algorithm>
#include <functional>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/flow/camera/BoundingArea.h"

namespace quib {

static constexpr float squares = 24;        // per half the height of the screen
static constexpr float border = 0.04f;      // also counts as covered
static constexpr float farOff = 18;         // the cost of seeing everything half as large
static constexpr float offMiddle = 12;      // the cost of being half a screen off the middle
static constexpr float leastForMiddle = 3;  // lighter figures don't influence the middle

Framing::Framing(float aspect, std::span<const Rect> covers)
    : aspect(aspect),
      count(glm::ceil(2 * squares * glm::vec2(aspect, 1))),
      covers(covers.begin(), covers.end()) {}

glm::vec2 Framing::MiddleOf(glm::ivec2 square) const {
    return (glm::vec2(square) + 0.5f) / squares - glm::vec2(aspect, 1);
}

bool Framing::IsSquareFree(glm::ivec2 square) const {
    const glm::vec2 place = MiddleOf(square);
    const glm::vec2 toEdge = glm::vec2(aspect, 1) - glm::abs(place);
    // The middle of an outermost square is 0.5 / 24 = 0.021 from the edge, less than the border,
    // so it isn't free. For a cover the larger distance decides, so a square is covered if it is
    // within the border on both axes.
    return std::min(toEdge.x, toEdge.y) > border && std::ranges::none_of(covers, [&](const Rect& one) {
               const glm::vec2 off = glm::abs(place - one.Center()) - one.size / 2.0f;
               return std::max(off.x, off.y) < border;
           });
}

// Does nothing once the squares are known, as covers and aspect stay the same after construction.
// If none is free, the middle of the free part stays the middle of the screen.
void Framing::FindFreeSquares() const {
    if (!isFree.empty()) return;
    int free = 0;
    for (int y = 0; y < count.y; ++y)
        for (int x = 0; x < count.x; ++x) {
            isFree.push_back(IsSquareFree({x, y}));
            if (!isFree.back()) continue;
            middleOfFree += MiddleOf({x, y});
            ++free;
        }
    if (free > 0) middleOfFree /= float(free);
}

void Framing::Add(const Rect& figure, float weight) {
    // The points are so close together that no note fits between them.
    for (const glm::vec2 part : {glm::vec2(0, 0), {1, 0}, {0.5, 0.33}, {0.5, 0.67}, {0, 1}, {1, 1}})
        Add(figure.min + figure.size * part, weight / 6);
}

glm::ivec2 Framing::SquareAt(glm::vec2 onScreen) const {
    // Without rounding down, places just outside the screen, such as -0.5, would be cut to 0 and
    // count as visible.
    return glm::floor((onScreen + glm::vec2(aspect, 1)) * squares);
}

// Squares outside the screen count as covered, so points out of view are hidden too. Hidden may be
// called before any search; the square is then tested directly.
bool Framing::IsFree(glm::ivec2 square) const {
    return square.x >= 0 && square.y >= 0 && square.x < count.x && square.y < count.y &&
           (isFree.empty() ? IsSquareFree(square) : isFree[square.y * count.x + square.x]);
}

float Framing::Hidden(const CameraView& view, float enough) const {
    float hidden = 0;
    for (const Point& point : points) {
        if (!IsFree(SquareAt((point.place - view.place) / view.size))) hidden += point.weight;
        if (hidden >= enough) break;
    }
    return hidden;
}

// Add splits a figure's weight over six points, hence the 6. If nobody is heavy enough, it is the
// origin.
glm::vec2 Framing::MiddleOfAll() const {
    BoundingArea all;
    for (const Point& point : points)
        if (point.weight * 6 >= leastForMiddle) all.Add(point.place);
    return all.IsEmpty() ? glm::vec2(0) : all.Middle();
}

/// Tries all places for this zoom, starting in the middle. From one place to the next all points move by
/// exactly one square, so their squares are only calculated once.
std::optional<CameraView> Framing::PlaceWhole(const Rect& all, float size,
                                              std::optional<glm::vec2> near) const {
    // The whole area is on the screen if the view's middle lies between low and high. If these
    // cross, the area is too large for this zoom.
    const glm::vec2 room = glm::vec2(aspect, 1) * size, low = all.Max() - room, high = all.min + room;
    if (low.x > high.x || low.y > high.y) return {};
    const glm::vec2 best = glm::clamp(near.value_or(all.Center() - middleOfFree * size), low, high);
    const float step = size / squares;
    const glm::ivec2 first = glm::floor((low - best) / step), last = glm::ceil((high - best) / step);
    const int farthest = std::max({-first.x, -first.y, last.x, last.y});
    std::vector<glm::ivec2> onScreen;
    onScreen.reserve(points.size());
    for (const Point& point : points)
        onScreen.push_back(SquareAt((point.place - best) / size));
    auto isAllFree = [&](glm::ivec2 move) {
        const auto hidden =
            std::ranges::find_if(onScreen, [&](glm::ivec2 square) { return !IsFree(square - move); });
        if (hidden == onScreen.end()) return true;
        // A point hidden here is probably hidden at the next place too, so testing it first
        // rejects that place sooner. Both lists turn alike because a point and its square share an
        // index.
        const auto point = points.begin() + (hidden - onScreen.begin());
        std::rotate(points.begin(), point, point + 1);
        std::rotate(onScreen.begin(), hidden, hidden + 1);
        return false;
    };
    for (int ring = 0; ring <= farthest; ++ring)
        for (int y = std::max(first.y, -ring); y <= std::min(last.y, ring); ++y)
            for (int i = 0; i <= 2 * ring; ++i) {
                // In ring 2, x runs through 0, -1, 1, -2, 2; for y = 1 just the last two lie on
                // the ring, the others belong to an earlier one.
                const int x = i % 2 ? -(i + 1) / 2 : i / 2;  // straight up or down first
                if (x < first.x || x > last.x || std::max(std::abs(x), std::abs(y)) != ring) continue;
                if (isAllFree({x, y})) return CameraView{best + glm::vec2(x, y) * step, size};
            }
    return {};
}

std::optional<CameraView> Framing::FindClearView(float closest, float farthest,
                                                 std::optional<glm::vec2> near) const {
    if (points.empty()) return {};
    FindFreeSquares();
    BoundingArea all;
    for (const Point& point : points)
        all.Add(point.place);
    // The first view found is the closest of those tried. The zoom grows by a factor, so `closest`
    // has to be above zero.
    for (float size = closest; size < farthest * 1.01f; size *= 1.02f)
        if (const auto view = PlaceWhole(all.Area(), size, near)) return view;
    return {};
}

CameraView Framing::Find(const ViewRequest& request, const Limits& limits) const {
    FindFreeSquares();
    const glm::vec2 middle = request.middle ? *request.middle : MiddleOfAll();
    const glm::vec2 onScreen = request.offset + (request.isExact ? glm::vec2(0) : middleOfFree);
    CameraView best;
    float least = INFINITY;
    auto consider = [&](const CameraView& wanted) {
        const CameraView view = limits(wanted);
        const glm::vec2 off = (middle - view.place) / view.size - onScreen;
        // Costs are on the same scale as weights: doubling the size costs 18, and being off by 0.5
        // costs 12 * 0.25 = 3. They are judged after the limits, so a view that had to be shifted
        // pays for it.
        const float cost =
            farOff * std::abs(std::log2(view.size / request.size)) + offMiddle * glm::dot(off, off);
        if (cost >= least) return;
        // Counting stops as soon as this view can't beat the best one any more.
        const float all = cost + Hidden(view, least - cost);
        if (all >= least) return;
        least = all;
        best = view;
    };
    // Tries zooms and places coarsely, then more and more finely around the best one. The points with the
    // highest weights come first, so that most of the other views are soon given up.
    constexpr float step = 1 / 6.0f, zoomStep = 1.16f;
    const glm::ivec2 steps = glm::vec2(aspect, 1) / step;
    std::ranges::sort(points, std::greater(), &Point::weight);
    // From 7 to 11 this tries 7, 8.12, 9.42 and 10.93. `farthest` must not be clearly below
    // `size`, or no view is tried.
    for (float size = request.size; size < request.farthest * 1.01f; size *= zoomStep) {
        consider({middle - onScreen * size, size});
        for (int y = -steps.y; y <= steps.y; ++y)
            for (int x = -steps.x; x <= steps.x; ++x)
                consider({middle - (onScreen + glm::vec2(x, y) * step) * size, size});
    }
    float zoom = zoomStep;
    // The steps are 1/12, 1/24, 1/48 and 1/96, while the zoom factor shrinks from 1.077 to 1.009.
    // `around` is a copy because `best` may change during a round.
    for (float finer = step / 2; finer > 0.01f; finer /= 2) {
        const CameraView around = best;
        zoom = std::sqrt(zoom);
        for (const float size : {around.size, around.size / zoom, around.size * zoom})
            for (int y = -1; y <= 1 && request.size <= size && size < request.farthest * 1.01f; ++y)
                for (int x = -1; x <= 1; ++x)
                    consider({around.place + glm::vec2(x, y) * finer * size, size});
    }
    return best;
}

}  // namespace quib
