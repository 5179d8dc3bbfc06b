/*
 * Turns mouse, finger and steering input into one pointed cell, and lifts, taps and button presses
 * into a choice of it. Whatever the device, pointing ends in Point, which moves the mark and tells
 * the listeners, and choosing ends in OnChosen with whether the cell had been pointed at before. A
 * finger on the screen shuts out the mouse and other fingers until it is lifted.
 */
#include "app/arena/ArenaCursor.h"

#include "battle/grid/BattleDriver.h"
#include "battle/grid/elements/MovingElement.h"
#include "battle/grid/field/Grid.h"
#include "core/math/Vectors.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/frame/Time.h"
#include "engine/input/ActionMap.h"
#include "engine/input/Devices.h"

namespace quib {

REGISTER_COMPONENT(ArenaCursor)

void ArenaCursor::OnEnabled() {
    auto& fingers = World::Current().Part<Fingers>();
    WhileEnabled(fingers.OnDown, &ArenaCursor::FingerDown);
    WhileEnabled(fingers.OnMoved, &ArenaCursor::FingerMoved);
    WhileEnabled(fingers.OnUp, &ArenaCursor::FingerUp);
    if (InputAction* action = choose.Resolve()) {
        WhileEnabled(action->OnPerformed, &ArenaCursor::ChoosePerformed);
        action->Map().SetEnabled(true);
    }
    // Remembered now, or the first frame would take the mouse for moved.
    mouse = World::Current().Part<Devices>().MousePosition();
}

void ArenaCursor::OnFrame() {
    const glm::vec2 newMouse = World::Current().Part<Devices>().MousePosition();
    // A mouse at rest is ignored, or it would draw the mark back each frame while keys steer it.
    if (std::exchange(mouse, newMouse) != newMouse && !finger) Point(CellAt(newMouse));
    const InputAction* action = steer.Resolve();
    Steer(action ? action->Value() : glm::vec2(0));
}

void ArenaCursor::FingerDown(const Finger& down) {
    if (finger || down.startedOverUi) return;
    finger = down.index;
    Cell* cell = CellAt(down.place);
    // Has to be asked before Point changes the answer.
    wasPointedBefore = cell && pointed == cell;
    dragStart = cell;
    Point(cell);
}

void ArenaCursor::FingerMoved(const Finger& moved) {
    if (finger == moved.index) Point(CellAt(moved.place));
}

void ArenaCursor::FingerUp(const Finger& up) {
    if (finger != up.index) return;
    finger = std::nullopt;
    // A tap on a new cell gives false; a second tap there, or a touch that is no tap, gives true.
    if (pointed) OnChosen(*pointed, wasPointedBefore || !up.isTap);
    dragStart = nullptr;
}

void ArenaCursor::ChoosePerformed(const ActionEvent&) {
    if (pointed) OnChosen(*pointed, true);
}

/// Whoever taps a figure means it, though its head lies over the cells behind it.
static Cell* CellOfFigureAt(glm::vec2 place) {
    const MovingElement* found = nullptr;
    glm::vec2 foundPlace{0};
    for (const Ref<CellElement>& element : Battle().AllElements()) {
        const auto* figure = dynamic_cast<MovingElement*>(element.Get());
        if (!figure) continue;
        const glm::vec2 feet = XY(figure->Owner().transform.LocalPosition()), offset = place - feet;
        // With the feet at (3, 2) this covers x from 2.3 to 3.7 and y from 1.7 to 3.5.
        const bool isHit = std::abs(offset.x) < 0.7f && -0.3f < offset.y && offset.y < 1.5f;
        // Where two figures overlap, the one whose feet are lower in the picture wins.
        if (!isHit || (found && foundPlace.y < feet.y)) continue;
        found = figure;
        foundPlace = feet;
    }
    return found ? found->MainCell() : nullptr;
}

Cell* ArenaCursor::CellAt(glm::vec2 screenPlace) const {
    const Camera* camera = Camera::Main();
    const Grid* grid = Battle().CurrentGrid();
    if (!camera || !grid || World::Current().Part<Fingers>().IsOverUi(screenPlace)) return nullptr;
    const glm::vec3 place = camera->ScreenToWorld(screenPlace);
    if (Cell* cell = CellOfFigureAt(XY(grid->Owner().transform.ToLocal(place)))) return cell;
    Cell* cell = grid->CellForWorldPoint(place);
    return cell && cell->enabled ? cell : nullptr;
}

void ArenaCursor::Point(Cell* cell) {
    if (pointed == cell) return;
    pointed = cell;
    mark->SetActive(cell);
    if (cell) mark->transform.SetWorldPosition(cell->HomeGrid().WorldPointForCell(*cell));
    OnPointed();
}

/// It glides over the picture, so that all eight directions are where they seem to be.
void ArenaCursor::Steer(glm::vec2 way) {
    const Grid* grid = Battle().CurrentGrid();
    if (way == glm::vec2(0) || !grid) {
        steered = std::nullopt;
        return;
    }
    const GridView& view = grid->View();
    // The exact place is kept between frames because one step is small: at speed 12 and 60 frames
    // per second it is 0.2 units, which rounding to a cell could lose.
    if (!steered) steered = view.PictureFromCell(pointed ? pointed->coords : grid->Size() / 2);
    const glm::vec2 next = *steered + way * steerSpeed * World::Current().time.Delta(Clock::Unscaled);
    Cell* cell = grid->TryCellAt(view.CellFromPicture(next));
    if (!cell) return;
    steered = next;
    // Disabled cells are glided over: the mark waits on the last enabled one.
    if (cell->enabled) Point(cell);
}

}  // namespace quib
