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

/// What the player does in the house. A tap on a thing goes there and uses it, one on the floor goes there;
/// a stick leads the character, and the buttons use what is selected, the nearest thing.
class AdventureInputManager : public Component,
                              public IInputSubManager,
                              public FingerEffects,
                              public HouseInput {
public:
    static constexpr int order = -25;

    /// The adventurer's input manager, or none.
    static AdventureInputManager* Main();

    bool LockAdventureInput() const override { return lockAdventureInput; }
    void SetLockAdventureInput(bool value) override;
    /// The player can do something now: it isn't locked, and no menu is in front.
    bool IsInputActive() const { return adventureMap && adventureMap->IsEnabled(); }

    bool IsLeading() const override;

    IInteractive* Selected() const override { return selected.Get(); }
    void SetSelected(IInteractive* value) override;

    Multicast<> OnInputActiveChanged;
    Multicast<float> OnRun;                                      // every frame: for how many seconds
    Multicast<IInteractive*> OnInteract;                         // before it happens
    Multicast<IInteractive*, IInteractive*> OnSelectionChanged;  // from, to

    bool PerformMenuAction() override;

    Object* WalkTargetMarker() const override { return walkTargetMarker.Get(); }
    /// On what is selected it says which button uses it; may be none.
    Object* UseLabel() const { return useLabel.Get(); }
    Object* UsedEffect() const override { return usedEffect.Get(); }
    const ActionReference& UseAction(bool isSecondary) const {
        return isSecondary ? secondaryInteract : interact;
    }
    /// Seconds in which outlines come and go.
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
    void WalkWithStick();
    void StandStill();

    static AdventureCharacter* Character();

    Ref<AdventureCameraMovement> cameraMovement;
    Ref<Object> walkTargetMarker, useLabel, usedEffect;
    float outlineFadeTime = 0.2f;
    ActionReference move, interact, secondaryInteract, run, zoom;
    float cameraZoomSpeed = 50;  // doublings a second

    bool lockAdventureInput = false;
    Ref<IInteractive> selected;
    InputHookup hookup;
    Ref<ActionMap> adventureMap;
    glm::vec2 currentMove{0};
    bool hasKeysInHand = false;  // and not the mouse beside them
    bool runToggle = false;
    double runStartTime = -1;  // not running
    float currentZoom = 0;

    BOOST_DESCRIBE_CLASS(AdventureInputManager, (Component, FingerEffects), (), (),
                         (cameraMovement, walkTargetMarker, useLabel, usedEffect, outlineFadeTime, move,
                          interact, secondaryInteract, run, zoom, cameraZoomSpeed))
};

}  // namespace quib
