#pragma once

#include <optional>

#include "battle/flow/camera/CoverWatch.h"

namespace quib {

/// What the battle's camera shows now, and why. When buttons, notes or speech bubbles come to lie over the
/// field, it says where the camera has to go to keep those who matter free of them.
class KeptFrame {
public:
    using Frame = FieldView::Frame;
    using Lens = FieldView::Lens;

    /// The view as it is, or nearly so.
    static Frame AsItIs(const CameraView& view, const Lens& lens);

    /// The camera goes there for this reason.
    void Keep(const Frame& why, const CameraView& view);
    /// Other code moves the camera. What it shows is kept as soon as the camera rests.
    void Release();
    /// The same, for a dialogue that is about to come.
    void ReleaseForTalk();
    /// The player has moved the camera, and it stays there until other code moves it.
    void LeaveToPlayer();
    bool IsPlayers() const { return isPlayers; }
    /// A finger holds the camera here. What covers the field only matters once it lets go.
    void Hold(const CameraView& now);

    struct Move {
        Frame why;
        CameraView view;
    };
    /// To be asked in each frame. None if the camera may stay.
    std::optional<Move> FindBetter(const CameraView& now, bool isMoving, const Lens& lens);

    bool ShowsAll(const Lens& lens) const;
    /// The figure is seen, and will be when the camera has arrived.
    bool Shows(const Rect& figure, const CameraView& now, const Lens& lens) const;
    /// The same of a figure that the camera is about to follow: only where it is now counts.
    bool HasInView(const Rect& figure, const CameraView& now, const Lens& lens) const {
        return frame && field.IsFree(figure, now, lens);
    }

    const FieldView& Field() const { return field; }

private:
    void KeepWhatIsShown(const CameraView& now, const Lens& lens);
    bool IsWorthMoving(const CameraView& view, bool hasSpoken, const Lens& lens) const;

    std::optional<Frame> frame;  // until other code moves the camera
    CameraView framed;           // where it leads
    bool isPlayers = false;
    bool isForTalk = false;  // it was moved for a dialogue, present or coming
    FieldView field;
    CoverWatch covers;
};

}  // namespace quib
