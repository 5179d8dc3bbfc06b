/*
 * Remembers which view the camera should keep and decides whether another one is better. Keep
 * stores the reason and its view, while Release and StayPut drop the reason. FindBetter adopts the
 * current view once the covers have settled and no other code moves the camera, then compares it
 * with what the field suggests. It only proposes a Move, which becomes the kept view when it is
 * passed to Keep.
 */
#include "battle/flow/camera/ViewKeeper.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "battle/flow/camera/PointsOfInterest.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "engine/frame/World.h"
#include "engine/input/Fingers.h"

namespace quib {

ViewKeeper::Frame ViewKeeper::FrameForView(const CameraView& view, const Lens& lens) {
    // The camera may back off by a quarter, within the limit of the lens: a view of size 10 can
    // grow to 12.5, or to 12 if that is the farthest.
    constexpr float more = 1.25f;
    return {{.size = view.size,
             .farthest = std::min(view.size * more, lens.farthest),
             .middle = view.place,
             .isExact = true}};
}

void ViewKeeper::Keep(const Frame& why, const CameraView& view) {
    frame = why;
    framed = view;
}

void ViewKeeper::Release() {
    frame.reset();
    staysPut = false;
    isForDialogue = FieldCoverMonitor::IsDialogueOpen();
}

void ViewKeeper::ReleaseForDialogue() {
    // Has to come first, because Release sets isForDialogue from whether a dialogue is open
    // already.
    Release();
    isForDialogue = true;
}

void ViewKeeper::StayPut() {
    frame.reset();
    // Only Release clears this. Until then FindBetter returns before it could adopt a view.
    staysPut = true;
}

void ViewKeeper::Hold(const CameraView& now) {
    framed = now;
    covers.Restart();
}

void ViewKeeper::KeepWhatIsShown(const CameraView& now, const Lens& lens) {
    Keep(FrameForView(now, lens), now);
    frame->isWhole =
        field.IsTemporarilyCovered() && !isForDialogue;  // a dialogue that the camera wasn't moved for
    if (!frame->isWhole) frame->shown = now.place;
}

std::optional<ViewKeeper::Move> ViewKeeper::FindBetter(const CameraView& now, bool isMoving,
                                                       const Lens& lens) {
    const bool isInHand = !World::Current().Part<Fingers>().Down().empty();
    // Movement only counts without a frame, so a camera still on its way to a kept view doesn't
    // delay the check.
    const bool isElsewhere = !frame && isMoving;
    const bool isTime = covers.HaveSettled(field.ReadCovers(), frame.has_value(), isInHand || isElsewhere);
    if (!isTime || staysPut) return {};
    if (!frame) KeepWhatIsShown(now, lens);
    const bool hasSpoken = covers.IsDuringDialogue(field.IsTemporarilyCovered());
    if (ShowsAll(lens) || field.IsDuringDialogue(*frame) || (hasSpoken && frame->isWhole)) {
        const CameraView view = field.Find(*frame, lens);
        return IsWorthMoving(view, hasSpoken, lens) ? std::optional(Move{*frame, view}) : std::nullopt;
    }
    // The move has to uncover more than this. If it lowers the hidden weight from 20 to 10, that
    // is enough after a cover was added, but not after one has gone.
    const float worthwhile = covers.WasCoverAdded() ? 6 : 12;  // a display that has gone doesn't hide anybody
    const Framing framing = field.PointsOfInterest(*frame, lens);
    const CameraView view = framing.Find(frame->request, lens.limits);
    if (framing.Hidden(framed) - framing.Hidden(view) <= worthwhile) return {};
    return Move{*frame, field.Find(*frame, lens)};
}

/// The field doesn't move while the player plans, unless somebody has spoken or a lesson covers a hero.
bool ViewKeeper::IsWorthMoving(const CameraView& view, bool hasSpoken, const Lens& lens) const {
    // Ignores tiny differences, so that the camera doesn't creep. At size 10, the place has to
    // differ by more than 0.2, or the size by more than 2%.
    const bool isOther = glm::distance(view.place, framed.place) > 0.02f * view.size ||
                         std::abs(view.size / framed.size - 1) > 0.02f;
    const HeroPair& heroes = HeroBattle::Current().heroes;
    auto isHidden = [&](const Ref<PlayerElement>& hero) {
        return hero && hero->MainCell() && !field.IsFree(FigureAt(PlaceOf(*hero->MainCell())), framed, lens);
    };
    return isOther &&
           (hasSpoken || !heroes.IsAnythingPlanned() || std::ranges::any_of(heroes.All(), isHidden));
}

bool ViewKeeper::ShowsAll(const Lens& lens) const {
    return frame && frame->isWhole && field.FindClearView(lens);
}

bool ViewKeeper::Shows(const Rect& figure, const CameraView& now, const Lens& lens) const {
    return ShowsAll(lens) || field.IsFree(figure, frame ? framed : now, lens);
}

}  // namespace quib
