#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/flow/camera/FieldView.h"
#include "battle/flow/camera/SmoothDamp.h"
#include "battle/grid/elements/AttackCamera.h"
#include "core/data/Flags.h"
#include "engine/data/Rect.h"
#include "engine/objects/Component.h"
#include "game/catalog/InputType.h"
#include "game/flow/DialogueCamera.h"
#include "input/camera/CameraMovement.h"
#include "input/camera/CameraRig.h"

namespace engine {
struct Finger;
}

namespace quib {

class CellElement;
class Grid;
class MovingElement;
class PlannedMove;
class PlayerElement;
enum class Phase;

/// The battle's camera. It looks straight down on the ground, of which it sees x and z; its zoom is half the
/// visible height, so a small one is close. It stands beside the rig of the battle.
///
/// Whoever wants something to be seen moves it, and can wait:
///
///     co_await *CameraMovementManagerXZ::Instance()->MoveToElement(chest, {.zoom = 8});
///
/// One movement runs, one may wait behind it. Between them the player moves it himself while he plans.
class CameraMovementManagerXZ : public Component, public IBattleCamera, public DialogueCamera {
public:
    static constexpr int order = 20;  // all that it follows has moved

    /// Of the rig that is current, or none.
    static CameraMovementManagerXZ* Instance();

    enum class Controls { None = 0, Pan = 1, Zoom = 2, PanAndZoom = 3 };

    // Zooms are compared and smoothed by their logarithm: twice as close is as far everywhere.
    static float ZoomLinearToExp(float size);
    static float ZoomExpToLinear(float value);
    static float ZoomWithExpDelta(float size, float delta);

    // Where it goes.

    using Movement = std::shared_ptr<CameraMovement>;
    struct Wish {
        std::optional<float> zoom{};  // none: as it is
        float duration = -1;          // seconds; below 0: as usual
        bool playerCannotInterrupt = false;
    };
    void AddCameraMovement(Movement movement, bool addToQueue) override;
    Movement MoveToCoords(glm::ivec2 coords, const Wish& wish);
    /// Heroes count where they will stand.
    Movement MoveToElement(const CellElement& element, const Wish& wish, bool applyOffset = true);
    /// So that all are seen, if that works below `maxZoom`; otherwise to the main one alone. None: as far as
    /// it ever goes.
    Movement MoveToElements(const std::vector<Ref<CellElement>>& elements, const CellElement& mainElement,
                            const Wish& wish, float maxZoom = -1);
    /// So that both are seen, and as much as possible of what they have to look out for; all of it free of
    /// what `CoversField`. It stays so until somebody moves the camera again.
    Movement MoveToPlayers(const Wish& wish, float maxZoom = -1);
    /// To the great moments: both from their feet to their hats, as close as this zoom if they stand
    /// together.
    Movement MoveToFigures(const Wish& wish);
    Movement Zoom(float zoom, float duration);
    /// Follows, but leaves it some room.
    void KeepPositionInCenter(glm::vec2 point);

    void TerminateMovement(bool completed, bool terminateWaiting);

    // What the player does with it himself, as far as he may.

    void DirectPan(glm::vec2 delta);
    /// By so many doublings.
    void DirectZoom(float delta);
    void TwoFingersOperation(const Finger& one, const Finger& other);
    void EndTwoFingersOperation() { pinchStart.reset(); }
    void CheckCurrentPlayerZoomAsLast();
    void StayUnderFinger() override;
    Controls playerControls = Controls::PanAndZoom;
    /// It is where the player has moved it.
    bool IsPlayers() const { return isPlayers; }

    // While he plans he sees both heroes, until he takes one who has gone out of the picture.

    void EnterOverview();
    void ExitOverviewZoom();
    bool IsInPlayerOverview() const { return isInPlayerOverview; }

    float Size() const;
    glm::vec2 Place() const;
    AttackCameraSettings AttackSettings() const override;
    void LookAt(engine::Object& who, float zoom) override;
    void LookBack(float zoom) override;

    float zoomSizeMin = 7;   // the closest
    float zoomSizeMax = 30;  // the farthest
    float playerOverviewZoom = 16;
    float playerOverviewMaxZoom = 20;
    float defaultPlayerZoom = 12;
    float defaultSelectTouchInputPlayerZoom = 14;
    float pinchThreshold = 0.1f;
    float cameraMovementYAdjustment = 0.7f;
    float defaultTransitionTimeForUndefined = 0.4f;
    float defaultPlayerAttackTransitionTime = 0.5f;
    float defaultEnemiesAttackTransitionTime = 0.2f;
    float focusScreenBorder = 0.1f;    // that is kept free, in parts of the screen
    float freeOfDisplays = 0.3f;       // the part of the screen in its middle over which nothing ever lies
    float gamepadNoFollowArea = 0.2f;  // the part of the screen in its middle where a hero is in sight
    float gamepadFollowSmoothTime = 0.5f;
    float zoomEqualityThreshold = 0.5f;

protected:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateFrame() override;

private:
    using View = CameraView;
    using Frame = FieldView::Frame;
    void SetView(const View& view);
    View Constrained(View view) const;
    void Constrain() { SetView(Constrained({Place(), Size()})); }
    bool Step(const CameraMovement& movement);
    glm::vec2 OffsetOfLevel() const;
    glm::vec2 ApplyCameraCenterOffset(glm::vec2 center, std::optional<float> zoom) const;
    glm::vec2 VisibleExtentsForZoom(float size) const;
    Movement Go(glm::vec2 destination, const Wish& wish);
    FieldView::Lens Lens() const;
    bool IsWorthMoving(const View& view);
    Movement Show(const Frame& frame, const Wish& wish);
    Frame About(const CellElement& hero, float size) const;
    Frame AsItIs(const View& view) const;
    Frame FirstFrame() const;
    void KeepFree();
    void LeaveToPlayer();
    void RunMovement();
    bool MayPlayer(Controls control) const;

    void ElementCame(CellElement& element);
    void PhaseChanged(Phase from, Phase to);
    void StartLevel();
    void StayHere();
    const Grid* ShownGrid() const;
    void SelectionChanged(PlayerElement* from, PlayerElement* to);
    void PlanningStarts(PlannedMove&);
    void ShowSelected(const PlayerElement& hero);
    void HeroShouldBeSeen(MovingElement& hero);
    void InputTypeChanged(InputType from, InputType to);

    Ref<CameraRig> rig;
    Movement current, waiting;
    Movement keeping;  // the last one that followed a hero
    Rect limits;       // of no size: none
    float height = 10;
    SmoothDamp<glm::vec2> moving;
    SmoothDamp<float> zooming;
    SmoothDamp<glm::vec2> following;
    glm::vec2 lastPlace{0};
    float lastPlayerZoom = 12;
    bool isInPlayerOverview = false;
    uint32_t overviewSince = 0;  // the frame
    Ref<const Grid> loading;
    bool isLoadingMore = false;  // since it was last looked at

    std::optional<Frame> frame;  // for as long as nobody else moves the camera
    View framed;                 // where it leads
    std::optional<View> whole;   // from where all of the field is seen
    bool isPlayers = false;      // he has moved the camera himself
    FieldView fieldView;
    bool isTalking = false, hasTalked = false;  // nobody can plan then, so the field may move
    bool hasMore = false;                       // and not only less, since they have changed
    int steadyFrames = 0;                       // since then

    std::optional<float> pinchStart;  // how far apart two fingers were
    bool isPinching = false;

    BOOST_DESCRIBE_CLASS(CameraMovementManagerXZ, (Component),
                         (zoomSizeMin, zoomSizeMax, playerOverviewZoom, playerOverviewMaxZoom,
                          defaultPlayerZoom, defaultSelectTouchInputPlayerZoom, pinchThreshold,
                          cameraMovementYAdjustment, defaultTransitionTimeForUndefined,
                          defaultPlayerAttackTransitionTime, defaultEnemiesAttackTransitionTime,
                          focusScreenBorder, freeOfDisplays, gamepadNoFollowArea, gamepadFollowSmoothTime,
                          zoomEqualityThreshold),
                         (), ())
};
constexpr void IsSetOfFlags(CameraMovementManagerXZ::Controls) {}

}  // namespace quib
