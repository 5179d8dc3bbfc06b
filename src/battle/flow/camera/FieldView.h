#pragma once

#include <optional>
#include <vector>

#include "battle/flow/camera/Framing.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

class Grid;

/// Finds where the battle's camera has to stand to see what it should, clear of all that lies over the field.
class FieldView {
public:
    /// What the picture is about.
    struct Frame {
        Framing::Wish wish;
        Ref<const CellElement> hero{};     // none: both
        std::optional<glm::vec2> shown{};  // what other code has brought into view
        bool isWhole = false;              // all of the field, unless that is too large
        bool isBetweenCurtains = false;    // those of the monsters' turn
    };
    /// What the camera can do.
    struct Lens {
        const Grid* grid;  // none: there is nothing to be seen yet
        float aspect;
        float closest, farthest;
        float nearEnough;  // for every finger
        Framing::Limits limits;
    };

    enum class Change { None, Less, More };
    /// Reads what lies over the field in this frame, and says whether that is other than in the last one.
    /// What has been there once while the player plans keeps its place until his next turn, or until somebody
    /// has spoken: so the field lies still.
    Change ReadCovers();
    /// By a dialogue, or a note that will be folded away.
    bool IsCoveredForNow() const { return !passing.empty(); }

    /// A dialogue is on, and nothing says where to look meanwhile.
    bool IsTalk(const Frame& frame) const { return IsCoveredForNow() && !frame.shown; }
    CameraView Find(const Frame& frame, const Lens& lens) const;
    /// All heads are free of what stays. None if the field is too large for that.
    std::optional<CameraView> FindWhole(const Lens& lens) const;
    /// All that matters, to be weighed.
    Framing WhatMatters(const Frame& frame, const Lens& lens) const;
    /// All of it is seen, and below no display.
    bool IsFree(const Rect& figure, const CameraView& view, const Lens& lens) const;
    /// From their feet to their hats, while there are no buttons: with a place on the ground, or, if that is
    /// empty, between the curtains.
    std::optional<CameraView> FindFigures(const std::vector<const CellElement*>& figures, const Rect& place,
                                          float size, const Lens& lens) const;

private:
    static std::vector<Rect> OnScreen(const std::vector<Rect>& areas);
    std::vector<Rect> All() const;
    std::optional<CameraView> FindAllFigures(float usualSize, std::optional<glm::vec2> usualPlace,
                                             const Lens& lens) const;

    std::vector<Rect> covers, passing;  // in pixels
    std::vector<Rect> before;           // all of them in the last frame
    glm::vec2 pixels{0};                // of the screen, then
    double newSince = 0;                // when a turn last began or a dialogue ended
    bool isOld = false;                 // what covered the field before that doesn't count any more
};

}  // namespace quib
