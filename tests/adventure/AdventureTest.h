/*
 * Builds a small playable house from JSON files, as the common ground of the adventure tests. The
 * constructor writes the assets, loads the scene that refers to them by name, lets a frame pass
 * and enters the parlour, so a test begins with the boy in the middle of that room. Tests then act
 * through the simulated devices or directly on the character, let frames pass and look at the
 * places of things. The helpers look up the current objects at each call and expect them to exist.
 */
#pragma once

#include <glm/vec2.hpp>

#include "adventure/Adventurer.h"
#include "adventure/camera/AdventureCameraMovement.h"
#include "adventure/input/AdventureInputManager.h"
#include "engine/FileTest.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Devices.h"
#include "engine/scenes/Scenes.h"

namespace quib {

/// A house of two rooms side by side, each 8 x 8 units: the parlour from (-4, -4), the cellar right of it. A
/// boy walks in the parlour, a dog in the cellar.
class AdventureTest : public FileTest {
protected:
    AdventureTest() {
        // The paths in the scene below, such as "actions.json/House/move", consist of this file,
        // the map and the action, so the names have to agree.
        Write("actions.json",
              R"({"class": "InputActions", "schemes": ["Gamepad"], "maps": [{"name": "House", "actions": [
            {"name": "move", "kind": "Value", "bindings": [{"path": "<Gamepad>/leftStick", "groups": "Gamepad"}]},
            {"name": "interact", "bindings": [{"path": "<Gamepad>/south", "groups": "Gamepad"}]},
            {"name": "secondaryInteract", "bindings": [{"path": "<Gamepad>/west", "groups": "Gamepad"}]},
            {"name": "run", "bindings": [{"path": "<Gamepad>/rightShoulder", "groups": "Gamepad"}]},
            {"name": "zoom", "kind": "Value", "bindings": [{"path": "<Gamepad>/rightStick/y", "groups": "Gamepad"}]}]}]})");
        Write("veil.json", R"({"class": "Material"})");
        Write("step.json", R"({"class": "SoundDef"})");
        // Boy and Dog share this template. The speeds make places easy to foresee: one unit a
        // second when walking and two when running, which begins at a distance of 3.
        Write("walker.json", R"({"name": "Walker", "components": [
            {"class": "AdventureCharacter", "walkSpeed": 1, "runSpeed": 2, "runMinDistance": 3,
             "steps": [{"type": "Wood", "steps": "step.json"}]},
            {"class": "Body"}, {"class": "CircleCollider", "radius": 0.1}]})");
        for (const char* room : {"parlour", "cellar"})
            Write(room + std::string(".json"),
                  R"({"class": "RoomAsset", "identifier": ")" + std::string(room) + "\"}");
        // The cellar's middle is at (8, 0), so its floor reaches from x = 4 to 12 and touches the
        // parlour's, which ends at 4. The passage and the door lie just inside that edge, at x =
        // 3.5. The cellar names another player character than the parlour, and has no camera
        // limits.
        Write("house.json", R"([
            {"name": "Camera", "components": [{"class": "Camera"}, {"class": "CameraManager"}]},
            {"name": "Rig", "position": [0, 0, -10], "components": [{"class": "CameraRig"},
                {"class": "AdventureCameraMovement", "defaultZoom": 2, "zoomRange": {"min": 1, "max": 3}}]},
            {"name": "Adventure", "components": [
                {"class": "Adventurer", "tobran": "Boy", "quib": "Dog", "input": "Adventure",
                 "roomTransitionMaterial": "veil.json"},
                {"class": "AdventureInputManager", "cameraMovement": "Rig", "move": "actions.json/House/move",
                 "interact": "actions.json/House/interact", "secondaryInteract": "actions.json/House/secondaryInteract",
                 "run": "actions.json/House/run", "zoom": "actions.json/House/zoom"}]},
            {"template": "walker.json", "name": "Boy"},
            {"template": "walker.json", "name": "Dog"},
            {"name": "Parlour",
             "components": [{"class": "Room", "roomAsset": "parlour.json", "visualsContainer": "Parlour/Things",
                             "cameraLimits": {"left": 4, "right": 4, "top": 4, "bottom": 4}}],
             "children": [{"name": "Things"},
                {"name": "Floor", "layer": 20, "components": [{"class": "BoxCollider", "size": [8, 8]}, {"class": "AdventureFloor", "type": "Wood"}]},
                {"name": "Passage", "position": [3.5, 3],
                 "components": [{"class": "BoxCollider", "isTrigger": true}, {"class": "RoomTrigger", "roomTo": "cellar.json"}]},
                {"name": "Door", "position": [3.5, 0], "components": [{"class": "SpawnPoint", "identifier": "door", "faceDirection": "Left"}]}]},
            {"name": "Cellar", "position": [8, 0],
             "components": [{"class": "Room", "roomAsset": "cellar.json", "playerCharacter": "Quib", "visualsContainer": "Cellar/Things"}],
             "children": [{"name": "Things"}, {"name": "Floor", "layer": 20, "components": [{"class": "BoxCollider", "size": [8, 8]}]}]}
        ])");
        // All files have to be written by now, as the scene names them. Entering a room comes last
        // because it needs the Adventurer from the scene.
        world.scenes.Load("house.json");
        RunFrames(1);
        Enter("parlour");
    }

    // The asset has to be set first, since the room instance that is started next is the one of
    // the current asset. Entering the same room again is allowed and places the character anew. An
    // unknown spawn point logs an error and leads to the room's middle.
    void Enter(const std::string& room, const std::string& spawnPoint = "") {
        Player().SetCurrentRoomAsset(Assets::Get<RoomAsset>(room + ".json"));
        Player().StartRoom(*Player().CurrentRoomInstance(), spawnPoint);
        RunFrames(1);
    }

    static Adventurer& Player() { return *Adventurer::Main(); }
    // Who this is depends on the room: the boy in the parlour, the dog in the cellar. A reference
    // kept from before Enter may therefore mean the wrong one.
    static AdventureCharacter& Walker() { return *Player().CurrentCharacter(); }
    static AdventureInputManager& Input() { return *Player().Input(); }
    static AdventureCameraMovement& RoomCamera() { return *AdventureCameraMovement::Main(); }

    static glm::vec2 PlaceOf(const Component& component) {
        return component.Owner().transform.WorldPosition();
    }
    // Moves at once, without a walk. Triggers notice it in the frames that follow, so tests run
    // some before they look.
    static void Put(const Component& component, glm::vec2 place) {
        component.Owner().transform.SetWorldPosition({place, 0});
    }
    // For objects that must exist. Where one may be missing, ask world.scenes.FindObject, which
    // gives null.
    Object& Find(const std::string& name) { return *world.scenes.FindObject(name); }

    Devices& devices = world.Part<Devices>();
};

}  // namespace quib
