/*
 * Turns fingers, sticks, keys and the confirm button into orders for the BattleCommander, the
 * selected hero and the camera. Most handlers first ask whether the player may act and drop the
 * input otherwise, while those that end something go on regardless, so nothing stays held. A stick
 * or key passes through a HeldDirection, which turns a stream of values into single steps. Ending
 * the turn takes a hold: confirmSince marks its start, and isConfirmHeld blocks most other orders
 * until it ends.
 */
#include "battle/flow/input/BattleInputManager.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <numbers>

#include "battle/flow/BattleCommander.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/TapReactions.h"
#include "battle/flow/camera/PlayerTurnCamera.h"
#include "battle/flow/display/ObjectivesPopup.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Interaction.h"
#include "input/InputManager.h"
#include "ui/menus/Menu.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(BattleInputManager)

static constexpr float secondsUntilHeroGoesOn = 0.35f, secondsBetweenSteps = 0.14f;

// Null outside a battle.
BattleInputManager* BattleInputManager::Main() {
    Battleground* battle = Battleground::Main();
    return battle ? battle->Get<BattleInputManager>() : nullptr;
}

void BattleInputManager::OnEnabled() {
    auto& fingers = World::Current().Part<Fingers>();
    WhileEnabled(fingers.OnDown, &BattleInputManager::FingerDown);
    WhileEnabled(fingers.OnUp, &BattleInputManager::FingerUp);
    WhileEnabled(fingers.OnTap, &BattleInputManager::FingerTap);
    WhileEnabled(fingers.OnGesture, &BattleInputManager::Gesture);
    if (MenuManager* menus = MenuManager::Instance())
        WhileEnabled(menus->OnCaptureInputChanged, &BattleInputManager::CaptureInputChanged);
    if (InputManager* input = InputManager::Main()) input->SetSubManager(this);
    Battleground& battle = Battleground::Current();
    WhileEnabled(battle.OnPhaseChanged, &BattleInputManager::PhaseChanged);
    WhileEnabled(battle.activeElements.OnChanged, &BattleInputManager::ActiveElementsChanged);
    // Has to come before the maps are updated, since it clears them and connects the actions anew.
    ConnectActions();
    UpdateActiveActionMaps();
}

void BattleInputManager::ConnectActions() {
    using Me = BattleInputManager;
    battleMap = cameraMap = nullptr;
    hookup.Connect(switchPlayer, battleMap, "switchPlayer").ToPerformed(this, &Me::SwitchPerformed);
    hookup.Connect(movePlayer, battleMap, "movePlayer")
        .ToStarted(this, &Me::MoveStarted)
        .ToPerformed(this, &Me::MovePerformed)
        .ToCanceled(this, &Me::MoveCanceled);
    hookup.Connect(rotatePlayer, battleMap, "rotatePlayer")
        .ToPerformed(this, &Me::RotatePerformed)
        .ToCanceled(this, &Me::RotateCanceled);
    hookup.Connect(reset, battleMap, "reset").ToPerformed(this, &Me::ResetPerformed);
    hookup.Connect(combo, battleMap, "combo").ToPerformed(this, &Me::ComboPerformed);
    hookup.Connect(confirmHold, battleMap, "confirmHold")
        .ToStarted(this, &Me::ConfirmStarted)
        .ToPerformed(this, &Me::ConfirmPerformed)
        .ToCanceled(this, &Me::ConfirmCanceled);
    hookup.Connect(comboTuto, battleMap, "comboTuto").ToPerformed(this, &Me::ComboTutoPerformed);
    hookup.Connect(goals, battleMap, "goals").ToPerformed(this, &Me::GoalsPerformed);
    // Both modes have an action for the same handler, because only the map of the current mode is
    // enabled. Without the second one, nobody could leave the camera mode by this control.
    hookup.Connect(switchModeBattle, battleMap, "switchModeBattle")
        .ToPerformed(this, &Me::SwitchModePerformed);
    hookup.Connect(mouseZoom, battleMap, "mouseZoom").ToPerformed(this, &Me::WheelPerformed);
    hookup.Connect(mouseMove, battleMap, "mouseMove")
        .ToStarted(this, &Me::MousePanStarted)
        .ToCanceled(this, &Me::MousePanCanceled);
    hookup.Connect(keyboardMoveCamera, battleMap, "keyboardMoveCamera")
        .ToPerformed(this, &Me::KeyboardPanPerformed)
        .ToCanceled(this, &Me::PanCanceled);
    hookup.Connect(switchModeCamera, cameraMap, "switchModeCamera")
        .ToPerformed(this, &Me::SwitchModePerformed);
    hookup.Connect(cameraMove, cameraMap, "cameraMove")
        .ToPerformed(this, &Me::PanPerformed)
        .ToCanceled(this, &Me::PanCanceled);
    hookup.Connect(cameraZoom, cameraMap, "cameraZoom")
        .ToPerformed(this, &Me::ZoomPerformed)
        .ToCanceled(this, &Me::ZoomCanceled);
}

void BattleInputManager::OnDisabled() {
    InputManager* input = InputManager::Main();
    // Another manager may have taken the place by now, and it has to keep it.
    if (input && input->SubManager() == this) input->SetSubManager(nullptr);
    hookup.Clear();
    for (const Ref<ActionMap>& map : {battleMap, cameraMap})
        if (map) map->SetEnabled(false);
    confirmSince.reset();
    isConfirmHeld = false;
    currentZoom = 0;
    currentPan = {0, 0};
    mouseGrabPoint.reset();
    SetChosenCameraMode(false);
}

// When the player can act

/// Whether the player is in a menu or a dialogue.
static bool IsElsewhere() {
    const MenuManager* menus = MenuManager::Instance();
    return menus && menus->CaptureInput();
}

static bool MayPlayerAct() {
    return !Battleground::Current().IsInputLocked() && !IsElsewhere();
}

// Null if input is locked, a menu has captured it or there is no commander. Handlers that give
// orders use this as their one gate.
BattleCommander* BattleInputManager::CommanderIfInputAllowed() {
    return MayPlayerAct() ? Battleground::Current().Commander() : nullptr;
}

// Enables at most one of the two maps, and neither while the player can't act. Has to run again
// whenever a lock, a menu or the camera mode changes.
void BattleInputManager::UpdateActiveActionMaps() {
    const bool isHeard = MayPlayerAct();
    if (battleMap) battleMap->SetEnabled(isHeard && !CameraMode());
    if (cameraMap) cameraMap->SetEnabled(isHeard && CameraMode());
}

/// A finger may be lifted in the menu, where nobody would notice. The next one mustn't continue its drag.
void BattleInputManager::CaptureInputChanged(bool isCaptured) {
    BattleCommander* commander = Battleground::Current().Commander();
    if (isCaptured && commander) commander->AbortDrag(commander->Selected());
    UpdateActiveActionMaps();
}

void BattleInputManager::PhaseChanged(Phase, Phase to) {
    // Breaks off a hold that is still going on. If the hold itself has ended the turn,
    // ConfirmPerformed has already cleared it and this does nothing.
    if (to == Phase::PlayerResolution) EndConfirm(false);
    if (to == Phase::LevelEnd) SetChosenCameraMode(false);
    UpdateActiveActionMaps();
}

// Returns whether the action is used up. A closable menu on top and the planning phase give false
// and leave it to the caller. While the objectives are shown it is swallowed. Otherwise it
// triggers the main menu's button.
bool BattleInputManager::PerformMenuAction() {
    const MenuManager* menus = MenuManager::Instance();
    if (menus && menus->TopMenu() && menus->LookAtTop() && menus->LookAtTop()->isClosable) return false;
    if (ObjectivesPopup::Current().isShown) return true;
    if (Battle().CurrentPhase() == Phase::PlayerPlanification) return false;
    Battleground::Current().activeElements.OnTriggered(BattleUIElements::MainMenu);
    return true;
}

bool BattleInputManager::IsInputAllowed(BattleUIElements element) const {
    const Battleground& battle = Battleground::Current();
    return !isConfirmHeld && !battle.IsInputLocked() && battle.activeElements.Has(element);
}

/// Presses the part's button, if it is visible. The button shows that, or says why nothing happens.
bool BattleInputManager::Use(BattleUIElements element) {
    if (!isConfirmHeld) Battleground::Current().activeElements.OnTriggered(element);
    return IsInputAllowed(element);
}

// Fingers, and the mouse in their place

/// (0, 0, 0) without a camera.
static glm::vec3 PlaceOf(const Finger& finger) {
    const Camera* camera = Camera::Main();
    return camera ? camera->ScreenToWorld(finger.place, camera->Owner().transform.WorldPosition().y)
                  : glm::vec3(0);
}

/// The fingers that didn't go down on a button or menu.
static std::vector<Finger> FingersOnField() {
    std::vector<Finger> found = World::Current().Part<Fingers>().Down();
    std::erase_if(found, [](const Finger& finger) { return finger.startedOverUi; });
    return found;
}

void BattleInputManager::FingerDown(const Finger& finger) {
    const std::vector<Finger> fingers = FingersOnField();
    // The index matters: if this finger went down on a button while another rests on the field,
    // the list also has one entry, but the wrong one.
    const bool isAlone = fingers.size() == 1 && fingers.front().index == finger.index;
    // Comes before the check for the commander, so that a lone finger clears the flag even while
    // input is locked.
    if (isAlone) areFingersOnCamera = false;
    BattleCommander* commander = CommanderIfInputAllowed();
    if (!commander) return;
    if (isAlone) commander->Drag(PlaceOf(finger), finger);
    ShowDown(finger);
}

void BattleInputManager::Gesture() {
    BattleCommander* commander = CommanderIfInputAllowed();
    if (!commander) return;
    std::vector<Finger> fingers = FingersOnField();
    // A finger that is no longer down mustn't count as the second one of a camera gesture.
    std::erase_if(fingers, [](const Finger& finger) { return !finger.isDown; });
    // Stays set when one of two fingers is lifted. Otherwise the remaining finger would suddenly
    // drag the hero. Only a new finger that is alone on the field clears it.
    areFingersOnCamera |= fingers.size() > 1;
    if (fingers.size() == 1 && !areFingersOnCamera)
        commander->Drag(PlaceOf(fingers.front()), fingers.front());
    auto* camera = PlayerTurnCamera::Main();
    if (fingers.size() == 2 && camera) camera->TwoFingersOperation(fingers[0], fingers[1]);
}

void BattleInputManager::FingerUp(const Finger& finger) {
    BattleCommander* commander = CommanderIfInputAllowed();
    if (!commander) return;
    ShowUp(finger);
    if (finger.startedOverUi) return;
    // Passes on the last place before the drag ends, so that the plan ends where the finger was
    // lifted and not where the previous gesture saw it.
    if (FingersOnField().size() == 1 && !areFingersOnCamera) commander->Drag(PlaceOf(finger), finger);
    commander->EndDrag();
    if (auto* camera = PlayerTurnCamera::Main()) {
        camera->EndTwoFingersOperation();
        camera->CheckCurrentPlayerZoomAsLast();
    }
}

void BattleInputManager::FingerTap(const Finger& finger) {
    auto* answers = Get<TapReactions>();
    // Needs no commander, so taps get these answers even while the battle's input is locked. A
    // menu still prevents them.
    if (answers && !finger.startedOverUi && !IsElsewhere()) answers->Answer(PlaceOf(finger));
    BattleCommander* commander = CommanderIfInputAllowed();
    if (!commander) return;
    if (!finger.startedOverUi) commander->Tap(finger);
    ShowTap(finger);
}

// Sticks and keys

PlayerElement* BattleInputManager::SelectedOrDefault() {
    BattleCommander* commander = CommanderIfInputAllowed();
    if (!commander) return nullptr;
    if (commander->Selected()) return commander->Selected();
    const Battleground& battle = Battleground::Current();
    PlayerElement* main = battle.MainPlayer();
    // Prefers the main hero and takes the other if he can't be selected. Without a main hero, null
    // is passed on.
    commander->SetSelected(!main || main->CanBeSelected() ? main : battle.heroes.Other(*main));
    // Returns what the commander has really selected, which may still be null.
    return commander->Selected();
}

/// The grid is slanted on the screen. A stick that points along one of its lines means that direction.
static glm::vec2 OnGrid(const ActionEvent& event) {
    // Only sticks are turned, by 30 degrees counterclockwise. One that points 30 degrees below the
    // right, at about (0.87, -0.5), becomes (1, 0). Other controls already give the grid's
    // directions.
    if (event.control.Type() != ControlType::Stick) return event.value;
    const float angle = float(std::numbers::pi) / 6;
    return {event.value.x * std::cos(angle) - event.value.y * std::sin(angle),
            event.value.x * std::sin(angle) + event.value.y * std::cos(angle)};
}

/// One of the grid's directions, or (0, 0). The held direction needs less force than a new one, so a stick
/// that is moving or points between two directions doesn't jitter.
static glm::ivec2 IntendedDirection(glm::vec2 value, glm::ivec2 held) {
    // A force of 0.4 doesn't start a direction, but doesn't release a held one either.
    if (glm::length(value) < (held == glm::ivec2(0) ? 0.5f : 0.35f)) return {0, 0};
    // With right held, (0.5, 0.6) stays right, since 0.5 * 1.3 = 0.65 is more than 0.6. With
    // nothing held it means up. A tie goes to the y axis.
    const float alongX = std::abs(value.x) * (held.x != 0 ? 1.3f : 1);
    const float alongY = std::abs(value.y) * (held.y != 0 ? 1.3f : 1);
    return alongX > alongY ? glm::ivec2(value.x < 0 ? -1 : 1, 0) : glm::ivec2(0, value.y < 0 ? -1 : 1);
}

// Returns whether a new step is due now. A release is recorded too, which stops the repeats, but
// returns false.
bool BattleInputManager::HeldDirection::Changes(const ActionEvent& event) {
    const glm::ivec2 wanted = IntendedDirection(OnGrid(event), direction);
    if (wanted == direction) return false;
    direction = wanted;
    // The caller takes the first step at once. Repeats may follow after 0.35 seconds and then
    // every 0.14, so at about 0.35, 0.49 and 0.63. Unscaled time keeps this pace when the game is
    // slowed down.
    nextStep = World::Current().time.Exact(Clock::Unscaled) + secondsUntilHeroGoesOn;
    return wanted != glm::ivec2(0);
}

bool BattleInputManager::HeldDirection::ShouldRepeat() {
    const double now = World::Current().time.Exact(Clock::Unscaled);
    if (direction == glm::ivec2(0) || now < nextStep) return false;
    // Counts from now and not from the planned time, so a long frame delays the steps instead of
    // causing a burst of them.
    nextStep = now + secondsBetweenSteps;
    return true;
}

void BattleInputManager::MoveStarted(const ActionEvent&) {
    // Selects a hero before the first step, because Walk gives up without one.
    if (!isConfirmHeld) SelectedOrDefault();
}

void BattleInputManager::MovePerformed(const ActionEvent& event) {
    if (walking.Changes(event)) Walk();
}

// Takes the direction from the held state and not from an event, so a step can be repeated while
// no new event arrives.
void BattleInputManager::Walk() {
    BattleCommander* commander = CommanderIfInputAllowed();
    if (isConfirmHeld || !commander || !commander->Selected()) return;
    commander->OnSteeredWithKeys();
    commander->Selected()->gamepad.OnMove(walking.direction);
}

void BattleInputManager::MoveCanceled(const ActionEvent&) {
    walking = {};
    // Asks for the commander without the gate: the hero has to learn that the move is over even if
    // input has been locked meanwhile.
    const BattleCommander* commander = Battleground::Current().Commander();
    if (commander && commander->Selected()) commander->Selected()->gamepad.OnMoveEnd();
}

void BattleInputManager::RotatePerformed(const ActionEvent& event) {
    // Records the direction even during a confirm hold, so a stick held through it doesn't turn
    // the hero afterwards.
    if (!turning.Changes(event)) return;
    PlayerElement* hero = isConfirmHeld ? nullptr : SelectedOrDefault();
    if (!hero) return;
    // Not null here, since SelectedOrDefault gives a hero only when input is allowed.
    CommanderIfInputAllowed()->OnSteeredWithKeys();
    hero->gamepad.OnRotate(turning.direction);
}

void BattleInputManager::RotateCanceled(const ActionEvent&) {
    turning = {};
    const BattleCommander* commander = Battleground::Current().Commander();
    if (commander && commander->Selected()) commander->Selected()->gamepad.OnRotateEnd();
}

void BattleInputManager::SwitchPerformed(const ActionEvent&) {
    // Comes before the search for a commander, so the button reacts even when there is nobody to
    // command.
    const bool isMeant = Use(BattleUIElements::SwitchPlayers);
    if (BattleCommander* commander = CommanderIfInputAllowed(); commander && isMeant)
        commander->CycleSelection();
}

void BattleInputManager::ResetPerformed(const ActionEvent&) {
    if (Use(BattleUIElements::Reset)) Battleground::Current().ResetPlayerMovement();
}

void BattleInputManager::ComboPerformed(const ActionEvent&) {
    HeroPair& heroes = Battleground::Current().heroes;
    if (Use(BattleUIElements::SwitchCombo) && heroes.CanToggleCombo()) heroes.ToggleCombo();
}

void BattleInputManager::ComboTutoPerformed(const ActionEvent&) {
    Battleground& battle = Battleground::Current();
    // Asks only for the button, not for IsInputAllowed, so the explanation can be opened during a
    // confirm hold as well.
    if (!battle.activeElements.Has(BattleUIElements::ExplainCombo)) return;
    battle.activeElements.OnTriggered(BattleUIElements::ExplainCombo);
    battle.ComboTutoButtonClicked();
}

// The end of the turn

void BattleInputManager::ConfirmStarted(const ActionEvent& event) {
    if (isConfirmHeld) return;
    // A refused press still reaches the button, but leaves confirmSince empty, so the later
    // callbacks of the same press have no effect.
    if (!IsInputAllowed(BattleUIElements::EndTurn) || Battle().CurrentPhase() != Phase::PlayerPlanification)
        return Battleground::Current().activeElements.OnTriggered(BattleUIElements::EndTurn);
    // The frame tells a real hold from a press that is performed at once.
    confirmSince = World::Current().time.Frame();
    if (const auto* hold = event.action.GetInteraction<HoldInteraction>())
        TriggerConfirmHoldBegin(hold->duration);
}

void BattleInputManager::ConfirmPerformed(const ActionEvent&) {
    // The start was refused, or a change of phase has already ended the hold.
    if (!confirmSince) return;
    Battleground& battle = Battleground::Current();
    // Started and performed in frame 100, it counts as broken off. Performed in frame 130, it ends
    // the turn, provided the button is still active.
    const bool isHeld = battle.activeElements.Has(BattleUIElements::EndTurn) &&
                        World::Current().time.Frame() != *confirmSince;
    // Ends the hold before the turn. Otherwise the change of phase would find it still open and
    // report it as failed.
    if (!EndConfirm(isHeld)) return;
    battle.activeElements.OnTriggered(BattleUIElements::EndTurn);
    battle.EndPlayerMovement();
}

/// Returns whether it was held to the end. False if nobody was holding it.
bool BattleInputManager::EndConfirm(bool success) {
    // Empties confirmSince before anyone is told, so a second call for the same hold returns false
    // and reports nothing.
    if (!std::exchange(confirmSince, std::nullopt)) return false;
    TriggerConfirmHoldEnd(success);
    return success;
}

void BattleInputManager::TriggerConfirmHoldBegin(float holdDuration) {
    // Set before the event, so listeners that ask IsConfirmHeld get the new state. The end keeps
    // the same order.
    isConfirmHeld = true;
    OnConfirmHoldBegin(holdDuration);
}

void BattleInputManager::TriggerConfirmHoldEnd(bool success) {
    isConfirmHeld = false;
    OnConfirmHoldEnd(success);
}

// False outside a battle, so callers needn't check for one.
bool BattleInputManager::IsConfirmHeld() {
    const BattleInputManager* input = Main();
    return input && input->isConfirmHeld;
}

}  // namespace quib
