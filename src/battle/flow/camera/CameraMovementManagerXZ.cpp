#include "battle/flow/camera/CameraMovementManagerXZ.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/flow/Battleground.h"
#include "battle/flow/camera/WhatMatters.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/data/Describe.h"
#include "engine/input/Fingers.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(CameraMovementManagerXZ)

static constexpr float usualDuration = 0.5f;

CameraMovementManagerXZ* CameraMovementManagerXZ::Instance() {
    const CameraManager* manager = CameraManager::Main();
    return manager ? manager->GetController<CameraMovementManagerXZ>() : nullptr;
}

void CameraMovementManagerXZ::OnEnabled() {
    GroundCamera::OnEnabled();
    WhileEnabled(Battle().OnPhaseChanged, &CameraMovementManagerXZ::PhaseChanged);
    WhileEnabled(Battle().OnElementAddedToGrid, &CameraMovementManagerXZ::ElementCame);
    WhileEnabled(Battleground::Current().heroes.OnShouldBeSeen, &CameraMovementManagerXZ::HeroShouldBeSeen);
}

void CameraMovementManagerXZ::OnLateFrame() {
    if (std::exchange(isLoadingMore, false) && !Battle().IsLevelReady()) {
        whole = kept.Field().FindWhole(Lens());
        SetView(kept.Field().Find(FirstFrame(), Lens()));
    }
    if (const auto better = kept.FindBetter(Now(), IsMoving(), Lens())) Show(better->why, better->view, {});
    GroundCamera::OnLateFrame();
}

AttackCameraSettings CameraMovementManagerXZ::AttackSettings() const {
    return {.defaultPlayerZoom = defaultPlayerZoom,
            .maxZoomSize = zoomSizeMin,
            .maxDezoomSize = zoomSizeMax,
            .playersTransitionTime = defaultPlayerAttackTransitionTime,
            .enemiesTransitionTime = defaultEnemiesAttackTransitionTime,
            .othersTransitionTime = defaultTransitionTimeForUndefined};
}

// Movements.

void CameraMovementManagerXZ::AddCameraMovement(Movement movement, bool addToQueue) {
    if (addToQueue || !IsMoving()) kept.Release();
    GroundCamera::AddCameraMovement(std::move(movement), addToQueue);
}

glm::vec2 CameraMovementManagerXZ::VisibleExtentsForZoom(float size) const {
    return glm::vec2(Aspect() - 2 * focusScreenBorder, 1 - 2 * focusScreenBorder) * size;
}

/// Some levels leave room at one side. The offset from the middle of the screen, in halves of its height.
glm::vec2 CameraMovementManagerXZ::OffsetOfLevel() const {
    const Grid* grid = ShownGrid();
    if (!grid || !grid->blueprint) return {0, 0};
    return 2.0f * grid->blueprint->cameraCenterOffset * glm::vec2(Aspect(), 1);
}

glm::vec2 CameraMovementManagerXZ::ApplyCameraCenterOffset(glm::vec2 center,
                                                           std::optional<float> zoom) const {
    return center - OffsetOfLevel() * zoom.value_or(Size());
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Go(glm::vec2 destination, const Wish& wish) {
    auto movement = std::make_shared<CameraMovement>(destination, wish.zoom,
                                                     wish.duration < 0 ? usualDuration : wish.duration);
    movement->playerCannotInterrupt = wish.playerCannotInterrupt;
    AddCameraMovement(movement, true);
    return movement;
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToCoords(glm::ivec2 coords, const Wish& wish) {
    const glm::vec2 place = GroundOf(Battle().CurrentGrid()->WorldPointForCell(coords));
    return Go(ApplyCameraCenterOffset(place, wish.zoom), wish);
}

static glm::vec2 PlaceWhereSeen(const CellElement& element) {
    const CellElement& seen = GhostOrSelf(element);
    return seen.MainCell() ? PlaceOf(*seen.MainCell()) : GroundOf(seen.Owner().transform.WorldPosition());
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToElement(const CellElement& element,
                                                                         const Wish& wish, bool applyOffset) {
    const glm::vec2 place = PlaceWhereSeen(element);
    return Go(applyOffset ? ApplyCameraCenterOffset(place, wish.zoom) : place, wish);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToElements(
    const std::vector<Ref<CellElement>>& elements, const CellElement& mainElement, const Wish& wish,
    float maxZoom) {
    std::vector<glm::vec2> places;
    for (const Ref<CellElement>& element : elements)
        if (element) places.push_back(GroundOf(GhostOrSelf(*element).Owner().transform.WorldPosition()));
    if (places.empty()) places.push_back(GroundOf(mainElement.Owner().transform.WorldPosition()));
    glm::vec2 center(0);
    for (const glm::vec2 place : places)
        center += place / float(places.size());

    const float aspect = Aspect(), wanted = wish.zoom.value_or(Size());
    const float most = maxZoom > 0 ? std::min(maxZoom, zoomSizeMax) : zoomSizeMax;
    float zoom = std::max(zoomSizeMin, std::min(wanted, most));
    for (const glm::vec2 place : places) {
        const glm::vec2 missing = glm::abs(place - center) - VisibleExtentsForZoom(zoom);
        zoom += std::max({missing.x / aspect, missing.y, 0.0f});
    }
    if (zoom > most) {
        center = GroundOf(GhostOrSelf(mainElement).Owner().transform.WorldPosition());
        zoom = wanted;
    }
    Wish all = wish;
    all.zoom = zoom;
    return Go(ApplyCameraCenterOffset(center, zoom), all);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToPlayers(const Wish& wish, float maxZoom) {
    const float most = maxZoom > 0 ? std::min(maxZoom, zoomSizeMax) : zoomSizeMax;
    const float size = std::max(zoomSizeMin, std::min(wish.zoom.value_or(Size()), most));
    return Show({.wish = {.size = size, .farthest = most, .offset = OffsetOfLevel()}, .isWhole = true}, wish);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::ShowField() {
    return MoveToPlayers({.zoom = playerOverviewZoom}, playerOverviewMaxZoom);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToHeroes(float zoom, const CellElement* hero) {
    Frame frame{{.size = zoom, .farthest = zoom, .offset = OffsetOfLevel()}, hero};
    if (hero) frame.wish.middle = PlaceWhereSeen(*hero);
    return Show(frame, {});
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveNear(const CameraView& view,
                                                                    const Wish& wish) {
    Frame frame = KeptFrame::AsItIs(view, Lens());
    frame.isBetweenCurtains = true;
    return Show(frame, wish);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToFigures(const Wish& wish,
                                                                         const Rect& place) {
    std::vector<const CellElement*> figures;
    const PlayerElement* hero = Battleground::Current().MainPlayer();
    for (const Ref<PlayerElement>& one : Battleground::Current().heroes.All())
        if (one && one->MainCell()) figures.push_back(one.Get());
    const CellElement* boss = Battleground::Current().Boss();  // he has a last word
    if (boss && boss->MainCell()) figures.push_back(boss);
    const auto view = kept.Field().FindFigures(figures, place, wish.zoom.value_or(defaultPlayerZoom), Lens());
    if (!view) return hero ? MoveToElement(*hero, wish) : nullptr;
    Wish there = wish;
    there.zoom = view->size;
    const Movement movement = Go(view->place, there);
    kept.ReleaseForTalk();  // a dialogue will follow
    return movement;
}

// Keeping the view clear of displays.

FieldView::Lens CameraMovementManagerXZ::Lens() const {
    return {.grid = ShownGrid(),
            .aspect = Aspect(),
            .closest = zoomSizeMin,
            .farthest = zoomSizeMax,
            .nearEnough = playerOverviewZoom,
            .limits = [this](const CameraView& view) { return Constrained(view); }};
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Show(const Frame& how, const Wish& wish) {
    return Show(how, kept.Field().Find(how, Lens()), wish);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Show(const Frame& how, const CameraView& view,
                                                                const Wish& wish) {
    if (how.isWhole) whole = view;
    Wish there = wish;
    there.zoom = view.size;
    const Movement movement = Go(view.place, there);
    kept.Keep(how, view);
    return movement;
}

/// The hero is in the middle, unless that would hide those who are about to reach him.
CameraMovementManagerXZ::Frame CameraMovementManagerXZ::About(const CellElement& hero, float size) const {
    return {{.size = size,
             .farthest = std::max(size, playerOverviewMaxZoom),
             .middle = PlaceWhereSeen(hero),
             .offset = OffsetOfLevel()},
            &hero};
}

CameraMovementManagerXZ::Frame CameraMovementManagerXZ::FirstFrame() const {
    const Grid& grid = *ShownGrid();
    const GridBlueprint::CameraStart& start = grid.blueprint->cameraStart;
    Frame first{{.size = defaultPlayerZoom, .farthest = playerOverviewMaxZoom, .offset = OffsetOfLevel()}};
    if (start.coords != glm::ivec2(0)) {
        const glm::vec2 place = GroundOf(grid.WorldPointForCell(start.coords));
        first = KeptFrame::AsItIs({place + glm::vec2(0, cameraMovementYAdjustment),
                                   start.zoom > 0 ? start.zoom : defaultPlayerZoom},
                                  Lens());
    }
    first.isWhole = true;
    return first;
}

bool CameraMovementManagerXZ::Shows(const CellElement& element) const {
    return kept.Shows(FigureOf(element), Now(), Lens());
}

void CameraMovementManagerXZ::HeroShouldBeSeen(MovingElement& hero) {
    const bool isInHand = !World::Current().Part<Fingers>().Down().empty();
    if (isInHand || kept.ShowsAll(Lens())) return;
    if (hero.MainCell() && !kept.HasInView(FigureOf(hero), Now(), Lens()))
        KeepPositionInCenter(PlaceOf(*hero.MainCell()));
}

void CameraMovementManagerXZ::LookAt(Object& who, float zoom) {
    if (const auto* hero = who.Get<CellElement>()) {
        Show(About(*hero, zoom > 0 ? zoom : Size()), {});
        return;
    }
    Go(GroundOf(who.transform.WorldPosition()), {.zoom = zoom > 0 ? std::optional(zoom) : std::nullopt});
}

void CameraMovementManagerXZ::LookBack(float zoom) {
    MoveToPlayers({.zoom = zoom > 0 ? std::optional(zoom) : std::nullopt});
}

/// The camera stays there until something else moves it.
void CameraMovementManagerXZ::LeaveToPlayer(const CameraView& view) {
    kept.LeaveToPlayer();
    SetView(Constrained(view));
}

void CameraMovementManagerXZ::StayUnderFinger() {
    if (!MayPlayerInterrupt()) return;
    TerminateMovement(false, true);
    kept.Hold(Now());
}

// The level.

/// The first picture is drawn before the level is revealed. So as soon as there is something on the grid, the
/// camera goes to where it will start.
void CameraMovementManagerXZ::ElementCame(CellElement& element) {
    const Grid* grid = element.CurrentGrid();
    if (!grid || Battle().IsLevelReady()) return;
    if (std::exchange(loading, grid) != grid) TerminateMovement(false, true);
    limits = grid->GetCameraWorldRect();
    isLoadingMore = true;
}

const Grid* CameraMovementManagerXZ::ShownGrid() const {
    return loading ? loading.Get() : Battle().CurrentGrid();
}

void CameraMovementManagerXZ::PhaseChanged(Phase, Phase to) {
    switch (to) {
        case Phase::LevelStart:
            loading = nullptr;
            limits = Battle().CurrentGrid()->GetCameraWorldRect();
            Show(FirstFrame(), {.duration = 0});
            break;
        case Phase::Traps: ShowField(); break;  // so that whoever acts next is visible from his first step
        case Phase::LevelEnd:
            if (Battleground::Current().MainPlayer()) MoveToFigures({});
            break;
        default: break;
    }
}

/// Keeps the view, but may go as far away as at the start of the level if necessary.
void CameraMovementManagerXZ::StayHere() {
    Frame here = KeptFrame::AsItIs(Now(), Lens());
    here.isWhole = true;
    here.wish.farthest = std::max(here.wish.farthest, FirstFrame().wish.farthest);
    Show(here, {});
}

}  // namespace quib
