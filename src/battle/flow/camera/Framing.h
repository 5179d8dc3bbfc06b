#pragma once

#include <cmath>
#include <functional>
#include <glm/vec2.hpp>
#include <optional>
#include <span>
#include <vector>

#include "core/Engine.h"
#include "engine/basics/Rect.h"

namespace quib {

/// A view of the battle's camera: the place on the ground in its middle, and half the visible height.
struct CameraView {
    glm::vec2 place{0};
    float size = 1;
};

/// Finds the view in which everybody who matters is visible, and not covered by a button:
///
///     Framing framing(aspect, covers);
///     framing.Add({{3, 4}, {2, 2}}, 10);
///     const CameraView view = framing.Find({.size = 7, .farthest = 11}, limits);
///
/// Places on the screen are in halves of its height, relative to its middle, so they suit all zooms.
class Framing {
public:
    Framing(float aspect, std::span<const Rect> covers);

    /// Adds a figure that stands on the ground. If it is partly visible, that part counts.
    void Add(const Rect& figure, float weight);
    void Add(glm::vec2 place, float weight) { points.push_back({place, weight}); }

    struct ViewRequest {
        float size;                         // preferred; used if it shows everything
        float farthest;                     // the limit if `size` doesn't
        std::optional<glm::vec2> middle{};  // of the view; empty: of everything that matters
        bool isExact = false;               // centers on the whole screen, not on its free part
        glm::vec2 offset{0};                // on the screen, relative to that middle
    };
    using Limits = std::function<CameraView(CameraView)>;  // returns the nearest view that is allowed
    CameraView Find(const ViewRequest& request, const Limits& limits) const;
    /// The closest view in which everything is clear, nearest to this place, or else to the middle of the
    /// free part. Empty if it would have to be farther away than `farthest`.
    std::optional<CameraView> FindClearView(float closest, float farthest,
                                            std::optional<glm::vec2> near = {}) const;

    /// The total weight of everything that is covered. Stops counting at `enough`.
    float Hidden(const CameraView& view, float enough = INFINITY) const;

private:
    struct Point {
        glm::vec2 place;
        float weight;
    };
    void FindFreeSquares() const;
    bool IsSquareFree(glm::ivec2 square) const;
    glm::ivec2 SquareAt(glm::vec2 onScreen) const;
    bool IsFree(glm::ivec2 square) const;
    glm::vec2 MiddleOf(glm::ivec2 square) const;
    glm::vec2 MiddleOfAll() const;
    std::optional<CameraView> PlaceWhole(const Rect& all, float size, std::optional<glm::vec2> near) const;

    float aspect;
    glm::ivec2 count;
    std::vector<Rect> covers;
    mutable std::vector<char> isFree;  // squares of the screen, row by row; empty until needed
    mutable glm::vec2 middleOfFree{0};
    mutable std::vector<Point> points;  // those hidden most recently come first
};

}  // namespace quib
