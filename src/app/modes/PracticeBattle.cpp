#include "app/modes/PracticeBattle.h"

#include <algorithm>
#include <glm/common.hpp>

#include "battle/flow/Battleground.h"
#include "battle/flow/commander/BattleCommander.h"
#include "battle/grid/field/Grid.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/AuthoredCall.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(PracticeBattle)
REGISTER_CALL(PracticeBattle, EndTurn)
REGISTER_CALL(PracticeBattle, Win)
REGISTER_CALL(PracticeBattle, GiveUp)

void PracticeBattle::OnEnabled() {
    WhileEnabled(Battle().OnElementAddedToGrid, &PracticeBattle::ElementCame);
    auto& fingers = World::Current().Part<Fingers>();
    WhileEnabled(fingers.OnTap, &PracticeBattle::Tapped);
    WhileEnabled(fingers.OnMoved, &PracticeBattle::Moved);
    WhileEnabled(fingers.OnUp, &PracticeBattle::Lifted);
}

/// Shows the whole level. While it loads: what the camera sees is drawn before it is uncovered.
void PracticeBattle::ElementCame(CellElement& element) {
    Camera* camera = rig ? rig->Cam() : nullptr;
    const Grid* grid = element.CurrentGrid();
    if (!camera || !grid || shown == grid) return;
    shown = grid;
    glm::vec3 low(1e9f), high(-1e9f);
    for (int y = 0; y < grid->Size().y; ++y)
        for (int x = 0; x < grid->Size().x; ++x) {
            low = glm::min(low, grid->WorldPointForCell({x, y}));
            high = glm::max(high, grid->WorldPointForCell({x, y}));
        }
    static constexpr float margin = 2, height = 10;
    const glm::vec3 size = high - low + 2 * margin, middle = (low + high) * 0.5f;
    camera->size = std::max(size.z, size.x / camera->Aspect()) / 2;
    rig->Owner().transform.SetWorldPosition({middle.x, height, middle.z});
}

static BattleCommander* Commander() {
    const Battleground& battle = Battleground::Current();
    return battle.IsInputLocked() || battle.CurrentPhase() != Phase::PlayerPlanification ? nullptr
                                                                                         : battle.Commander();
}

static glm::vec3 PlaceOf(const Finger& finger) {
    const Camera& camera = *Camera::Main();
    return camera.ScreenToWorld(finger.place, camera.Owner().transform.WorldPosition().y);
}

void PracticeBattle::Tapped(const Finger& finger) {
    if (BattleCommander* commander = Commander(); commander && !finger.startedOverUi) commander->Tap(finger);
}

void PracticeBattle::Moved(const Finger& finger) {
    if (BattleCommander* commander = Commander(); commander && !finger.startedOverUi && !finger.isTap)
        commander->Drag(PlaceOf(finger), finger);
}

void PracticeBattle::Lifted(const Finger& finger) {
    if (BattleCommander* commander = Commander(); commander && !finger.startedOverUi && !finger.isTap)
        commander->EndDrag(PlaceOf(finger), finger);
}

void PracticeBattle::EndTurn() {
    Battleground::Current().EndPlayerMovement();
}

void PracticeBattle::Win() {
    if (!GameManager::Current().IsLoading()) Battle().EndLevel();
}

void PracticeBattle::GiveUp() {
    GameManager::Current().LoadStartScene();
}

}  // namespace quib
