/*
 * Turns fingers, stick, keys and buttons into walking, selecting, using and zooming. The handlers
 * are connected in OnEnabled; those for held actions only store their state, and OnFrame acts on
 * it. Taps and buttons share one selection, which changes in SetSelected alone, so that its
 * subscription and callbacks stay paired. The lock and open menus switch off the action map, while
 * the finger handlers check the lock themselves.
 */
#include "adventure/input/AdventureInputManager.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/house/House.h"
#include "adventure/input/AdventureTapTrigger.h"
#include "adventure/input/TapTarget.h"
#include "adventure/walking/AdventureCharacter.h"
#include "adventure/walking/StickStep.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Fingers.h"
#include "ui/menus/MenuManager.h"

namespace quib {

REGISTER_COMPONENT(AdventureInputManager)

AdventureInputManager* AdventureInputManager::Main() {
    const House* house = House::Main();
    // Null as well if the house's input is of another class.
    return house ? dynamic_cast<AdventureInputManager*>(house->PlayerInput()) : nullptr;
}

AdventureCharacter* AdventureInputManager::Character() {
    return AdventureCharacter::Main();
}

void AdventureInputManager::OnEnabled() {
    auto& fingers = World::Current().Part<Fingers>();
    WhileEnabled(fingers.OnDown, &AdventureInputManager::FingerDown);
    WhileEnabled(fingers.OnUp, &AdventureInputManager::FingerUp);
    WhileEnabled(fingers.OnTap, &AdventureInputManager::FingerTap);
    WhileEnabled(fingers.OnGesture, &AdventureInputManager::Gesture);
    if (MenuManager* menus = MenuManager::Instance())
        WhileEnabled(menus->OnCaptureInputChanged, &AdventureInputManager::CaptureInputChanged);
    if (InputManager* input = InputManager::Main()) {
        input->SetSubManager(this);
        // Taken over at the start so that IsSteering gives a useful answer before the first key or
        // click.
        wasKeyboardUsedLast = input->PrefersKeys();
        WhileEnabled(input->OnCurrentInputTypeChanged, &AdventureInputManager::InputTypeChanged);
    }
    // This has to come first, because UpdateActiveActionMaps returns at once while adventureMap is
    // null.
    ConnectActions();
    UpdateActiveActionMaps();
}

void AdventureInputManager::ConnectActions() {
    using Me = AdventureInputManager;
    // Drops the map of an earlier enabling before the Connect calls, which all share this
    // variable.
    adventureMap = nullptr;
    hookup.Connect(move, adventureMap, "move")
        .ToPerformed(this, &Me::MovePerformed)
        .ToCanceled(this, &Me::MoveCanceled);
    hookup.Connect(interact, adventureMap, "interact").ToPerformed(this, &Me::InteractPerformed);
    hookup.Connect(secondaryInteract, adventureMap, "secondaryInteract")
        .ToPerformed(this, &Me::SecondaryInteractPerformed);
    hookup.Connect(run, adventureMap, "run")
        .ToPerformed(this, &Me::RunPerformed)
        .ToCanceled(this, &Me::RunCanceled);
    hookup.Connect(zoom, adventureMap, "zoom")
        .ToPerformed(this, &Me::ZoomPerformed)
        .ToCanceled(this, &Me::ZoomCanceled);
}

void AdventureInputManager::OnDisabled() {
    InputManager* input = InputManager::Main();
    // Another manager may have registered itself in the meantime, and its registration must stay.
    if (input && input->SubManager() == this) input->SetSubManager(nullptr);
    hookup.Clear();
    if (adventureMap) adventureMap->SetEnabled(false);
    // A key or stick held at this moment may be released while nothing is connected. Without these
    // resets the character would go on walking, running or zooming at the next enabling.
    runToggle = false;
    currentZoom = 0;
    currentMove = {0, 0};
}

// Locking

void AdventureInputManager::SetLockAdventureInput(bool value) {
    if (lockAdventureInput == value) return;
    if (value && currentMove != glm::vec2(0)) StandStill();  // before the lock forbids it
    lockAdventureInput = value;
    UpdateActiveActionMaps();
    // Locking drops the selection. Unlocking has the character look around again, so that the
    // player needn't move first to get something selected.
    if (value)
        SetSelected(nullptr);
    else if (AdventureCharacter* character = Character())
        character->UpateProximity();
}

void AdventureInputManager::UpdateActiveActionMaps() {
    if (!adventureMap) return;
    const MenuManager* menus = MenuManager::Instance();
    // Compared with the state afterwards, so that listeners hear only of real changes, not when a
    // menu opens during a lock.
    const bool wasActive = IsInputActive();
    adventureMap->SetEnabled(!lockAdventureInput && !(menus && menus->CaptureInput()));
    if (IsInputActive() != wasActive) OnInputActiveChanged();
}

/// During dialogues and cutscenes, the menu button can close a menu but not open one.
bool AdventureInputManager::PerformMenuAction() {
    const MenuManager* menus = MenuManager::Instance();
    const auto top = menus ? menus->LookAtTop() : std::nullopt;
    // With the lock on, this is true if no menu is open or the top one can't be closed. Without
    // the lock it is false.
    return lockAdventureInput && !(top && top->isClosable);
}

void AdventureInputManager::InputTypeChanged(InputType, InputType to) {
    if (to != InputType::Gamepad)
        SetSelected(nullptr);
    else if (selected)
        selected->OnSelected();  // a tapped thing now shows the label of its button
}

bool AdventureInputManager::IsSteering() const {
    const InputManager* input = InputManager::Main();
    // Mouse and keyboard can be in use together, so the keyboard counts only while its keys were
    // used after the last pointer press. TakeKeys sets that flag and FingerDown clears it.
    return input && (input->UsingGamepad() || (input->UsingKeyboard() && wasKeyboardUsedLast));
}

// Selection

void AdventureInputManager::SetSelected(IInteractive* value) {
    // Selecting the same thing again calls nothing. A thing that can't be selected leaves the old
    // selection as it is.
    if (selected == value || (value && !value->CanBeSelected())) return;
    // Replaced before the callbacks run, so that those asking for Selected already get the new
    // thing.
    const Ref<IInteractive> old = std::exchange(selected, value);
    if (old) {
        old->OnCanBeSelectedChanged().Unsubscribe(this, &AdventureInputManager::CanBeSelectedChanged);
        old->OnDeselected();
    }
    if (value) {
        // Lets CanBeSelectedChanged drop the thing as soon as it can't be selected any more.
        value->OnCanBeSelectedChanged().Subscribe(this, &AdventureInputManager::CanBeSelectedChanged);
        value->OnSelected();
    }
    OnSelectionChanged(old.Get(), value);
}

void AdventureInputManager::CanBeSelectedChanged(IInteractive* interactive) {
    if (selected == interactive && !interactive->CanBeSelected()) SetSelected(nullptr);
}

void AdventureInputManager::Interact(bool secondary) {
    // The first press after using the mouse selects the nearest thing, so that the same press can
    // use it.
    if (!selected) TakeKeys();
    if (!selected) return;
    OnInteract(selected.Get());
    // Checked again, because a listener of OnInteract may have cleared the selection.
    if (selected) selected->OnInteract(secondary);
}

// Fingers

static glm::vec2 InWorld(const Finger& finger) {
    const Camera* camera = Camera::Main();
    return camera ? glm::vec2(camera->ScreenToWorld(finger.place)) : glm::vec2(0);
}

void AdventureInputManager::FingerTap(const Finger& finger) {
    if (lockAdventureInput || hasPinched) return;
    ShowTap(finger);
    // A tap over the user interface still shows its effect but doesn't reach the room.
    if (!World::Current().Part<Fingers>().IsOverUi(finger.place)) TapAt(InWorld(finger));
}

// A trigger comes before a thing, and a thing before the floor. Only a tap on a thing keeps or
// makes a selection; the other cases clear it. If there is no floor to be found either, the
// character stays where he is.
void AdventureInputManager::TapAt(glm::vec2 point) {
    const TapTarget target(point);
    if (target.trigger) {
        SetSelected(nullptr);
        target.trigger->TriggerTap();
    } else if (target.interactive) {
        SetSelected(target.interactive);
        OnInteract(target.interactive);
        target.interactive->OnTap();
    } else {
        SetSelected(nullptr);
        AdventureCharacter* character = Character();
        if (target.floor && character) character->WalkTo(*target.floor);
    }
}

void AdventureInputManager::FingerDown(const Finger& finger) {
    // A lone finger begins a new touch. Until then the mark stays, so that lifting the fingers
    // after a pinch doesn't count as a tap.
    if (World::Current().Part<Fingers>().Down().size() == 1) hasPinched = false;
    if (std::exchange(wasKeyboardUsedLast, false)) SetSelected(nullptr);  // pointers select for themselves
    if (!lockAdventureInput) ShowDown(finger);
}

void AdventureInputManager::FingerUp(const Finger& finger) {
    if (!lockAdventureInput) ShowUp(finger);
}

/// Pinch to zoom.
void AdventureInputManager::Gesture() {
    if (lockAdventureInput || !cameraMovement) return;
    std::vector<Finger> pair;
    // The mouse and fingers that began on the user interface take no part in a pinch.
    for (const Finger& finger : World::Current().Part<Fingers>().Down())
        if (finger.index != Fingers::mouse && !finger.startedOverUi) pair.push_back(finger);
    if (pair.size() != 2) return;
    const float now = glm::distance(pair[0].place, pair[1].place);
    const float before = glm::distance(pair[0].previous, pair[1].previous);
    static constexpr float trembling = 0.1f;  // share of the distance by which two resting fingers may move
    const float first = glm::distance(pair[0].start, pair[1].start);
    // Fingers that started 200 apart have to come closer or move away by more than 20. Once set,
    // the mark stays even if they return to their first distance.
    hasPinched |= std::abs(now - first) > trembling * first;
    // Relative to the previous places, not the first ones, so the steps multiply up: spreading
    // from 200 to 250 passes 0.8. The check keeps fingers at the same place from dividing by zero.
    if (now > 0 && before > 0) cameraMovement->CameraZoom(before / now);
}

// The stick

static double Now() {
    return World::Current().time.Exact(Clock::Scaled);
}

/// Selects the nearest thing. If that has been clicked before, it now shows the label of its key.
void AdventureInputManager::TakeKeys() {
    if (std::exchange(wasKeyboardUsedLast, true)) return;
    // Needed because SetSelected ignores a thing that is already selected, and so wouldn't call
    // its OnSelected again.
    SetSelected(nullptr);
    if (AdventureCharacter* character = Character()) character->UpateProximity();
}

void AdventureInputManager::MovePerformed(const ActionEvent& event) {
    TakeKeys();
    const glm::vec2 last = std::exchange(currentMove, event.value);
    // The product is 0 unless both axes are in use, so this catches the change from two keys to
    // one or none, such as from (0.7, 0.7) to (0.7, 0).
    if (last.x * last.y != 0 && currentMove.x * currentMove.y == 0) {
        lastDiagonal = last;
        lastDiagonalTime = Now();
    }
    if (currentMove == glm::vec2(0)) StandStill();
}

/// Nobody lets go of two keys at once. The character goes on looking the way he went, or something else would
/// be selected as he stops.
void AdventureInputManager::StandStill() {
    currentMove = {0, 0};
    AdventureCharacter* character = Character();
    if (!character) return;
    character->WalkStop();
    static constexpr double moment = 0.1;
    // If one key is released at 2.00 seconds and the other at 2.06, he keeps the diagonal. If the
    // other follows at 2.20, he keeps the direction of that last key.
    if (Now() > lastDiagonalTime + moment) return;
    character->SetFaceAngle(std::atan2(lastDiagonal.y, lastDiagonal.x));
    character->UpateProximity();
}

void AdventureInputManager::OnFrame() {
    // Done each frame, because the move action only stores its latest value.
    WalkWithStick();
    if (currentZoom != 0 && cameraMovement)
        cameraMovement->DirectZoom(currentZoom * cameraZoomSpeed *
                                   World::Current().time.Delta(Clock::Unscaled));
}

void AdventureInputManager::WalkWithStick() {
    // Also protects IsWalkingIntoDoor, which normalizes currentMove and would get NaN from a zero
    // vector.
    if (glm::dot(currentMove, currentMove) < 1e-10f) {
        runStartTime = -1;
        return;
    }
    if (runToggle) {
        if (runStartTime < 0) runStartTime = Now();
        OnRun(float(Now() - runStartTime));
    }
    AdventureCharacter* character = Character();
    if (!character) return;
    if (IsWalkingIntoDoor(*character)) {
        // Walk isn't called in this case, so he has to be turned by hand to face the way he is
        // steered.
        character->WalkStop();
        character->SetFaceAngle(std::atan2(currentMove.y, currentMove.x));
        character->UpateProximity();  // he may have turned to something beside the door
    } else {
        character->Walk(currentMove, runToggle);
    }
}

/// He stops there, so that the player can open it, instead of sliding along the wall to the next thing. At a
/// smaller angle to the wall, he walks past it.
bool AdventureInputManager::IsWalkingIntoDoor(const AdventureCharacter& character) const {
    const glm::vec2 place = character.Owner().transform.WorldPosition(), way = glm::normalize(currentMove);
    if (!selected || !selected->IsDoorAhead(place, way)) return false;
    static constexpr float length = 0.05f, part = 0.65f;
    const auto step = StickStep::Find(place, way, length);
    // Of a step of 0.05, at least 0.0325 must lead the way he is steered. A step that slides along
    // the wall and gains only 0.02 counts as walking into the door, and so does finding no step at
    // all.
    return !step || glm::dot(step->place - place, way) < part * length;
}

}  // namespace quib
