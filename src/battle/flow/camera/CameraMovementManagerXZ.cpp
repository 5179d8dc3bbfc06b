#include "battle/flow/camera/CameraMovementManagerXZ.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/camera/WhatMatters.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/Time.h"
#include "engine/input/Fingers.h"
#include "engine/log/Log.h"
#include "input/InputManager.h"
#include "input/camera/CameraManager.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(CameraMovementManagerXZ)

static constexpr float usualDuration = 0.5f;

CameraMovementManagerXZ* CameraMovementManagerXZ::Instance() {
    const CameraManager* manager = CameraManager::Main();
    return manager ? manager->GetController<CameraMovementManagerXZ>() : nullptr;
}

float CameraMovementManagerXZ::ZoomLinearToExp(float size) {
    return std::log2(size + 1);
}

float CameraMovementManagerXZ::ZoomExpToLinear(float value) {
    return std::exp2(value) - 1;
}

float CameraMovementManagerXZ::ZoomWithExpDelta(float size, float delta) {
    return (size + 1) * std::exp2(delta) - 1;
}

void CameraMovementManagerXZ::OnEnabled() {
    rig = Get<CameraRig>();
    height = Owner().transform.WorldPosition().y;
    InputTypeChanged(InputType::Undefined, InputType::Undefined);
    if (InputManager* input = InputManager::Main())
        WhileEnabled(input->OnCurrentInputTypeChanged, &CameraMovementManagerXZ::InputTypeChanged);
    WhileEnabled(Battle().OnPhaseChanged, &CameraMovementManagerXZ::PhaseChanged);
    WhileEnabled(Battle().OnElementAddedToGrid, &CameraMovementManagerXZ::ElementCame);
    WhileEnabled(Battleground::Current().heroes.OnShouldBeSeen, &CameraMovementManagerXZ::HeroShouldBeSeen);
}

void CameraMovementManagerXZ::OnDisabled() {
    TerminateMovement(false, true);
}

void CameraMovementManagerXZ::InputTypeChanged(InputType, InputType) {
    const InputManager* input = InputManager::Main();
    lastPlayerZoom = input && input->UsingTouch() ? defaultSelectTouchInputPlayerZoom : defaultPlayerZoom;
}

AttackCameraSettings CameraMovementManagerXZ::AttackSettings() const {
    return {.defaultPlayerZoom = defaultPlayerZoom,
            .maxZoomSize = zoomSizeMin,
            .maxDezoomSize = zoomSizeMax,
            .playersTransitionTime = defaultPlayerAttackTransitionTime,
            .enemiesTransitionTime = defaultEnemiesAttackTransitionTime,
            .othersTransitionTime = defaultTransitionTimeForUndefined};
}

// Where it is.

float CameraMovementManagerXZ::Size() const {
    return rig && rig->Cam() ? rig->Cam()->size : defaultPlayerZoom;
}

glm::vec2 CameraMovementManagerXZ::Place() const {
    return GroundOf(Owner().transform.WorldPosition());
}

void CameraMovementManagerXZ::SetView(const View& view) {
    Owner().transform.SetWorldPosition({view.place.x, height, view.place.y});
    if (rig && rig->Cam()) rig->Cam()->size = view.size;
    lastPlace = view.place;
}

static float AspectOf(const Ref<CameraRig>& rig) {
    return rig && rig->Cam() ? rig->Cam()->Aspect() : 16.0f / 9;
}

/// The outermost cells can be brought to where no display lies over them. From where all of the field is seen
/// one may always look.
CameraMovementManagerXZ::View CameraMovementManagerXZ::Constrained(View view) const {
    if (limits.size == glm::vec2(0)) return view;
    const glm::vec2 halfPerSize = glm::vec2(AspectOf(rig), 1) * freeOfDisplays;
    const float farthest = std::min(limits.size.x / halfPerSize.x, limits.size.y / halfPerSize.y) / 2;
    view.size = std::min(view.size, std::max(farthest, whole ? whole->size : 0));
    const glm::vec2 half = glm::min(halfPerSize * view.size, limits.size / 2.0f);
    glm::vec2 low = limits.min + half, high = limits.min + limits.size - half;
    if (whole) low = glm::min(low, whole->place), high = glm::max(high, whole->place);
    view.place = glm::clamp(view.place, low, high);
    return view;
}

glm::vec2 CameraMovementManagerXZ::VisibleExtentsForZoom(float size) const {
    return glm::vec2(AspectOf(rig) - 2 * focusScreenBorder, 1 - 2 * focusScreenBorder) * size;
}

/// Some levels leave room at a side: so far from the middle of the screen, in halves of its height.
glm::vec2 CameraMovementManagerXZ::OffsetOfLevel() const {
    const Grid* grid = ShownGrid();
    if (!grid || !grid->blueprint) return {0, 0};
    return 2.0f * grid->blueprint->cameraCenterOffset * glm::vec2(AspectOf(rig), 1);
}

glm::vec2 CameraMovementManagerXZ::ApplyCameraCenterOffset(glm::vec2 center,
                                                           std::optional<float> zoom) const {
    return center - OffsetOfLevel() * zoom.value_or(Size());
}

// Movements.

void CameraMovementManagerXZ::AddCameraMovement(Movement movement, bool addToQueue) {
    if (!addToQueue && current) return movement->EndMovement(false);
    frame.reset();
    isPlayers = false;
    const Movement before = std::exchange(waiting, movement);
    if (before) before->EndMovement(false);  // whoever hears of that may want another one
    if (waiting == movement && movement->transitionTime <= 0 && !movement->customMovement) RunMovement();
}

void CameraMovementManagerXZ::TerminateMovement(bool completed, bool terminateWaiting) {
    const Movement ended = std::exchange(current, nullptr);
    const Movement next = std::exchange(waiting, nullptr);
    if (next && !terminateWaiting) {
        current = next;
        current->origin = Place();
        current->startZoom = Size();
    }
    if (!current) moving.velocity = {}, zooming.velocity = 0;
    if (ended) ended->EndMovement(completed);
    if (next && terminateWaiting) next->EndMovement(false);
}

void CameraMovementManagerXZ::OnLateFrame() {
    KeepFree();
    RunMovement();
}

void CameraMovementManagerXZ::RunMovement() {
    if (waiting && (waiting->interrupt || !current)) TerminateMovement(false, false);
    if (!current) {
        if (glm::distance(Place(), lastPlace) > 1e-5f) Constrain();
        return;
    }
    const Movement running = current;  // its end may begin another one
    bool hasArrived = running->IsOver();
    if (!hasArrived && running->customMovement) {
        hasArrived = !running->customMovement(*rig);
        Constrain();
    } else if (!hasArrived) {
        hasArrived = Step(*running);
    }
    if (hasArrived && current == running) TerminateMovement(true, false);
}

/// Says whether it is there.
bool CameraMovementManagerXZ::Step(const CameraMovement& movement) {
    const View now{Place(), Size()};
    const View goal =
        Constrained({movement.destination.value_or(now.place),
                     std::clamp(movement.endZoom.value_or(now.size), zoomSizeMin, zoomSizeMax)});
    const float smoothTime = movement.transitionTime / 3;
    const float seconds = World::Current().time.Delta(Clock::Scaled);
    const bool isAtOnce = movement.transitionTime <= 0;

    View next = now;
    if (movement.endZoom)
        next.size = isAtOnce ? goal.size
                             : ZoomExpToLinear(zooming.Step(ZoomLinearToExp(now.size),
                                                            ZoomLinearToExp(goal.size), smoothTime, seconds));
    const auto& fingers = World::Current().Part<Fingers>().Down();
    if (movement.destination) {
        next.place = isAtOnce ? goal.place : moving.Step(now.place, goal.place, smoothTime, seconds);
    } else if (!fingers.empty() && rig->Cam()) {
        const Rect screen = rig->Cam()->PixelRect();  // what lies under the finger stays there
        const glm::vec2 place = (fingers.front().place - screen.min) / screen.size;
        next.place -= (2.0f * place - 1.0f) * glm::vec2(AspectOf(rig), 1) * (next.size - now.size);
    }
    SetView(next);
    const bool isZoomed = !movement.endZoom || std::abs(goal.size - next.size) < 0.01f;
    return isZoomed && (!movement.destination || glm::distance(goal.place, next.place) < 0.1f);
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

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToElement(const CellElement& element,
                                                                         const Wish& wish, bool applyOffset) {
    const CellElement& seen = GhostOrSelf(element);
    const glm::vec2 place =
        seen.MainCell() ? PlaceOf(*seen.MainCell()) : GroundOf(seen.Owner().transform.WorldPosition());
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

    const float aspect = AspectOf(rig), wanted = wish.zoom.value_or(Size());
    const float most = 0 < maxZoom && maxZoom < zoomSizeMax ? maxZoom : zoomSizeMax;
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
    const float most = 0 < maxZoom && maxZoom < zoomSizeMax ? maxZoom : zoomSizeMax;
    const float size = std::max(zoomSizeMin, std::min(wish.zoom.value_or(Size()), most));
    return Show({.wish = {.size = size, .farthest = most, .offset = OffsetOfLevel()}, .isWhole = true}, wish);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::MoveToFigures(const Wish& wish) {
    std::vector<const CellElement*> figures;
    const PlayerElement* hero = Battleground::Current().MainPlayer();
    for (const Ref<PlayerElement>& one : Battleground::Current().heroes.All())
        if (one && one->MainCell()) figures.push_back(one.Get());
    const auto view = fieldView.FindFigures(figures, wish.zoom.value_or(defaultPlayerZoom), Lens());
    if (!view) return hero ? MoveToElement(*hero, wish) : nullptr;
    Wish there = wish;
    there.zoom = view->size;
    return Go(view->place, there);
}

// What is free of displays.

FieldView::Lens CameraMovementManagerXZ::Lens() const {
    return {.grid = ShownGrid(),
            .aspect = AspectOf(rig),
            .closest = zoomSizeMin,
            .farthest = zoomSizeMax,
            .nearEnough = playerOverviewZoom,
            .limits = [this](const View& view) { return Constrained(view); }};
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Show(const Frame& how, const Wish& wish) {
    const View view = fieldView.Find(how, Lens());
    if (how.isWhole) whole = view;
    Wish there = wish;
    there.zoom = view.size;
    const Movement movement = Go(view.place, there);
    frame = how;
    framed = view;
    return movement;
}

/// He is in the middle, but not if that hides who is about to come to him.
CameraMovementManagerXZ::Frame CameraMovementManagerXZ::About(const CellElement& hero, float size) const {
    const CellElement& seen = GhostOrSelf(hero);
    const glm::vec2 place =
        seen.MainCell() ? PlaceOf(*seen.MainCell()) : GroundOf(seen.Owner().transform.WorldPosition());
    return {{.size = size,
             .farthest = std::max(size, playerOverviewMaxZoom),
             .middle = place,
             .offset = OffsetOfLevel()},
            &hero};
}

/// As somebody wants it, or nearly so.
CameraMovementManagerXZ::Frame CameraMovementManagerXZ::AsItIs(const View& view) const {
    constexpr float more = 1.25f;
    return {{.size = view.size,
             .farthest = std::min(view.size * more, zoomSizeMax),
             .middle = view.place,
             .isExact = true}};
}

CameraMovementManagerXZ::Frame CameraMovementManagerXZ::FirstFrame() const {
    const Grid& grid = *ShownGrid();
    const GridBlueprint::CameraStart& start = grid.blueprint->cameraStart;
    Frame first{{.size = defaultPlayerZoom, .farthest = playerOverviewMaxZoom, .offset = OffsetOfLevel()}};
    if (start.coords != glm::ivec2(0)) {
        const glm::vec2 place = GroundOf(grid.WorldPointForCell(start.coords));
        first = AsItIs({place + glm::vec2(0, cameraMovementYAdjustment),
                        start.zoom > 0 ? start.zoom : defaultPlayerZoom});
    }
    first.isWhole = true;
    return first;
}

/// Buttons, notes and speech bubbles come and go. As soon as they rest, what they hide comes out from below.
void CameraMovementManagerXZ::KeepFree() {
    if (std::exchange(isLoadingMore, false) && !Battle().IsLevelReady()) {
        whole = fieldView.FindWhole(Lens());
        SetView(fieldView.Find(FirstFrame(), Lens()));
    }
    const MenuManager* menus = MenuManager::Instance();
    const bool wasTalking = std::exchange(isTalking, menus && menus->CaptureInput());
    hasTalked = hasTalked || (wasTalking && !isTalking);
    constexpr int enough = 3;
    if (const auto change = fieldView.ReadCovers(); change != FieldView::Change::None) {
        hasMore = change == FieldView::Change::More;
        steadyFrames = frame || hasMore ? 0 : enough;
    }
    const bool isInHand = !World::Current().Part<Fingers>().Down().empty();
    const bool isElsewhere = !frame && (current || waiting);
    if (steadyFrames >= enough || isInHand || isElsewhere || ++steadyFrames < enough || isPlayers) return;
    if (!frame) {
        framed = {Place(), Size()};
        frame = AsItIs(framed);
        frame->shown = framed.place;
    }
    if (frame->isWhole && fieldView.FindWhole(Lens())) {
        if (IsWorthMoving(fieldView.Find(*frame, Lens()))) Show(*frame, {});
        return;
    }
    const float worthwhile = hasMore ? 6 : 12;  // nobody has to come out from below what has gone
    const Framing framing = fieldView.WhatMatters(*frame, Lens());
    const View view = framing.Find(frame->wish, Lens().limits);
    if (framing.Hidden(framed) - framing.Hidden(view) > worthwhile) Show(*frame, {});
}

/// The field lies still while he plans, unless somebody has spoken.
bool CameraMovementManagerXZ::IsWorthMoving(const View& view) {
    const bool isOther = glm::distance(view.place, framed.place) > 0.02f * view.size ||
                         std::abs(view.size / framed.size - 1) > 0.02f;
    const bool hasSpoken = hasTalked || isTalking;
    if (!fieldView.IsCoveredForNow()) hasTalked = false;  // or its bubble is still on the way out
    const bool isPlanned =
        std::ranges::any_of(Battleground::Current().heroes.All(), [](const Ref<PlayerElement>& hero) {
            return hero && hero->plan.HasStartedPlanning();
        });
    return isOther && (hasSpoken || !isPlanned);
}

CameraMovementManagerXZ::Movement CameraMovementManagerXZ::Zoom(float zoom, float duration) {
    auto movement =
        std::make_shared<CameraMovement>(std::nullopt, std::clamp(zoom, zoomSizeMin, zoomSizeMax), duration);
    AddCameraMovement(movement, true);
    return movement;
}

void CameraMovementManagerXZ::KeepPositionInCenter(glm::vec2 point) {
    if ((current && current != keeping) || waiting) return;
    const glm::vec2 room = glm::vec2(AspectOf(rig), 1) * Size() * gamepadNoFollowArea;
    const glm::vec2 target = Constrained({glm::clamp(Place(), point - room, point + room), Size()}).place;
    if (target == Place()) return;
    if (!current) following.velocity = {};
    keeping = std::make_shared<CameraMovement>([this, target](CameraRig&) {
        const float seconds = World::Current().time.Delta(Clock::Scaled);
        SetView({following.Step(Place(), target, gamepadFollowSmoothTime, seconds), Size()});
        return glm::distance(Place(), target) > 0.03f;
    });
    AddCameraMovement(keeping, true);
}

void CameraMovementManagerXZ::HeroShouldBeSeen(MovingElement& hero) {
    const bool isInHand = !World::Current().Part<Fingers>().Down().empty();
    if (isInHand || (frame && frame->isWhole && fieldView.FindWhole(Lens()))) return;
    if (hero.MainCell() && !(frame && fieldView.IsFree(hero, {Place(), Size()}, Lens())))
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

// The player.

bool CameraMovementManagerXZ::MayPlayer(Controls control) const {
    return HasAny(playerControls, control) && !(current && current->playerCannotInterrupt) &&
           Battle().CurrentPhase() == Phase::PlayerPlanification;
}

void CameraMovementManagerXZ::LeaveToPlayer() {
    frame.reset();
    isPlayers = true;
}

void CameraMovementManagerXZ::DirectPan(glm::vec2 delta) {
    if (!MayPlayer(Controls::Pan) || glm::length(delta) < 1e-4f) return;
    TerminateMovement(false, false);
    LeaveToPlayer();
    SetView(Constrained({Place() + delta, Size()}));
}

void CameraMovementManagerXZ::DirectZoom(float delta) {
    if (!MayPlayer(Controls::Zoom)) return;
    TerminateMovement(false, false);
    LeaveToPlayer();
    const float size = std::clamp(ZoomWithExpDelta(Size(), delta), zoomSizeMin, zoomSizeMax);
    SetView(Constrained({Place(), size}));
    if (isInPlayerOverview) lastPlayerZoom = Size();
}

/// What lies under the fingers goes with them. Only when they have clearly come closer or gone apart they
/// zoom.
void CameraMovementManagerXZ::TwoFingersOperation(const Finger& one, const Finger& other) {
    if (!MayPlayer(Controls::PanAndZoom) || !rig->Cam()) return EndTwoFingersOperation();
    TerminateMovement(false, true);
    LeaveToPlayer();
    const float apart = std::max(glm::distance(one.place, other.place), 1.0f);
    if (!pinchStart) pinchStart = apart, isPinching = false;
    if (std::abs(apart / *pinchStart - 1) > pinchThreshold) isPinching = true;

    const Rect screen = rig->Cam()->PixelRect();
    auto groundAt = [&](glm::vec2 pixels, const View& view) {
        const glm::vec2 place = 2.0f * (pixels - screen.min) / screen.size - 1.0f;
        return view.place + place * glm::vec2(AspectOf(rig), 1) * view.size;
    };
    View view{Place(), Size()};
    const glm::vec2 held = groundAt((one.previous + other.previous) / 2.0f, view);
    if (isPinching && HasAny(playerControls, Controls::Zoom))
        view.size = std::clamp(view.size * glm::distance(one.previous, other.previous) / apart, zoomSizeMin,
                               zoomSizeMax);
    if (HasAny(playerControls, Controls::Pan))
        view.place += held - groundAt((one.place + other.place) / 2.0f, view);
    SetView(Constrained(view));
}

void CameraMovementManagerXZ::CheckCurrentPlayerZoomAsLast() {
    if (isInPlayerOverview && std::abs(Size() - playerOverviewZoom) > zoomEqualityThreshold)
        lastPlayerZoom = Size();
}

void CameraMovementManagerXZ::EnterOverview() {
    if (std::exchange(isInPlayerOverview, true)) return;
    overviewSince = World::Current().time.Frame();
    MoveToPlayers({.zoom = playerOverviewZoom}, playerOverviewMaxZoom);
}

void CameraMovementManagerXZ::ExitOverviewZoom() {
    const BattleCommander* commander = Battleground::Current().Commander();
    if (isInPlayerOverview && commander && commander->Selected()) ShowSelected(*commander->Selected());
}

/// The picture stays as it is while he can be seen in it.
void CameraMovementManagerXZ::ShowSelected(const PlayerElement& hero) {
    if (frame && frame->isWhole && fieldView.FindWhole(Lens())) return;
    if (fieldView.IsFree(hero, frame ? framed : View{Place(), Size()}, Lens())) return;
    Show(About(hero, std::exchange(isInPlayerOverview, false) ? lastPlayerZoom : Size()), {});
}

void CameraMovementManagerXZ::StayUnderFinger() {
    if (current && current->playerCannotInterrupt) return;
    TerminateMovement(false, true);
    framed = {Place(), Size()};
    steadyFrames = 0;  // it goes on when he lets go
}

void CameraMovementManagerXZ::SelectionChanged(PlayerElement*, PlayerElement* to) {
    if (!to || World::Current().time.Frame() - overviewSince < 2) return;
    const auto& fingers = World::Current().Part<Fingers>().Down();
    if (!fingers.empty() && std::ranges::none_of(fingers, &Finger::isTap)) return;  // one draws a path
    ShowSelected(*to);
}

void CameraMovementManagerXZ::PlanningStarts(PlannedMove&) {
    if (const InputManager* input = InputManager::Main(); input && input->UsingGamepad()) ExitOverviewZoom();
}

// The level.

/// What the camera sees is drawn before the level is uncovered, so it looks where it will begin as soon as
/// something is there.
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
    const Grid* grid = Battle().CurrentGrid();
    switch (to) {
        case Phase::LevelStart: StartLevel(); break;
        case Phase::PlayerPlanification:
            if (!grid || !grid->blueprint->disableOverviewZoom)
                EnterOverview();
            else
                StayHere();
            break;
        case Phase::PlayerResolution:
            if (!isInPlayerOverview) lastPlayerZoom = Size();
            isInPlayerOverview = false;
            break;
        case Phase::Traps:  // whoever acts next is seen from his first step on
            MoveToPlayers({.zoom = playerOverviewZoom}, playerOverviewMaxZoom);
            break;
        case Phase::LevelEnd:
            if (Battleground::Current().MainPlayer()) MoveToFigures({});
            break;
        default: break;
    }
}

/// These levels are seen as those who drew them want it, but as far away as at first if that is needed.
void CameraMovementManagerXZ::StayHere() {
    Frame here = AsItIs({Place(), Size()});
    here.isWhole = true;
    here.wish.farthest = std::max(here.wish.farthest, FirstFrame().wish.farthest);
    Show(here, {});
}

void CameraMovementManagerXZ::StartLevel() {
    const Battleground& battle = Battleground::Current();
    loading = nullptr;
    limits = battle.CurrentGrid()->GetCameraWorldRect();
    isInPlayerOverview = false;
    Show(FirstFrame(), {.duration = 0});
    if (BattleCommander* commander = battle.Commander())
        WhileEnabled(commander->OnSelectionChangedDelayed, &CameraMovementManagerXZ::SelectionChanged);
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        if (hero) WhileEnabled(hero->plan.OnStartMove, &CameraMovementManagerXZ::PlanningStarts);
}

}  // namespace quib
