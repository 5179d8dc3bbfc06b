/*
 * Chooses what the camera shows as the battle's phases and the selection change, and applies the
 * player's panning and zooming while a turn is planned. Planning normally begins with an overview,
 * which ends when a selected hero has to be brought into view or the turn is carried out. Two
 * zooms are remembered: chosenZoom comes from the player's own zooming and is empty while the zoom
 * is automatic, and lastPlayerZoom is for looking at a hero after the overview. Player input ends
 * the running movement before it hands the new view to the camera.
 */
#include "battle/flow/camera/PlayerTurnCamera.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Fingers.h"
#include "input/InputManager.h"
#include "input/camera/CameraManager.h"

namespace quib {

REGISTER_COMPONENT(PlayerTurnCamera)

PlayerTurnCamera* PlayerTurnCamera::Main() {
    const CameraManager* manager = CameraManager::Main();
    return manager ? manager->GetController<PlayerTurnCamera>() : nullptr;
}

void PlayerTurnCamera::OnEnabled() {
    camera = Get<CameraMovementManagerXZ>();
    // Called by hand for a first value of lastPlayerZoom. The camera has to be fetched before,
    // because its default zoom may be used.
    InputTypeChanged(InputType::Undefined, InputType::Undefined);
    if (InputManager* input = InputManager::Main())
        WhileEnabled(input->OnCurrentInputTypeChanged, &PlayerTurnCamera::InputTypeChanged);
    WhileEnabled(Battle().OnPhaseChanged, &PlayerTurnCamera::PhaseChanged);
}

void PlayerTurnCamera::InputTypeChanged(InputType, InputType) {
    const InputManager* input = InputManager::Main();
    lastPlayerZoom =
        input && input->UsingTouch() ? defaultSelectTouchInputPlayerZoom : camera->defaultPlayerZoom;
}

// Moved by the player.

bool PlayerTurnCamera::IsControlAllowed(Controls control) const {
    return HasAny(playerControls, control) && camera->CanPlayerInterrupt() &&
           Battle().CurrentPhase() == Phase::PlayerPlanification;
}

void PlayerTurnCamera::DirectPan(glm::vec2 delta) {
    // Tiny deltas are dropped, as they would otherwise end a running movement and hand the camera
    // to the player.
    if (!IsControlAllowed(Controls::Pan) || glm::length(delta) < 1e-4f) return;
    camera->TerminateMovement(false, false);
    camera->HandOverToPlayer({camera->Place() + delta, camera->Size()});
}

void PlayerTurnCamera::DirectZoom(float delta) {
    if (!IsControlAllowed(Controls::Zoom)) return;
    camera->TerminateMovement(false, false);
    // From 12, a delta of 1 gives 13 * 2 - 1 = 25 and a delta of -1 gives 5.5, before the clamp.
    const float size = CameraMovementManagerXZ::ZoomWithExpDelta(camera->Size(), delta);
    camera->HandOverToPlayer({camera->Place(), std::clamp(size, camera->zoomSizeMin, camera->zoomSizeMax)});
    // The size is read back from the camera and not taken from the request, so what is remembered
    // is what is shown.
    if (isInPlayerOverview) lastPlayerZoom = camera->Size();
    RememberZoom();
}

/// Zooming out to the whole field returns to the automatic zoom.
void PlayerTurnCamera::RememberZoom() {
    chosenZoom = IsWholeFieldInView() ? std::nullopt : std::optional(camera->Size());
}

// Compares just the zoom, not the place. The threshold absorbs the small rest that a smooth
// movement can leave.
bool PlayerTurnCamera::IsWholeFieldInView() const {
    return camera->Size() > camera->SizeForWholeField() - zoomEqualityThreshold;
}

/// The field moves with the fingers. They only zoom once they have clearly moved together or apart.
void PlayerTurnCamera::TwoFingersOperation(const Finger& one, const Finger& other) {
    const Camera* lens = Get<CameraRig>()->Cam();
    if (!IsControlAllowed(Controls::PanAndZoom) || !lens) return EndTwoFingersOperation();
    camera->TerminateMovement(false, true);
    // At least one pixel, since it is a divisor below.
    const float apart = std::max(glm::distance(one.place, other.place), 1.0f);
    if (!pinchStart) {
        pinchStart = apart;
        isPinching = false;
    }
    // Stays set for the rest of the gesture, so zooming doesn't stop when the fingers return to
    // their first distance.
    if (std::abs(apart / *pinchStart - 1) > pinchThreshold) isPinching = true;

    const Rect screen = lens->PixelRect();
    auto groundAt = [&](glm::vec2 pixels, const CameraView& view) {
        const glm::vec2 place = 2.0f * (pixels - screen.min) / screen.size - 1.0f;
        return view.place + place * glm::vec2(lens->Aspect(), 1) * view.size;
    };
    CameraView view{camera->Place(), camera->Size()};
    // The ground between the fingers in the last frame, taken before the zoom changes. The place
    // is corrected after the zoom, so that this ground lies between the fingers again.
    const glm::vec2 held = groundAt((one.previous + other.previous) / 2.0f, view);
    // Fingers that go from 200 to 240 pixels apart turn a size of 12 into 12 * 200 / 240 = 10.
    if (isPinching && HasAny(playerControls, Controls::Zoom))
        view.size = std::clamp(view.size * glm::distance(one.previous, other.previous) / apart,
                               camera->zoomSizeMin, camera->zoomSizeMax);
    if (HasAny(playerControls, Controls::Pan))
        view.place += held - groundAt((one.place + other.place) / 2.0f, view);
    camera->HandOverToPlayer(view);
    if (isPinching) RememberZoom();
}

void PlayerTurnCamera::CheckCurrentPlayerZoomAsLast() {
    // The overview's own zoom isn't a choice of the player, so it must not become the last one.
    if (isInPlayerOverview && std::abs(camera->Size() - camera->playerOverviewZoom) > zoomEqualityThreshold)
        lastPlayerZoom = camera->Size();
}

// Showing both heroes, or the selected one.

void PlayerTurnCamera::EnterOverview() {
    // Entering twice changes nothing, so the view isn't moved again until the overview has been
    // left.
    if (std::exchange(isInPlayerOverview, true)) return;
    overviewSince = World::Current().time.Frame();
    if (chosenZoom)
        camera->MoveToHeroes(*chosenZoom);
    else
        camera->ShowField();
}

void PlayerTurnCamera::ExitOverviewZoom() {
    const BattleCommander* commander = Battleground::Current().Commander();
    if (isInPlayerOverview && commander && commander->Selected()) ShowSelected(*commander->Selected());
}

/// Keeps the view if the hero is visible in it, unless the player has chosen another zoom.
void PlayerTurnCamera::ShowSelected(const PlayerElement& hero) {
    const bool isOtherZoom = chosenZoom && std::abs(camera->Size() - *chosenZoom) > zoomEqualityThreshold;
    // If the hero is already in view, this returns before the overview is left, so
    // isInPlayerOverview stays set.
    if (camera->Shows(hero) && !isOtherZoom) return;
    const bool wasInOverview = std::exchange(isInPlayerOverview, false);
    if (chosenZoom)
        camera->MoveToHeroes(*chosenZoom, &hero);
    else
        camera->LookAt(hero.Owner(), wasInOverview ? lastPlayerZoom : camera->Size());
}

void PlayerTurnCamera::ReturnToHeroes() {
    const BattleCommander* commander = Battleground::Current().Commander();
    if (IsWholeFieldInView())
        camera->ShowField();
    else
        camera->MoveToHeroes(camera->Size(), commander ? commander->Selected() : nullptr);
}

void PlayerTurnCamera::SelectionChanged(PlayerElement*, PlayerElement* to) {
    // A selection in the frame in which the overview begins, or in the next one, must not end it:
    // after frame 100, selections count from frame 102 on.
    if (!to || World::Current().time.Frame() - overviewSince < 2) return;
    const auto& fingers = World::Current().Part<Fingers>().Down();
    // Without fingers on the screen, as with a gamepad, the hero is shown as usual.
    if (!fingers.empty() && std::ranges::none_of(fingers, &Finger::isTap)) return;  // drawing a path
    ShowSelected(*to);
}

void PlayerTurnCamera::PlanningStarts(PlannedMove&) {
    if (const InputManager* input = InputManager::Main(); input && input->UsingGamepad()) ExitOverviewZoom();
}

// The phases.

void PlayerTurnCamera::PhaseChanged(Phase, Phase to) {
    const Grid* grid = Battle().CurrentGrid();
    switch (to) {
        case Phase::LevelStart: StartLevel(); break;
        case Phase::PlayerPlanification:
            // A zoom chosen by the player takes precedence over the field's wish to have no
            // overview.
            if (!chosenZoom && grid && grid->blueprint->disableOverviewZoom)
                camera->HoldCurrentView();
            else
                EnterOverview();
            break;
        case Phase::PlayerResolution:
            if (!isInPlayerOverview) lastPlayerZoom = camera->Size();
            // Has to be cleared here, or EnterOverview would do nothing in the next planning
            // phase. The zoom is saved first, and just outside the overview, whose zoom shouldn't
            // be reused for a hero.
            isInPlayerOverview = false;
            break;
        default: break;
    }
}

void PlayerTurnCamera::StartLevel() {
    const Battleground& battle = Battleground::Current();
    // A chosen zoom lasts from turn to turn, but not into the next level.
    chosenZoom.reset();
    isInPlayerOverview = false;
    if (BattleCommander* commander = battle.Commander())
        WhileEnabled(commander->OnSelectionChangedDelayed, &PlayerTurnCamera::SelectionChanged);
    for (const Ref<PlayerElement>& hero : battle.heroes.All())
        if (hero) WhileEnabled(hero->plan.OnStartMove, &PlayerTurnCamera::PlanningStarts);
}

}  // namespace quib
