#pragma once

#include <glm/vec2.hpp>
#include <vector>

#include "adventure/house/House.h"
#include "adventure/house/IInteractive.h"
#include "engine/objects/Component.h"
#include "game/flow/GameInput.h"
#include "input/FingerEffects.h"
#include "input/InputManager.h"
#include "input/actions/InputHookup.h"

namespace engine {
class Collider;
struct Finger;
}  // namespace engine

namespace quib {

class AdventureCameraMovement;
class AdventureCharacter;

/// The player's input in the house. A tap on a thing walks there and uses it; a tap on the floor walks there.
/// A stick moves the character, and the buttons use the selected thing, which is the nearest.
class AdventureInputManager : public Component,
                              public IInputSubManager,
                              public FingerEffects,
                              public HouseInput {
public:
    static constexpr int order = -25;

    /// The one of the current house, or null.
    static AdventureInputManager* Main();

    bool LockAdventureInput() const override { return lockAdventureInput; }
    void SetLockAdventureInput(bool value) override;
    /// Whether the player can do anything: the input isn't locked, and no menu is open.
    bool IsInputActive() const { return adventureMap && adventureMap->IsEnabled(); }

    bool IsSteering() const override;

    IInteractive* Selected() const override { return selected.Get(); }
    void SetSelected(IInteractive* value) override;

    Multicast<> OnInputActiveChanged;
    Multicast<float> OnRun;                                      // each frame of a run: its seconds so far
    Multicast<IInteractive*> OnInteract;                         // just before the thing is used
    Multicast<IInteractive*, IInteractive*> OnSelectionChanged;  // from, to

    bool PerformMenuAction() override;

    Object* WalkTargetMarker() const override { return walkTargetMarker.Get(); }
    /// Template for the label of the button that uses the selected thing; may be null.
    Object* UseLabel() const { return useLabel.Get(); }
    Object* UsedEffect() const override { return usedEffect.Get(); }
    const ActionReference& UseAction(bool isSecondary) const {
        return isSecondary ? secondaryInteract : interact;
    }
    /// In seconds.
    float OutlineFadeTime() const { return outlineFadeTime; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void ConnectActions();
    void UpdateActiveActionMaps();
    void CaptureInputChanged(bool) { UpdateActiveActionMaps(); }
    void InputTypeChanged(InputType from, InputType to);
    void CanBeSelectedChanged(IInteractive* interactive);

    // Fingers
    void FingerDown(const Finger& finger);
    void FingerUp(const Finger& finger);
    void FingerTap(const Finger& finger);
    void Gesture();
    void TapAt(glm::vec2 point);

    // Actions
    void MovePerformed(const ActionEvent& event);
    void MoveCanceled(const ActionEvent&) { StandStill(); }
    void InteractPerformed(const ActionEvent&) { Interact(false); }
    void SecondaryInteractPerformed(const ActionEvent&) { Interact(true); }
    void RunPerformed(const ActionEvent&) { runToggle = true; }
    void RunCanceled(const ActionEvent&) { runToggle = false; }
    void ZoomPerformed(const ActionEvent& event) { currentZoom = event.Float(); }
    void ZoomCanceled(const ActionEvent&) { currentZoom = 0; }
    void Interact(bool secondary);
    void TakeKeys();
    void WalkWithStick();
    bool IsWalkingIntoDoor(const AdventureCharacter& character) const;
    void StandStill();

    static AdventureCharacter* Character();

    Ref<AdventureCameraMovement> cameraMovement;
    Ref<Object> walkTargetMarker, useLabel, usedEffect;
    float outlineFadeTime = 0.2f;
    ActionReference move, interact, secondaryInteract, run, zoom;
    float cameraZoomSpeed = 50;  // doublings per second

    bool lockAdventureInput = false;
    Ref<IInteractive> selected;
    InputHookup hookup;
    Ref<ActionMap> adventureMap;
    glm::vec2 currentMove{0};
    glm::vec2 lastDiagonal{0};         // the last move with two keys
    double lastDiagonalTime = -1;      // when one of them was released
    bool wasKeyboardUsedLast = false;  // used last, rather than the mouse
    bool runToggle = false;
    double runStartTime = -1;  // -1: not running
    float currentZoom = 0;
    bool hasPinched = false;  // the fingers on the screen; one that rested meanwhile is no tap

    BOOST_DESCRIBE_CLASS(AdventureInputManager, (Component, FingerEffects), (), (),
                         (cameraMovement, walkTargetMarker, useLabel, usedEffect, outlineFadeTime, move,
                          interact, secondaryInteract, run, zoom, cameraZoomSpeed))
};

}  // namespace quib
