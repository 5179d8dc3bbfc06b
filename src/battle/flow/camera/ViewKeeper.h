#pragma once

#include <optional>

#include "battle/flow/camera/FieldCoverMonitor.h"

namespace quib {

/// What the battle's camera shows now, and why. When buttons, notes or speech bubbles cover the field, it
/// finds where the camera has to go to keep those who matter clear of them.
class ViewKeeper {
public:
    using Frame = FieldView::Frame;
    using Lens = FieldView::Lens;

    /// For keeping a view as it is, or nearly so.
    static Frame FrameForView(const CameraView& view, const Lens& lens);

    /// Called when the camera goes to `view` for this reason.
    void Keep(const Frame& why, const CameraView& view);
    /// Called when other code moves the camera. Whatever that shows is kept once the camera rests.
    void Release();
    /// The same for a dialogue that is about to start.
    void ReleaseForDialogue();
    /// Called when the player has moved the camera, or when the view has room for all that will cover it. The
    /// camera stays there until other code moves it.
    void StayPut();
    /// Called while a finger holds the camera. Displays over the field only matter once it lets go.
    void Hold(const CameraView& now);

    struct Move {
        Frame why;
        CameraView view;
    };
    /// Call this in each frame. Empty if the camera can stay.
    std::optional<Move> FindBetter(const CameraView& now, bool isMoving, const Lens& lens);

    bool ShowsAll(const Lens& lens) const;
    /// Whether the figure is visible, or will be when the camera has arrived.
    bool Shows(const Rect& figure, const CameraView& now, const Lens& lens) const;
    /// The same for a figure that the camera is about to follow: only the current view counts.
    bool HasInView(const Rect& figure, const CameraView& now, const Lens& lens) const {
        return frame && field.IsFree(figure, now, lens);
    }

    const FieldView& Field() const { return field; }

private:
    void KeepWhatIsShown(const CameraView& now, const Lens& lens);
    bool IsWorthMoving(const CameraView& view, bool hasSpoken, const Lens& lens) const;

    std::optional<Frame> frame;  // empty while other code moves the camera
    CameraView framed;           // the view it has led to
    bool staysPut = false;
    bool isForDialogue = false;  // the camera was moved for a dialogue, current or upcoming
    FieldView field;
    FieldCoverMonitor covers;
};

}  // namespace quib
