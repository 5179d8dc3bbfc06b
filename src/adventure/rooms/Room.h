#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"
#include "game/catalog/RoomAsset.h"
#include "game/flow/DialoguePlayer.h"
#include "tween/Easing.h"

namespace quib {

class ISpawnPoint;
class SpawnPoint;
struct TweenEventArgs;

/// The character the player controls in a room. Scene files may contain the numbers.
enum class RoomCharacter { None = 0, Tobran = 1, Quib = 2 };
BOOST_DESCRIBE_ENUM(RoomCharacter, None, Tobran, Quib)

/// How far the camera may see, from the room's centre.
struct CameraLimits {
    float left = 0, right = 0, top = 0, bottom = 0;

    BOOST_DESCRIBE_CLASS(CameraLimits, (), (left, right, top, bottom), (), ())
};

/// The root object of a room. Several rooms can lie side by side in one scene; each is visible while it has a
/// reason to be, such as the player being in it.
class Room : public Component {
public:
    static constexpr int order = -20;  // before the things in it, which look for their room

    /// How a room appears and disappears.
    enum class TransitionType { Immediate = 0, Move = 1, Color = 2 };
    BOOST_DESCRIBE_NESTED_ENUM(TransitionType, Immediate, Move, Color)
    friend constexpr void IsSetOfFlags(TransitionType) {}

    RoomAsset* Asset() const { return roomAsset.Get(); }
    RoomCharacter PlayerCharacter() const { return playerCharacter; }
    ISpawnPoint* DefaultSpawnPoint() const;
    bool PerspectiveTiltLeft() const { return perspectiveTiltLeft; }
    bool IsCurrentRoom() const { return isCurrentRoom; }

    // Adds or removes a reason to be visible.
    void MarkVisible(bool immediate);
    void ClearVisible(bool immediate);
    // Ignores the number of reasons.
    void MakeVisible(bool immediate);
    void MakeInvisible(bool immediate);

    /// Sets up the camera for the player's arrival, and what speakers wear.
    void StartInRoom();
    /// The visible area; of size 0 if there are no limits.
    Rect GetCameraLimits() const;

    /// Called by RoomBuilder before the room wakes. Values from the scene file take precedence.
    void Complete(Object& visuals, SpawnPoint* start, const CameraLimits& limits);

    // Can be called from scene files.
    void ChangeYPosition(float newY);
    float GetInitialYPosition() const { return initialYPosition; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void CurrentRoomChanged(Room* current);
    void SceneUnloading(engine::Scene& scene);
    void LeaveAsset();
    void Slide(float y, EasingDirection direction, bool immediate);
    void FadeOverlays(float alpha, EasingDirection direction, bool immediate);
    void MoveEnded(const TweenEventArgs& args);

    Ref<RoomAsset> roomAsset;
    RoomCharacter playerCharacter = RoomCharacter::Tobran;
    DialoguePlayer::Costumes costumes;
    Ref<Object> visualsContainer;  // everything visible
    Ref<SpawnPoint> spawnPoint;    // the default
    Ref<Object> cameraCenter;      // null: its own position
    std::optional<CameraLimits> cameraLimits;
    float defaultZoom = 0;    // the camera's size on arrival; 0: unchanged
    float zoomAnimation = 0;  // how much closer it starts before zooming out to `defaultZoom`
    bool perspectiveTiltLeft = false;
    bool alwaysVisible = false;
    TransitionType transition = TransitionType::Immediate;
    float moveOffset = 50;      // how far below it moves while it is hidden
    float moveDuration = 0.5f;  // seconds; also for the fade
    EasingType moveEasing = EasingType::Circular;
    Color fadeColor{0, 0, 0, 1};
    EasingType colorEasing = EasingType::Linear;

    bool isHiding = false;  // while its transition to hidden runs
    bool isCurrentRoom = false;
    float initialYPosition = 0;
    int visibleCount = 0;
    bool currentRoomSetOnce = false;

    BOOST_DESCRIBE_CLASS(Room, (Component), (), (),
                         (roomAsset, playerCharacter, costumes, visualsContainer, spawnPoint, cameraCenter,
                          cameraLimits, defaultZoom, zoomAnimation, perspectiveTiltLeft, alwaysVisible,
                          transition, moveOffset, moveDuration, moveEasing, fadeColor, colorEasing))
};

}  // namespace quib
