/*
 * Decides which part of the ground the camera shows in a battle. Requests end in Go, which queues
 * a movement to a place and zoom, or in Show, which also hands the frame to viewKeeper so that a
 * better view can be found on later frames. While a level is loading, the entering elements set
 * the grid and the limits, and the view jumps to the first frame until LevelStart shows it
 * properly.
 */
#include "battle/flow/camera/CameraMovementManagerXZ.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/flow/Battleground.h"
#include "battle/flow/camera/PointsOfInterest.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/data/Describe.h"
#include "engine/input/Fingers.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(CameraMovementManagerXZ)

static constexpr float usualDuration = 0.5f;

CameraMovementManagerXZ* CameraMovementManagerXZ::Instance() {
    // Null without a main camera manager, so callers have to check.
    const CameraManager* manager = CameraManager::Main();
    return manager ? manager->GetController<CameraMovementManagerXZ>() : nullptr;
}

void CameraMovementManagerXZ::OnEnabled() {
    GroundCamera::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &CameraMovementManagerXZ::PhaseChanged);
    WhileEnabled(Battle().OnElementAddedToGrid, &CameraMovementManagerXZ::ElementEnteredGrid);
    WhileEnabled(Battleground::Current().heroes.OnShouldBeSeen, &CameraMovementManagerXZ::HeroShouldBeSeen);
}

void CameraMovementManagerXZ::OnLateFrame() {
    // Many elements can enter within one frame; the flag makes one search do for all of them. It
    // is cleared even if the level has become ready, because PhaseChanged looks after the view
    // from then on.
    if (std::exchange(isLoadingMore, false) && !Battle().IsLevelReady()) {
        whole = viewKeeper.Field().FindClearView(Lens());
        SetView(viewKeeper.Field().Find(FirstFrame(), Lens()));
    }
    // The keeper returns the view together with its frame, so this Show needs no second search.
    if (const auto better = viewKeeper.FindBetter(Now(), IsMoving(), Lens()))
        Show(better->why, better->view, {});
    // Comes last, so that the base class already finds a movement added above.
    GroundCamera::OnLateFrame();
}

AttackCameraSettings CameraMovementManagerXZ::AttackSettings() const {
    // A smaller size is a closer view, so the limit for zooming in is zoomSizeMin and the one for
    // zooming out zoomSizeMax.
    return {.defaultPlayerZoom = defaultPlayerZoom,
            .maxZoomSize = zoomSizeMin,
            .maxDezoomSize = zoomSizeMax,
            .playersTransitionTime = defaultPlayerAttackTransitionTime,
            .enemiesTransitionTime = defaultEnemiesAttackTransitionTime,
            .othersTransitionTime = defaultTransitionTimeForUndefined};
}

// Movements.

void CameraMovementManagerXZ::AddCameraMovement(Movement movement, bool addToQueue) {
    // A movement that isn't queued while another is running leaves the kept frame alone. In all
    // other cases the keeper lets go, or it would pull the camera back to its old frame.
    if (addToQueue || !IsMoving()) viewKeeper.Release();
    GroundCamera::AddCameraMovement(std::move(movement), addToQueue);
}

glm::vec2 CameraMovementManagerXZ::VisibleExtentsForZoom(float size) const {
    // Measured from the middle of the screen. With an aspect of 2, a border of 0.1 and a size of 5
    // this is (1.8 * 5, 0.8 * 5) = (9, 4).
    return glm::vec2(Aspect() - 2 * focusScreenBorder, 1 - 2 * focusScreenBorder) * size;
}

/// Some levels leave room at one side. The offset from the middle of the screen, in halves of its height.
glm::vec2 CameraMovementManagerXZ::OffsetOfLevel() const {
    const Grid* grid = ShownGrid();
    if (!grid || !grid->blueprint) return {0, 0};
    // The blueprint gives shares of the whole screen. An offset of (0.1, 0) at an aspect of 1.5
    // becomes 2 * 0.1 * 1.5 = 0.3 halves of the height.
    return 2.0f * grid->blueprint->cameraCenterOffset * glm::vec2(Aspect(), 1);
}

glm::vec2 CameraMovementManagerXZ::ApplyCameraCenterOffset(glm::vec2 center,
                                                           std::optional<float> zoom) const {
    // The offset grows with the zoom, so pass the zoom at which the movement will end. An offset
    // of (0.3, 0) at zoom 10 shifts the camera by -3 in x, and the place appears that much to the
    // other side.
    return center - OffsetOfLevel() * zoom.value_or(Size());
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Go(glm::vec2 destination,
                                                              const ViewRequest& request) {
    // A negative duration asks for the usual one, whereas 0 is kept as it is.
    auto movement = std::make_shared<CameraMovement>(destination, request.zoom,
                                                     request.duration < 0 ? usualDuration : request.duration);
    movement->playerCannotInterrupt = request.playerCannotInterrupt;
    AddCameraMovement(movement, true);
    return movement;
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToCoords(glm::ivec2 coords,
                                                                        const ViewRequest& request) {
    const glm::vec2 place = GroundOf(Battle().CurrentGrid()->WorldPointForCell(coords));
    return Go(ApplyCameraCenterOffset(place, request.zoom), request);
}

static glm::vec2 PlaceWhereSeen(const CellElement& element) {
    // Prefers the cell of the ghost or element; the transform serves those who stand in no cell.
    const CellElement& seen = GhostOrSelf(element);
    return seen.MainCell() ? PlaceOf(*seen.MainCell()) : GroundOf(seen.Owner().transform.WorldPosition());
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToElement(const CellElement& element,
                                                                         const ViewRequest& request,
                                                                         bool applyOffset) {
    const glm::vec2 place = PlaceWhereSeen(element);
    return Go(applyOffset ? ApplyCameraCenterOffset(place, request.zoom) : place, request);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToElements(
    const std::vector<Ref<CellElement>>& elements, const CellElement& mainElement, const ViewRequest& request,
    float maxZoom) {
    std::vector<glm::vec2> places;
    for (const Ref<CellElement>& element : elements)
        if (element) places.push_back(GroundOf(GhostOrSelf(*element).Owner().transform.WorldPosition()));
    // Keeps the list from being empty, which the average below relies on.
    if (places.empty()) places.push_back(GroundOf(mainElement.Owner().transform.WorldPosition()));
    glm::vec2 center(0);
    for (const glm::vec2 place : places)
        center += place / float(places.size());

    const float aspect = Aspect(), wanted = request.zoom.value_or(Size());
    const float most = maxZoom > 0 ? std::min(maxZoom, zoomSizeMax) : zoomSizeMax;
    float zoom = std::max(zoomSizeMin, std::min(wanted, most));
    for (const glm::vec2 place : places) {
        // Uses the zoom as already widened for earlier places. Without a border, at an aspect of 2
        // and zoom 5, a place 14 away in x lacks 14 - 10 = 4, so the zoom grows by 4 / 2 to 7.
        const glm::vec2 missing = glm::abs(place - center) - VisibleExtentsForZoom(zoom);
        zoom += std::max({missing.x / aspect, missing.y, 0.0f});
    }
    // Too far away for all of them: shows the main element instead, at the zoom that was asked
    // for.
    if (zoom > most) {
        center = GroundOf(GhostOrSelf(mainElement).Owner().transform.WorldPosition());
        zoom = wanted;
    }
    ViewRequest all = request;
    all.zoom = zoom;
    return Go(ApplyCameraCenterOffset(center, zoom), all);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToPlayers(const ViewRequest& request,
                                                                         float maxZoom) {
    // A maxZoom of 0 or less leaves only zoomSizeMax as the limit. With a zoomSizeMin of 4 and a
    // limit of 10, a wanted 12 becomes 10 and a wanted 3 becomes 4.
    const float most = maxZoom > 0 ? std::min(maxZoom, zoomSizeMax) : zoomSizeMax;
    const float size = std::max(zoomSizeMin, std::min(request.zoom.value_or(Size()), most));
    return Show({.request = {.size = size, .farthest = most, .offset = OffsetOfLevel()}, .isWhole = true},
                request);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::ShowField() {
    return MoveToPlayers({.zoom = playerOverviewZoom}, playerOverviewMaxZoom);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToHeroes(float zoom, const CellElement* hero) {
    // Size and farthest are the same, so the frame leaves no room for zooming out.
    Frame frame{{.size = zoom, .farthest = zoom, .offset = OffsetOfLevel()}, hero};
    if (hero) frame.request.middle = PlaceWhereSeen(*hero);
    return Show(frame, {});
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveNear(const CameraView& view,
                                                                    const ViewRequest& request) {
    // The view only describes the frame; Show searches again, so the camera may end up elsewhere.
    Frame frame = ViewKeeper::FrameForView(view, Lens());
    frame.isBetweenCurtains = true;
    return Show(frame, request);
}

void CameraMovementManagerXZ::MoveAmong(const std::vector<Rect>& figures, const Movement& movement) {
    // What the movement leaves open stays as it is now, so the present place or size stands in for
    // it.
    const CameraView goal{movement->destination.value_or(Place()), movement->endZoom.value_or(Size())};
    const float zoom = viewKeeper.Field().FindClearZoom(goal, figures, Lens());
    // Changes the caller's movement, and only to zoom out. If the goal is clear already, an unset
    // endZoom stays unset.
    if (zoom > goal.size) movement->endZoom = zoom;
    AddCameraMovement(movement, true);
}

void CameraMovementManagerXZ::ShowAttack(const Movement& movement) {
    std::vector<Rect> figures;
    // Heroes without a cell have no figure on the field to keep clear.
    for (const Ref<PlayerElement>& hero : Battleground::Current().heroes.All())
        if (hero && hero->MainCell()) figures.push_back(FigureOf(*hero));
    MoveAmong(figures, movement);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToFigures(const ViewRequest& request,
                                                                         const Rect& place) {
    std::vector<const CellElement*> figures;
    const PlayerElement* hero = Battleground::Current().MainPlayer();
    for (const Ref<PlayerElement>& one : Battleground::Current().heroes.All())
        if (one && one->MainCell()) figures.push_back(one.Get());
    const CellElement* boss = Battleground::Current().Boss();  // he has a last word
    if (boss && boss->MainCell()) figures.push_back(boss);
    const auto view =
        viewKeeper.Field().FindFigures(figures, place, request.zoom.value_or(defaultPlayerZoom), Lens());
    // No view has room for all figures. The main hero alone has to do, and without one the result
    // is null.
    if (!view) return hero ? MoveToElement(*hero, request) : nullptr;
    ViewRequest there = request;
    there.zoom = view->size;
    // Go makes the keeper release its frame, so what the keeper is to do during the words has to
    // be set after it.
    const Movement movement = Go(view->place, there);
    // Words will follow. With a place, the view has room for them.
    if (place.size.x <= 0) {
        viewKeeper.ReleaseForDialogue();
    } else {
        viewKeeper.StayPut();
        limits = {};  // the place can lie beside the field; the next level has its own
    }
    return movement;
}

// Keeping the view clear of displays.

FieldView::Lens CameraMovementManagerXZ::Lens() const {
    // Made anew for each search, as the grid and the aspect can change. It captures this, so it
    // must not outlive the camera.
    return {.grid = ShownGrid(),
            .aspect = Aspect(),
            .closest = zoomSizeMin,
            .farthest = zoomSizeMax,
            .nearEnough = playerOverviewZoom,
            .limits = [this](const CameraView& view) { return Constrained(view); }};
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Show(const Frame& how,
                                                                const ViewRequest& request) {
    return Show(how, viewKeeper.Field().Find(how, Lens()), request);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Show(const Frame& how, const CameraView& view,
                                                                const ViewRequest& request) {
    // Remembers the view that was found, not the one asked for.
    if (how.isWhole) whole = view;
    ViewRequest there = request;
    there.zoom = view.size;
    const Movement movement = Go(view.place, there);
    // Must come after Go, which would release the frame again.
    viewKeeper.Keep(how, view);
    return movement;
}

/// The hero is in the middle, unless that would hide those who are about to reach him.
CameraMovementManagerXZ::Frame CameraMovementManagerXZ::About(const CellElement& hero, float size) const {
    // The farthest zoom is never below the wanted one, even if that exceeds playerOverviewMaxZoom.
    return {{.size = size,
             .farthest = std::max(size, playerOverviewMaxZoom),
             .middle = PlaceWhereSeen(hero),
             .offset = OffsetOfLevel()},
            &hero};
}

CameraMovementManagerXZ::Frame CameraMovementManagerXZ::FirstFrame() const {
    // Needs a shown grid with a blueprint.
    const Grid& grid = *ShownGrid();
    const GridBlueprint::CameraStart& start = grid.blueprint->cameraStart;
    Frame first{{.size = defaultPlayerZoom, .farthest = playerOverviewMaxZoom, .offset = OffsetOfLevel()}};
    // Coordinates of (0, 0) mean that the level names no start, so that cell can't be chosen as
    // one.
    if (start.coords != glm::ivec2(0)) {
        const glm::vec2 place = GroundOf(grid.WorldPointForCell(start.coords));
        first = ViewKeeper::FrameForView({place + glm::vec2(0, cameraMovementYAdjustment),
                                          start.zoom > 0 ? start.zoom : defaultPlayerZoom},
                                         Lens());
    }
    // Set at the end because a start of its own replaces the whole frame above.
    first.isWhole = true;
    return first;
}

bool CameraMovementManagerXZ::Shows(const CellElement& element) const {
    // Judged by the present view, even in the midst of a movement.
    return viewKeeper.Shows(FigureOf(element), Now(), Lens());
}

bool CameraMovementManagerXZ::ShowsAtParty(const Cell& cell) const {
    // Unlike Shows, this asks about the view the camera is heading for.
    return viewKeeper.Field().IsFreeAtParty(FigureAt(PlaceOf(cell)), Goal(), Lens());
}

void CameraMovementManagerXZ::HeroShouldBeSeen(MovingElement& hero) {
    const bool isInHand = !World::Current().Part<Fingers>().Down().empty();
    // While a finger is down, the view doesn't move for a hero.
    if (isInHand || !hero.MainCell() || viewKeeper.HasInView(FigureOf(hero), Now(), Lens())) return;
    // If the whole field is in view already, centering is left out.
    if (!viewKeeper.ShowsAll(Lens())) KeepPositionInCenter(PlaceOf(*hero.MainCell()));
}

void CameraMovementManagerXZ::LookAt(Object& who, float zoom) {
    // Something on the grid gets a frame that the keeper looks after; any other object is just a
    // place to go to. A zoom of 0 or less means the present size.
    if (const auto* hero = who.Get<CellElement>()) {
        Show(About(*hero, zoom > 0 ? zoom : Size()), {});
        return;
    }
    Go(GroundOf(who.transform.WorldPosition()), {.zoom = zoom > 0 ? std::optional(zoom) : std::nullopt});
}

void CameraMovementManagerXZ::EndLookAt(float zoom) {
    MoveToPlayers({.zoom = zoom > 0 ? std::optional(zoom) : std::nullopt});
}

/// The camera stays there until something else moves it.
void CameraMovementManagerXZ::HandOverToPlayer(const CameraView& view) {
    viewKeeper.StayPut();
    SetView(Constrained(view));
}

void CameraMovementManagerXZ::HoldStillForDrag() {
    // A movement that the player may not interrupt goes on, and nothing is held.
    if (!CanPlayerInterrupt()) return;
    TerminateMovement(false, true);
    // Now is read after the movement has ended, so the view held is the one where the drag begins.
    viewKeeper.Hold(Now());
}

// The level.

/// The first picture is drawn before the level is revealed. So as soon as there is something on the grid, the
/// camera goes to where it will start.
void CameraMovementManagerXZ::ElementEnteredGrid(CellElement& element) {
    const Grid* grid = element.CurrentGrid();
    if (!grid || Battle().IsLevelReady()) return;
    // Only the first element of a new grid ends the running movement; those after it find their
    // grid already noted.
    if (std::exchange(loading, grid) != grid) TerminateMovement(false, true);
    limits = grid->GetCameraWorldRect();
    // The search waits for OnLateFrame, as more elements may enter before that.
    isLoadingMore = true;
}

const Grid* CameraMovementManagerXZ::ShownGrid() const {
    // The grid being loaded goes first until LevelStart clears it.
    return loading ? loading.Get() : Battle().CurrentGrid();
}

void CameraMovementManagerXZ::PhaseChanged(Phase, Phase to) {
    switch (to) {
        case Phase::LevelStart:
            // Has to be cleared before FirstFrame, which would otherwise still take the noted grid
            // instead of the current one.
            loading = nullptr;
            limits = Battle().CurrentGrid()->GetCameraWorldRect();
            Show(FirstFrame(), {.duration = 0});
            break;
        case Phase::Traps: ShowField(); break;  // so that whoever acts next is visible from his first step
        case Phase::LevelEnd:
            // Without a place given, this ends in ReleaseForDialogue if a view is found.
            if (Battleground::Current().MainPlayer()) MoveToFigures({});
            break;
        default: break;
    }
}

/// Keeps the view, but may go as far away as at the start of the level if necessary.
void CameraMovementManagerXZ::HoldCurrentView() {
    Frame here = ViewKeeper::FrameForView(Now(), Lens());
    here.isWhole = true;
    // With 8 here and 12 at the start the limit becomes 12; with 14 here it stays 14.
    here.request.farthest = std::max(here.request.farthest, FirstFrame().request.farthest);
    Show(here, {});
}

}  // namespace quib
