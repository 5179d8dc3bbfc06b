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

/// What the battle's camera sees: the ground around a place, and half the visible height.
struct CameraView {
    glm::vec2 place{0};
    float size = 1;
};

/// Finds the view in which those who matter can be seen, and lie below no button:
///
///     Framing framing(aspect, covers);
///     framing.Add({{3, 4}, {2, 2}}, 10);
///     const CameraView view = framing.Find({.size = 7, .farthest = 11}, limits);
///
/// Places on the screen are in halves of its height, seen from its middle, so they are the same for all
/// zooms.
class Framing {
public:
    Framing(float aspect, std::span<const Rect> covers);

    /// Somebody stands there on the ground. What can be seen of him in part counts in part.
    void Add(const Rect& figure, float weight);
    void Add(glm::vec2 place, float weight) { points.push_back({place, weight}); }

    struct Wish {
        float size;                         // if that is enough
        float farthest;                     // otherwise up to here
        std::optional<glm::vec2> middle{};  // of the picture; none: of all that matters
        bool isExact = false;               // the middle of the screen, and not of what is free of it
        glm::vec2 offset{0};                // on the screen, from there
    };
    using Limits = std::function<CameraView(CameraView)>;  // the nearest view that may be
    CameraView Find(const Wish& wish, const Limits& limits) const;
    /// The closest one in which all is free, nearest to this place, or else to the middle of what is free.
    /// None if it would have to be farther away than that.
    std::optional<CameraView> FindWhole(float closest, float farthest,
                                        std::optional<glm::vec2> near = {}) const;

    /// How much of those who matter isn't free, by their weights. Stops counting at some point.
    float Hidden(const CameraView& view, float enough = INFINITY) const;

private:
    struct Point {
        glm::vec2 place;
        float weight;
    };
    void LookAtAllSquares() const;
    bool IsSquareFree(glm::ivec2 square) const;
    glm::ivec2 SquareAt(glm::vec2 onScreen) const;
    bool IsFree(glm::ivec2 square) const;
    glm::vec2 MiddleOf(glm::ivec2 square) const;
    glm::vec2 MiddleOfAll() const;
    std::optional<CameraView> PlaceWhole(const Rect& all, float size, std::optional<glm::vec2> near) const;

    float aspect;
    glm::ivec2 count;
    std::vector<Rect> covers;
    mutable std::vector<char> isFree;  // squares of the screen, row by row; none until a view is looked for
    mutable glm::vec2 middleOfFree{0};
    mutable std::vector<Point> points;  // those that were hidden lately come first
};

}  // namespace quib
