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
constexpr float figureHeight = 1.5f;  // in cells

/// The middle of his figure, which is what fingers mean: his feet may be nearer to somebody behind him. None
/// if it can't be seen.
std::optional<glm::vec2> PlaceOnScreen(PlayerElement& hero) {
    const CameraManager* cameras = CameraManager::Main();
    const Camera* camera = cameras ? cameras->Cam() : nullptr;
    const Cell* cell = hero.GhostOrOwnCell();
    if (!camera || !cell) return {};
    const Grid& grid = cell->HomeGrid();
    const glm::vec2 up = grid.View().PictureFromGrid(glm::vec2(-0.5f, 0.5f) * grid.cellSize);
    const glm::vec3 point = grid.Owner().transform.ToWorld(grid.LocalPointForCell(*cell) + glm::vec3(up, 0));
    const glm::vec2 place = camera->WorldToViewport(point);
    const bool isVisible = place.x >= 0 && place.y >= 0 && place.x <= 1 && place.y <= 1;
    return isVisible ? std::optional(camera->WorldToScreen(point)) : std::nullopt;
}

}  // namespace

void BattleCommander::OnEnabled() {
    grid = Owner().GetInParents<Grid>();
    if (!Check(bool(grid), "{0}: a BattleCommander has to lie on a grid, or below it", Owner().Path()))
        return SetEnabled(false);
    HeroBattle& battle = HeroBattle::Current();
    WhileEnabled(battle.OnBeforePhaseChanged, &BattleCommander::PhaseWillChange);
    WhileEnabled(battle.OnPhaseChanged, &BattleCommander::PhaseChanged);
}

void BattleCommander::SetSelected(PlayerElement* value, bool playAnimation) {
    if (selected == value || (value && !value->CanBeSelected())) return;
    const Ref<PlayerElement> previous = lastSelected = selected;
    selected = value;
    if (previous) {
        previous->OnCanBeSelectedChanged.Unsubscribe(this, &BattleCommander::SelectedChanged);
        previous->OnCellChanged.Unsubscribe(this, &BattleCommander::SelectedMoved);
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
    if (!telling.IsRunning() && IsActiveAndEnabled()) Start(TellDelayed(previous), telling);
}

/// Of several changes in a frame only the first and the last one count.
Routine BattleCommander::TellDelayed(Ref<PlayerElement> previous) {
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
    AbortDrag(Selected());
}

/// With a gamepad there is always one selected.
void BattleCommander::PhaseChanged(Phase, Phase to) {
    const InputManager* input = InputManager::Main();
    if (to != Phase::PlayerPlanification || !input || !input->UsingGamepad()) return;
    const HeroBattle& battle = HeroBattle::Current();
    PlayerElement* next = lastSelected ? lastSelected.Get() : battle.MainPlayer();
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
    PlayerElement* next = Selected() == guest ? quib : guest;
    if (!quib || !guest) next = battle.MainPlayer();
    if (next && !next->CanBeSelected()) next = battle.heroes.Other(*next);
    if (next) SetSelected(next);
}

PlayerElement* BattleCommander::FindClosestPlayer(glm::vec2 screenPlace, float inches) const {
    PlayerElement* closest = nullptr;
    float distance = InchesToPixels(inches, fallbackDotsPerInch);
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All()) {
        if (!hero || !hero->MainCell()) continue;
        const auto place = PlaceOnScreen(*hero);
        const float own = place ? std::hypot(place->x - screenPlace.x, place->y - screenPlace.y) : distance;
        if (!place || own > distance || (closest && own == distance)) continue;
        closest = hero.Get();
        distance = own;
    }
    return closest;
}

bool BattleCommander::IsOnHero(glm::vec2 screenPlace) const {
    return FindClosestPlayer(screenPlace, selectionDistance / 2);
}

bool BattleCommander::SelectClosestPlayer(glm::vec2 screenPlace) {
    PlayerElement* closest = FindClosestPlayer(screenPlace, selectionDistance);
    if (closest && !closest->CanBeSelected()) {
        closest->RefuseAsLocked();
        return false;
    }
    if (closest) SetSelected(closest);
    return true;
}

static glm::vec2 ToPlane(const Grid& grid, glm::vec3 place) {
    return glm::vec2(grid.Owner().transform.ToLocal(place));
}

void BattleCommander::BeginDrag(const Finger& finger) {
    if (finger.isTap) return;  // not yet a drag
    isDragAborted = !SelectClosestPlayer(finger.start);
    if (isDragAborted || !selected || !selected->MainCell() || !PlaceOnScreen(*selected)) return;
    if (auto* view = CameraManager::Main()->GetController<IBattleCamera>()) view->StayUnderFinger();
    const Camera& camera = *CameraManager::Main()->Cam();
    isDragging = true;
    dragStart =
        ToPlane(*grid, camera.ScreenToWorld(finger.start, camera.Owner().transform.WorldPosition().y));
    grip = dragStart - glm::vec2(grid->LocalPointForCell(*selected->GhostOrOwnCell()));
    if (glm::length(grip) > figureHeight * grid->cellSize) grip = {0, 0};  // beside him
    last = EventAtLocal(glm::vec2(grid->LocalPointForCell(*selected->MainCell())), finger.start);
    selected->touch.OnDragStart(last);
}

/// Wherever the finger went down, the hero's own cell goes along with it. Who was taken by the head shall get
/// to the cell below the finger as well as to the one above which it holds him: so that goes halfway.
DragEvent BattleCommander::EventAt(glm::vec3 place, const Finger& finger) const {
    const glm::vec2 own(grid->LocalPointForCell(*selected->MainCell()));
    const glm::vec2 way = ToPlane(*grid, place) - dragStart;
    const float share = std::min(1.0f, glm::length(way) / grid->cellSize) / 2;
    return EventAtLocal(own + way + grip * share, finger.place);
}

DragEvent BattleCommander::EventAtLocal(glm::vec2 localPlace, glm::vec2 screenPlace) const {
    const GridView& view = grid->View();
    return {.cell = grid->TryCellAt(view.CellFromPicture(localPlace)),
            .gridPlace = view.GridFromPicture(localPlace) / grid->cellSize,
            .localPlace = localPlace,
            .screenPlace = screenPlace};
}

void BattleCommander::Drag(glm::vec3 place, const Finger& finger) {
    const bool isAnotherFinger = finger.downSeconds < std::exchange(fingerSeconds, finger.downSeconds);
    if (isAnotherFinger) isDragAborted = false;  // while the player can't do anything nobody hears of its end
    if (isDragAborted) return;
    if (!isDragging) BeginDrag(finger);
    if (!isDragging) return;
    last = EventAt(place, finger);
    selected->touch.OnDrag(last);
}

void BattleCommander::EndDrag(glm::vec3 place, const Finger& finger) {
    isDragAborted = false;
    if (!std::exchange(isDragging, false)) return;
    const DragEvent end = EventAt(place, finger);
    last = {};
    selected->touch.OnDragEnd(end);
}

void BattleCommander::KeysUsed() {
    lastKey = World::Current().time.Exact(Clock::Unscaled);
}

bool BattleCommander::IsLeading() const {
    constexpr double pauseSeconds = 1.5;
    return isDragging || World::Current().time.Exact(Clock::Unscaled) - lastKey < pauseSeconds;
}

void BattleCommander::AbortDrag(PlayerElement* dragged) {
    if (!std::exchange(isDragging, false)) return;
    isDragAborted = true;
    DragEvent end = std::exchange(last, {});
    end.aborted = true;
    if (dragged) dragged->touch.OnDragEnd(end);
}

}  // namespace quib
