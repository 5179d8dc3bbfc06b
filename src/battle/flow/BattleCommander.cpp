/*
 * Turns touches, keys and phase changes into one selected hero and forwards a finger's drag to his
 * touch movement. Changes of the selection go through SetSelected, which moves the subscriptions
 * to the new hero, aborts a running drag and then tells listeners, at once and again a frame
 * later. A finger is matched with a hero or his ghost by distance on the screen. Two flags steer a
 * gesture: isDragging while a hero receives it, isDragAborted while the rest of it is to be
 * ignored.
 */
#include "battle/flow/BattleCommander.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "battle/flow/heroes/HeroBattle.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/AttackCamera.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/ui/ScreenSizes.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "input/InputManager.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(BattleCommander)

namespace {

constexpr float fallbackDotsPerInch = 72;

/// How far a point on the screen is from somebody in this cell. Measured from the line between his feet and
/// his face: above that are hats and ears, and the feet of others. Empty if he is off screen.
std::optional<float> DistanceOnScreen(const Cell& cell, glm::vec2 place) {
    // Shares of the upward offset from the cell's point on the grid, so the line runs from a
    // little above that point to somewhat beyond 1.
    constexpr float feet = 0.2f, face = 1.3f;
    const CameraManager* cameras = CameraManager::Main();
    const Camera* camera = cameras ? cameras->Cam() : nullptr;
    if (!camera) return {};
    const Grid& grid = cell.HomeGrid();
    auto toWorld = [&](float up) {
        const glm::vec3 point =
            grid.LocalPointForCell(cell) + glm::vec3(PlayerTouchMovement::UpOnPicture(grid) * up, 0);
        return grid.Owner().transform.ToWorld(point);
    };
    const glm::vec2 middle = camera->WorldToViewport(toWorld(1));
    if (middle.x < 0 || middle.y < 0 || middle.x > 1 || middle.y > 1) return {};
    const glm::vec2 from = camera->WorldToScreen(toWorld(feet)), to = camera->WorldToScreen(toWorld(face));
    // Where the nearest point lies between feet (0) and face (1). With feet at (100, 100) and face
    // at (100, 200), a touch at (130, 240) gives 1.4, is clamped to the face and is 50 pixels
    // away; one at (130, 150) is 30 away.
    const float share = glm::dot(place - from, to - from) / glm::dot(to - from, to - from);
    return glm::distance(place, from + (to - from) * std::clamp(share, 0.0f, 1.0f));
}

}  // namespace

void BattleCommander::OnEnabled() {
    grid = Owner().GetInParents<Grid>();
    // Without a grid it disables itself before subscribing to anything, since drags need the grid
    // to convert places.
    if (!Check(bool(grid), "BattleCommand needs to be a child of a Grid (on {0})", Owner().Path()))
        return SetEnabled(false);
    HeroBattle& battle = HeroBattle::Current();
    WhileEnabled(battle.OnBeforePhaseChanged, &BattleCommander::PhaseWillChange);
    WhileEnabled(battle.OnPhaseChanged, &BattleCommander::PhaseChanged);
}

void BattleCommander::SetSelected(PlayerElement* value, bool playAnimation) {
    // A hero who can't be selected is refused without a change, so the old selection stays.
    if (selected == value || (value && !value->CanBeSelected())) return;
    // The outgoing hero is remembered, also when the selection is cleared, so that PhaseChanged
    // can bring him back. It is null if nobody was selected.
    const Ref<PlayerElement> previous = lastSelected = selected;
    selected = value;
    if (previous) {
        previous->OnCanBeSelectedChanged.Unsubscribe(this, &BattleCommander::SelectedChanged);
        previous->OnCellChanged.Unsubscribe(this, &BattleCommander::SelectedMoved);
        // The drag has to end on the hero who received its start, before he is told that he is
        // deselected.
        AbortDrag(previous.Get());
        previous->OnDeselected();
    }
    if (value) {
        value->OnCanBeSelectedChanged.Subscribe(this, &BattleCommander::SelectedChanged);
        value->OnCellChanged.Subscribe(this, &BattleCommander::SelectedMoved);
        if (auto* animation = value->GhostOrSelf().Animation(); animation && playAnimation)
            animation->PlayAnimation(value->selectAnimation);
        value->OnSelected();
    }
    OnSelectionChanged(previous.Get(), selected.Get());
    // A routine that is already waiting keeps its own, earlier `previous`. So A to nobody to B in
    // one frame is told once as A to B, and A to B to A isn't told at all.
    if (!telling.IsRunning() && IsActiveAndEnabled()) Start(NotifyDelayed(previous), telling);
}

/// If the selection changes several times in a frame, only the first and the last hero count.
Routine BattleCommander::NotifyDelayed(Ref<PlayerElement> previous) {
    co_await NextFrame();
    if (previous.Get() != selected.Get()) OnSelectionChangedDelayed(previous.Get(), selected.Get());
}

void BattleCommander::SelectedChanged(PlayerElement& hero) {
    if (selected == &hero && !hero.CanBeSelected()) SetSelected(nullptr);
}

void BattleCommander::SelectedMoved(Cell*, std::span<const Ref<Cell>>, CellElement& hero) {
    if (selected == &hero && !hero.MainCell()) SetSelected(nullptr);
}

void BattleCommander::PhaseWillChange(Phase, Phase) {
    // Comes before the change, so the hero's drag ends while the old phase still holds. A finger
    // that stays down can't begin another drag in the new phase.
    AbortDrag(Selected());
}

/// With a gamepad there is always a selected hero.
void BattleCommander::PhaseChanged(Phase, Phase to) {
    const InputManager* input = InputManager::Main();
    if (to != Phase::PlayerPlanification || !input || !input->UsingGamepad()) return;
    const HeroBattle& battle = HeroBattle::Current();
    PlayerElement* next = lastSelected ? lastSelected.Get() : battle.MainPlayer();
    // If the other hero can't be selected either, SetSelected refuses him and nobody is selected.
    if (next && !next->CanBeSelected()) next = battle.heroes.Other(*next);
    if (next) SetSelected(next);
}

void BattleCommander::SelectNext(PlayerElement& hero) {
    if (hero.CanBeSelected())
        SetSelected(&hero);
    else
        lastSelected = &hero;
}

void BattleCommander::CycleSelection() {
    const HeroBattle& battle = HeroBattle::Current();
    PlayerElement *quib = battle.QuibPlayer(), *guest = battle.ZendriPlayer();
    // With both heroes there and nobody selected, this picks the guest.
    PlayerElement* next = Selected() == guest ? quib : guest;
    if (!quib || !guest) next = battle.MainPlayer();
    if (next && !next->CanBeSelected()) next = battle.heroes.Other(*next);
    if (next) SetSelected(next);
}

BattleCommander::Figure BattleCommander::FindClosestFigure(glm::vec2 screenPlace) const {
    constexpr float bodyInches = 0.1f;  // a handicap against his ghost, which is more likely to be meant
    Figure closest;
    // Serves as the limit and then as the best distance so far. At 72 dots per inch it starts at
    // 72 pixels, and a figure exactly that far away still counts; later ties lose to the figure
    // found first.
    float distance = InchesToPixels(selectionDistance, fallbackDotsPerInch);
    auto look = [&](PlayerElement& hero, Cell* cell, float added) {
        const auto own = cell ? DistanceOnScreen(*cell, screenPlace) : std::nullopt;
        if (!own || *own + added > distance || (closest.hero && *own + added == distance)) return;
        closest = {&hero, cell};
        distance = *own + added;
    };
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All()) {
        if (!hero || !hero->MainCell()) continue;
        Cell* planned = hero->GhostOrOwnCell();
        look(*hero, planned, 0);
        // At 72 dots per inch the handicap is 7.2 pixels: a body 45 pixels away counts as 52.2 and
        // loses to a ghost at 50.
        if (planned != hero->MainCell())
            look(*hero, hero->MainCell(), InchesToPixels(bodyInches, fallbackDotsPerInch));
    }
    return closest;
}

bool BattleCommander::SelectClosestPlayer(glm::vec2 screenPlace) {
    PlayerElement* closest = FindClosestFigure(screenPlace).hero;
    if (closest && !closest->CanBeSelected()) {
        closest->RefuseAsLocked();
        return false;
    }
    // With nobody close enough the selection stays as it is, and the result is still true.
    if (closest) SetSelected(closest);
    return true;
}

static DragEvent EventAt(const Grid& grid, glm::vec3 place, glm::vec2 screenPlace) {
    return {.place = glm::vec2(grid.Owner().transform.ToLocal(place)), .screenPlace = screenPlace};
}

void BattleCommander::BeginDrag(const Finger& finger) {
    if (finger.isTap) return;  // not a drag yet
    const Figure figure = FindClosestFigure(finger.start);
    // Touching a locked hero spoils the whole gesture. Touching empty ground doesn't: the hero
    // already selected is then dragged from his ghost or own cell.
    isDragAborted = !SelectClosestPlayer(finger.start);
    if (isDragAborted || !selected || !selected->MainCell()) return;
    const Cell& taken = figure.cell ? *figure.cell : *selected->GhostOrOwnCell();
    // Tests whether there is a distance, not how large it is. An empty result also covers a
    // missing camera, which the next lines rely on having.
    if (!DistanceOnScreen(taken, finger.start)) return;
    if (auto* view = CameraManager::Main()->GetController<IBattleCamera>()) view->HoldStillForDrag();
    const Camera& camera = *CameraManager::Main()->Cam();
    const glm::vec3 start = camera.ScreenToWorld(finger.start, camera.Owner().transform.WorldPosition().y);
    // Set before the hero is told, so that an AbortDrag from in there finds a drag to end. Drag
    // checks the flag again afterwards.
    isDragging = true;
    selected->touch.OnDragStart(EventAt(*grid, start, finger.start), taken);
}

void BattleCommander::Drag(glm::vec3 place, const Finger& finger) {
    // The time a finger has been down can only grow, so a drop from 0.8 to 0.02 seconds means a
    // new one.
    const bool isAnotherFinger = finger.downSeconds < std::exchange(fingerSeconds, finger.downSeconds);
    if (isAnotherFinger) isDragAborted = false;  // its end isn't reported while input is locked
    if (isDragAborted) return;
    if (!isDragging) BeginDrag(finger);
    if (isDragging) selected->touch.OnDrag(EventAt(*grid, place, finger.place));
}

void BattleCommander::EndDrag() {
    isDragAborted = false;
    // SetSelected aborts the drag when the hero changes, so one that is still running belongs to
    // `selected`. After an abort nothing is left to report.
    if (std::exchange(isDragging, false)) selected->touch.OnDragEnd();
}

void BattleCommander::OnSteeredWithKeys() {
    lastKey = World::Current().time.Exact(Clock::Unscaled);
}

bool BattleCommander::IsSteering() const {
    constexpr double pauseSeconds = 1.5;
    // Unscaled time keeps the pause the same when the game is slowed down. Keys used at 10.0 count
    // until just before 11.5.
    return isDragging || World::Current().time.Exact(Clock::Unscaled) - lastKey < pauseSeconds;
}

void BattleCommander::AbortDrag(PlayerElement* dragged) {
    // Without a running drag isDragAborted stays untouched. BeginDrag needs that, since selecting
    // a hero there passes through here.
    if (!std::exchange(isDragging, false)) return;
    isDragAborted = true;
    if (dragged) dragged->touch.OnDragEnd(true);
}

}  // namespace quib
