#pragma once

#include <optional>
#include <vector>

#include "battle/flow/camera/Framing.h"
#include "battle/grid/field/CellElement.h"

namespace quib {

class Grid;

/// Finds the view that shows what it should, clear of everything that covers the field.
class FieldView {
public:
    /// What the view should show.
    struct Frame {
        Framing::ViewRequest request;
        Ref<const CellElement> hero{};     // null: both
        std::optional<glm::vec2> shown{};  // a place that other code has brought into view
        bool isWhole = false;              // the whole field, unless that is too large
        bool isBetweenCurtains = false;    // leaves room for the curtains of the monsters' turn
    };
    /// The limits of the camera.
    struct Lens {
        const Grid* grid;  // null: nothing to show yet
        float aspect;
        float closest, farthest;
        float nearEnough;  // close enough for any finger
        Framing::Limits limits;
    };

    enum class Change { None, Less, More };
    /// Reads what covers the field in this frame, and returns the change since the last one. While the player
    /// plans, the place of a display stays reserved even if it disappears, until his next turn or until
    /// somebody has spoken. So the field doesn't move.
    Change ReadCovers();
    /// Whether the field is covered by a dialogue, or by a note that will be folded away.
    bool IsTemporarilyCovered() const { return !passing.empty(); }

    /// Whether a dialogue is on, and nothing defines where to look in the meantime.
    bool IsDuringDialogue(const Frame& frame) const { return IsTemporarilyCovered() && !frame.shown; }
    CameraView Find(const Frame& frame, const Lens& lens) const;
    /// The view in which no lasting display covers a head. Empty if the field is too large for that.
    std::optional<CameraView> FindClearView(const Lens& lens) const;
    /// Everything that matters, with its weight.
    Framing PointsOfInterest(const Frame& frame, const Lens& lens) const;
    /// Whether the whole figure is visible and clear of all displays.
    bool IsFree(const Rect& figure, const CameraView& view, const Lens& lens) const;
    /// The same between the curtains, while there are no buttons.
    bool IsFreeAtParty(const Rect& figure, const CameraView& view, const Lens& lens) const;
    /// The zoom of the view or, if curtains or displays cover one of the figures there, the nearest one at
    /// which they don't.
    float FindClearZoom(const CameraView& view, const std::vector<Rect>& figures, const Lens& lens) const;
    /// Shows the figures from head to foot while there are no buttons: together with a place on the ground
    /// and clear of a question and its answers, or, if the place is empty, between the curtains.
    std::optional<CameraView> FindFigures(const std::vector<const CellElement*>& figures, const Rect& place,
                                          float size, const Lens& lens) const;

private:
    static std::vector<Rect> OnScreen(const std::vector<Rect>& areas);
    std::vector<Rect> All() const;
    std::optional<CameraView> FindAllFigures(float usualSize, std::optional<glm::vec2> usualPlace,
                                             const Lens& lens) const;

    std::vector<Rect> covers, passing;  // in pixels
    std::vector<Rect> before;           // both lists in the last frame
    glm::vec2 pixels{0};                // of the screen, in the last frame
    double newSince = 0;                // when a turn last started or a dialogue last ended
    bool isOld = false;                 // whether displays from before that no longer count
};

}  // namespace quib
