/*
 * Turns the pixel rectangles of displays into obstacles for a Framing, which then looks for a view
 * clear of them. ReadCovers refreshes these rectangles once per frame, and the const searches work
 * from what it last read. Find starts with the strictest goal and falls back: the whole field,
 * then all figures during a dialogue, and at last the weighted points of interest, which give a
 * view in any case. Other searches add curtains or a question as obstacles before these are on the
 * screen.
 */
#include "battle/flow/camera/FieldView.h"

#include <algorithm>

#include "battle/flow/camera/CoversField.h"
#include "battle/flow/camera/PointsOfInterest.h"
#include "battle/grid/field/GridBattle.h"
#include "core/ui/ScreenSizes.h"
#include "engine/basics/Time.h"
#include "engine/drawing/Screen.h"

namespace quib {

static glm::vec2 Pixels() {
    return World::Current().Part<Screen>().Pixels();
}

// Converts pixels to units in which the screen reaches from -1 to 1 in height and from -aspect to
// aspect in width. At 1920 x 1080, the pixel (0, 1080) becomes about (-1.78, 1).
std::vector<Rect> FieldView::OnScreen(const std::vector<Rect>& areas) {
    std::vector<Rect> onScreen;
    const glm::vec2 pixels = Pixels();
    for (const Rect& one : areas)
        onScreen.push_back({(2.0f * one.min - pixels) / pixels.y, 2.0f * one.size / pixels.y});
    return onScreen;
}

std::vector<Rect> FieldView::All() const {
    std::vector<Rect> all = covers;
    all.insert(all.end(), passing.begin(), passing.end());
    return all;
}

FieldView::Change FieldView::ReadCovers() {
    std::vector<Rect> lasting;
    // Has to be asked before Read replaces the passing displays, or the end of a dialogue would go
    // unnoticed.
    const bool wasTalk = IsTemporarilyCovered();
    World::Current().Part<FieldCovers>().Read(lasting, passing);
    const double now = World::Current().time.Exact(Clock::Scaled);
    const bool hasTalkEnded = wasTalk && !IsTemporarilyCovered();
    // Moves along with the clock outside the planning phase, so the waiting time below only starts
    // to run out once planning has begun.
    if (Battle().CurrentPhase() != Phase::PlayerPlanification || hasTalkEnded) newSince = now;
    constexpr float toLeave = 0.7f;  // seconds until displays from the time before have left
    // Stays set until the covers are cleared, which waits for passing displays to go. If planning
    // starts at 10.0, the list is rebuilt in each frame until 10.7; from then on places are only
    // added, and so remain reserved.
    isOld |= now <= newSince + toLeave;
    // Rectangles measured in pixels of another screen size mean nothing on this one, so they are
    // dropped even during planning.
    const bool isOtherScreen = std::exchange(pixels, Pixels()) != Pixels();
    if (isOtherScreen || (isOld && passing.empty())) {
        covers.clear();
        isOld = false;
    }
    for (const Rect& one : lasting)
        if (!std::ranges::count(covers, one)) covers.push_back(one);
    std::vector<Rect> all = All();
    if (all == before) return Change::None;
    // One new rectangle is enough for More, even if others have gone. A display that has moved
    // counts as new too, since its old rectangle no longer matches.
    const bool hasMore =
        std::ranges::any_of(all, [&](const Rect& one) { return !std::ranges::count(before, one); });
    before = std::move(all);
    return hasMore ? Change::More : Change::Less;
}

/// The distance at which cells are still wide enough for a finger. The largest levels just fit on a phone.
static float FarthestForFingers(const FieldView::Lens& lens) {
    constexpr float cellWidth = 2.56f, millimeters = 6.3f, fallbackDotsPerInch = 1;  // a mouse needs less
    const float least = std::max(MillimetersToPixels(millimeters, fallbackDotsPerInch), 1.0f);
    // A cell is Pixels().y * cellWidth / (2 * size) pixels wide, solved here for the size. With
    // 1080 pixels in height and a least width of 63, that is 1080 * 2.56 / 63 / 2, or about 21.9,
    // before the limits of the lens apply.
    return std::clamp(Pixels().y * cellWidth / least / 2, lens.nearEnough, lens.farthest);
}

std::optional<CameraView> FieldView::FindClearView(const Lens& lens) const {
    if (!lens.grid) return {};
    Framing framing(lens.aspect, OnScreen(covers));
    AddWholeField(framing, *lens.grid);
    return framing.FindClearView(lens.closest, FarthestForFingers(lens));
}

/// The curtains at the upper and lower edge, for turns of heroes or monsters and for parties.
static void AddCurtains(std::vector<Rect>& areas, float aspect) {
    constexpr float height = 0.22f;
    // The lower band reaches from -1 to -0.78 and the upper one from 0.78 to 1.
    for (const float bottom : {-1.0f, 1 - height})
        areas.push_back({{-aspect, bottom}, {2 * aspect, height}});
}

/// Where a speaker's words and two answers will be, at their largest size.
static void AddQuestion(std::vector<Rect>& areas, const Rect& safe, float aspect) {
    // The interface is scaled by whichever side is tighter. At 16:9 both terms are 1/360; at 4:3
    // the width decides with 1/480, and the words take 232/480, or about 0.48.
    const float unit = std::min(1 / 360.0f, aspect / 640);  // of the interface, which fits 1280 x 720
    const float words = 232 * unit, answers = 470 * unit, left = safe.Max().x - 410 * unit;
    areas.push_back({{-aspect, -1}, {2 * aspect, words}});
    // Starts from the safe area but reaches to the real edge of the screen, so that no figure ends
    // up in the strip beside the answers.
    areas.push_back({{left, -1}, {aspect - left, answers}});
}

Framing FieldView::PointsOfInterest(const Frame& frame, const Lens& lens) const {
    constexpr float weightOfShown = 250;  // more than anything else
    std::vector<Rect> areas = OnScreen(All());
    if (frame.isBetweenCurtains) AddCurtains(areas, lens.aspect);
    Framing framing(lens.aspect, areas);
    if (frame.shown) framing.Add(FigureAt(*frame.shown), weightOfShown);
    if (lens.grid) AddPointsOfInterest(framing, *lens.grid, frame.hero.Get());
    return framing;
}

/// While somebody speaks, no head may be cut off either, and the field moves as little as possible for that.
/// Buttons don't matter, since they are hidden in the meantime.
std::optional<CameraView> FieldView::FindAllFigures(float usualSize, std::optional<glm::vec2> usualPlace,
                                                    const Lens& lens) const {
    constexpr float more = 1.7f;
    std::vector<Rect> bubbles = OnScreen(passing);
    for (Rect& one : bubbles) {  // the field never moves beside them
        one.min.x = -lens.aspect;
        one.size.x = 2 * lens.aspect;
    }
    Framing framing(lens.aspect, bubbles);
    AddWidthOfField(framing, *lens.grid);
    for (const Ref<CellElement>& element : Battle().AllElements())
        if (element->CurrentGrid() == lens.grid &&
            element->Is(ElementKind::Player | ElementKind::Enemy | ElementKind::Boss | ElementKind::Pickup))
            AddFigure(framing, *element);
    // With a usual size of 10, the view may grow to 17. If that isn't enough the result is empty,
    // and Find goes on to the points of interest.
    return framing.FindClearView(usualSize, usualSize * more, usualPlace);
}

CameraView FieldView::Find(const Frame& frame, const Lens& lens) const {
    const std::optional<CameraView> all = frame.isWhole ? FindClearView(lens) : std::nullopt;
    // The clear view only takes lasting displays into account, so it isn't final while a passing
    // one lies over the field.
    if (all && !IsTemporarilyCovered()) return *all;
    if (IsDuringDialogue(frame)) {
        const float usual =
            frame.isWhole ? std::min(frame.request.farthest, FarthestForFingers(lens)) : frame.request.size;
        // If the whole field has a clear view, the search starts from its place and size, so that
        // the field returns there with little movement afterwards.
        const auto figures =
            all ? FindAllFigures(all->size, all->place, lens) : FindAllFigures(usual, {}, lens);
        if (figures) return *figures;
    }
    Framing::ViewRequest request = frame.request;
    // Size and farthest are the same here, so the field can move aside for a passing display but
    // not get smaller.
    if (all) request = {.size = all->size, .farthest = all->size, .middle = all->place, .isExact = true};
    if (frame.isWhole) request.farthest = std::min(request.farthest, FarthestForFingers(lens));
    // The limit for fingers may have lowered the farthest size below the wanted one, and the
    // request must not contradict itself.
    request.size = std::min(request.size, request.farthest);
    return PointsOfInterest(frame, lens).Find(request, lens.limits);
}

bool FieldView::IsFree(const Rect& figure, const CameraView& view, const Lens& lens) const {
    Framing free(lens.aspect, OnScreen(All()));
    free.Add(figure, 1);
    // Only zero is asked for, so the weight of 1 has no influence on the answer.
    return free.Hidden(view) == 0;
}

bool FieldView::IsFreeAtParty(const Rect& figure, const CameraView& view, const Lens& lens) const {
    std::vector<Rect> areas = OnScreen(passing);
    AddCurtains(areas, lens.aspect);
    Framing free(lens.aspect, areas);
    free.Add(figure, 1);
    return free.Hidden(view) == 0;
}

float FieldView::FindClearZoom(const CameraView& view, const std::vector<Rect>& figures,
                               const Lens& lens) const {
    constexpr float more = 1.5f;  // figures that need more are too far apart
    std::vector<Rect> areas = OnScreen(All());
    AddCurtains(areas, lens.aspect);
    Framing framing(lens.aspect, areas);
    for (const Rect& figure : figures)
        framing.Add(figure, 1);
    // Tries up to 21 sizes in steps of 2 percent, from 10 to about 14.9 for a view of 10. The
    // limits apply before the test, since a view near the edge of the field may not be the one
    // asked for.
    for (float size = view.size; size <= view.size * more; size *= 1.02f)
        if (framing.Hidden(lens.limits({view.place, size})) == 0) return size;
    // Nothing within reach was clear, so the wanted size stays rather than a wider view that would
    // hide somebody anyway.
    return view.size;
}

std::optional<CameraView> FieldView::FindFigures(const std::vector<const CellElement*>& figures,
                                                 const Rect& place, float size, const Lens& lens) const {
    std::vector<Rect> areas = OnScreen(passing);
    // An empty place means that there is no question to leave room for, and chooses the curtains
    // instead.
    const bool isParty = place.size.x <= 0;
    if (isParty)
        AddCurtains(areas, lens.aspect);
    else
        AddQuestion(areas, OnScreen({World::Current().Part<Screen>().SafeArea()}).front(), lens.aspect);
    Framing framing(lens.aspect, areas);
    for (const CellElement* one : figures)
        AddFigure(framing, *one);
    if (!isParty) framing.Add(place, 1);
    // Never closer than the given size; empty if even the farthest view leaves something covered.
    return framing.FindClearView(size, lens.farthest);
}

}  // namespace quib
