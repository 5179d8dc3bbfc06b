#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/flow/camera/GroundCamera.h"
#include "battle/flow/camera/KeptFrame.h"
#include "game/flow/DialogueCamera.h"

namespace quib {

class CellElement;
class Grid;
class MovingElement;
enum class Phase;

/// The battle's camera: it goes to what others want to show, and keeps those who matter free of what
/// `CoversField`. It stands beside the rig of the battle.
///
/// To show something, move it there. You can wait for that:
///
///     co_await *CameraMovementManagerXZ::Instance()->MoveToElement(chest, {.zoom = 8});
class CameraMovementManagerXZ : public GroundCamera, public DialogueCamera {
public:
    static constexpr int order = 20;  // all that it follows has moved

    /// The one on the current rig, or none.
    static CameraMovementManagerXZ* Instance();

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
    /// The same, from where one plans.
    Movement ShowField();
    /// At exactly this zoom: the hero, or without one both, as well as they fit in.
    Movement MoveToHeroes(float zoom, const CellElement* hero = nullptr);
    /// There or nearly so, with nobody who matters below a display.
    Movement MoveNear(const CameraView& view, const Wish& wish);
    /// To the great moments: both from their feet to their hats, as close as this zoom if they stand
    /// together.
    Movement MoveToFigures(const Wish& wish, const Rect& place = {});
    /// In these levels the player sees what their designers have chosen.
    void StayHere();

    void LookAt(engine::Object& who, float zoom) override;
    void LookBack(float zoom) override;
    void StayUnderFinger() override;
    void LeaveToPlayer(const CameraView& view);
    /// It is where the player has moved it.
    bool IsPlayers() const { return kept.IsPlayers(); }

    /// Whether the whole element is seen, or will be when the camera has arrived.
    bool Shows(const CellElement& element) const;
    AttackCameraSettings AttackSettings() const override;

    float playerOverviewZoom = 16;
    float playerOverviewMaxZoom = 20;
    float cameraMovementYAdjustment = 0.7f;
    float defaultTransitionTimeForUndefined = 0.4f;
    float defaultPlayerAttackTransitionTime = 0.5f;
    float defaultEnemiesAttackTransitionTime = 0.2f;
    float focusScreenBorder = 0.1f;  // that is kept free, in parts of the screen

protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    using Frame = KeptFrame::Frame;
    glm::vec2 OffsetOfLevel() const;
    glm::vec2 ApplyCameraCenterOffset(glm::vec2 center, std::optional<float> zoom) const;
    glm::vec2 VisibleExtentsForZoom(float size) const;
    Movement Go(glm::vec2 destination, const Wish& wish);
    FieldView::Lens Lens() const;
    Movement Show(const Frame& frame, const Wish& wish);
    Movement Show(const Frame& frame, const CameraView& view, const Wish& wish);
    Frame About(const CellElement& hero, float size) const;
    Frame FirstFrame() const;

    void ElementCame(CellElement& element);
    void PhaseChanged(Phase from, Phase to);
    const Grid* ShownGrid() const;
    void HeroShouldBeSeen(MovingElement& hero);

    Ref<const Grid> loading;
    bool isLoadingMore = false;  // since it was last looked at

    KeptFrame kept;

    BOOST_DESCRIBE_CLASS(CameraMovementManagerXZ, (GroundCamera),
                         (playerOverviewZoom, playerOverviewMaxZoom, cameraMovementYAdjustment,
                          defaultTransitionTimeForUndefined, defaultPlayerAttackTransitionTime,
                          defaultEnemiesAttackTransitionTime, focusScreenBorder),
                         (), ())
};

}  // namespace quib
