#pragma once

#include <boost/describe/enum.hpp>
#include <optional>

#include "core/Engine.h"
#include "engine/basics/Color.h"
#include "engine/basics/Rect.h"
#include "engine/objects/Component.h"
#include "game/catalog/RoomAsset.h"
#include "tween/Easing.h"

namespace quib {

class ISpawnPoint;
class SpawnPoint;
struct TweenEventArgs;

/// Which character walks in a room. Files may keep the numbers.
enum class RoomCharacter { None = 0, Tobran = 1, Quib = 2 };
BOOST_DESCRIBE_ENUM(RoomCharacter, None, Tobran, Quib)

/// How a room comes and goes.
enum class RoomTransition { Immediate = 0, Move = 1, Color = 2 };
BOOST_DESCRIBE_ENUM(RoomTransition, Immediate, Move, Color)
constexpr void IsSetOfFlags(RoomTransition) {}

/// How far a room may be seen from its center.
struct CameraLimits {
    float left = 0, right = 0, top = 0, bottom = 0;

    BOOST_DESCRIBE_CLASS(CameraLimits, (), (left, right, top, bottom), (), ())
};

/// The top of a room: whose it is, what of it can be seen, and when. Several rooms can lie side by side in
/// one scene; each shows as long as there is a reason for it, such as that the player is there.
class Room : public Component {
public:
    static constexpr int order = -20;  // what is in it looks for it

    RoomAsset* Asset() const { return roomAsset.Get(); }
    RoomCharacter PlayerCharacter() const { return playerCharacter; }
    ISpawnPoint* DefaultSpawnPoint() const;
    bool PerspectiveTiltLeft() const { return perspectiveTiltLeft; }
    bool IsCurrentRoom() const { return isCurrentRoom; }

    // Adds or removes a reason to be visible.
    void MarkVisible(bool immediate);
    void ClearVisible(bool immediate);
    // Whatever the reasons are.
    void MakeVisible(bool immediate);
    void MakeInvisible(bool immediate);

    /// The camera looks at it as it should in the beginning.
    void StartInRoom();
    /// What it may show; of no size if there are no limits.
    Rect GetCameraLimits() const;

    /// For the code that builds it, before it wakes. What its file says stays.
    void Complete(Object& visuals, SpawnPoint* start, const CameraLimits& limits);

    // For calls from files.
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
    Ref<Object> visualsContainer;  // everything visible
    Ref<SpawnPoint> spawnPoint;    // for players who are sent to none
    Ref<Object> cameraCenter;      // none: its own place
    std::optional<CameraLimits> cameraLimits;
    float defaultZoom = 0;    // the camera's size in the beginning; 0 leaves it
    float zoomAnimation = 0;  // how much smaller it is before that
    bool perspectiveTiltLeft = false;
    bool alwaysVisible = false;
    RoomTransition transition = RoomTransition::Immediate;
    float moveOffset = 50;      // how far below it lies while it can't be seen
    float moveDuration = 0.5f;  // seconds, also of the fade
    EasingType moveEasing = EasingType::Circular;
    Color fadeColor{0, 0, 0, 1};
    EasingType colorEasing = EasingType::Linear;

    bool isHiding = false;  // it is on its way out
    bool isCurrentRoom = false;
    float initialYPosition = 0;
    int visibleCount = 0;
    bool currentRoomSetOnce = false;

    BOOST_DESCRIBE_CLASS(Room, (Component), (), (),
                         (roomAsset, playerCharacter, visualsContainer, spawnPoint, cameraCenter,
                          cameraLimits, defaultZoom, zoomAnimation, perspectiveTiltLeft, alwaysVisible,
                          transition, moveOffset, moveDuration, moveEasing, fadeColor, colorEasing))
};

}  // namespace quib
