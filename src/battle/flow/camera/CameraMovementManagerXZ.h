#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "battle/flow/camera/GroundCamera.h"
#include "battle/flow/camera/ViewKeeper.h"
#include "game/flow/DialogueCamera.h"

namespace quib {

class CellElement;
class Grid;
class MovingElement;
enum class Phase;

/// The battle's camera: it shows what others ask for, and keeps those who matter clear of everything that
/// `CoversField`. Belongs on the camera rig of the battle.
///
/// To show something, move the camera there. The movement can be awaited:
///
///     co_await *CameraMovementManagerXZ::Instance()->MoveToElement(chest, {.zoom = 8});
class CameraMovementManagerXZ : public GroundCamera, public DialogueCamera {
public:
    static constexpr int order = 20;  // late, since everything it follows has to move first

    /// The one on the current rig, or null.
    static CameraMovementManagerXZ* Instance();

    struct ViewRequest {
        std::optional<float> zoom{};  // empty: unchanged
        float duration = -1;          // seconds; negative: the default
        bool playerCannotInterrupt = false;
    };
    void AddCameraMovement(Movement movement, bool addToQueue) override;
    Movement MoveToCoords(glm::ivec2 coords, const ViewRequest& request);
    /// For a hero, the place where he will stand.
    Movement MoveToElement(const CellElement& element, const ViewRequest& request, bool applyOffset = true);
    /// Shows all elements if that works below `maxZoom`, otherwise only the main one. Without a `maxZoom`,
    /// the camera's own limit counts.
    Movement MoveToElements(const std::vector<Ref<CellElement>>& elements, const CellElement& mainElement,
                            const ViewRequest& request, float maxZoom = -1);
    /// Shows both heroes, and as much as possible of what they have to look out for, clear of everything that
    /// `CoversField`. That holds until the next movement of the camera.
    Movement MoveToPlayers(const ViewRequest& request, float maxZoom = -1);
    /// The same, at the zoom used for planning.
    Movement ShowField();
    /// Shows this hero at exactly this zoom. Without a hero, shows both as far as they fit.
    Movement MoveToHeroes(float zoom, const CellElement* hero = nullptr);
    /// Moves to this view, or close to it if a display would cover somebody who matters.
    Movement MoveNear(const CameraView& view, const ViewRequest& request);
    /// Adds a movement whose goal stays in the middle. The camera keeps farther away if displays would cover
    /// one of these figures.
    void MoveAmong(const std::vector<Rect>& figures, const Movement& movement);
    /// For great moments: shows heroes and boss from head to foot, at this zoom if they stand together.
    Movement MoveToFigures(const ViewRequest& request, const Rect& place = {});
    /// For levels whose designers have chosen what the player sees: keeps the current view.
    void HoldCurrentView();

    void LookAt(engine::Object& who, float zoom) override;
    void EndLookAt(float zoom) override;
    void HoldStillForDrag() override;
    void HandOverToPlayer(const CameraView& view);

    /// Whether the whole element is visible, or will be when the camera has arrived.
    bool Shows(const CellElement& element) const;
    /// The same for whatever will stand in a cell during a party, which is between the curtains.
    bool ShowsAtParty(const Cell& cell) const;
    AttackCameraSettings AttackSettings() const override;
    void ShowAttack(const Movement& movement) override;

    float playerOverviewZoom = 16;
    float playerOverviewMaxZoom = 20;
    float cameraMovementYAdjustment = 0.7f;
    float defaultTransitionTimeForUndefined = 0.4f;
    float defaultPlayerAttackTransitionTime = 0.5f;
    float defaultEnemiesAttackTransitionTime = 0.2f;
    float focusScreenBorder = 0.1f;  // kept free on each side, as a share of the screen

protected:
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    using Frame = ViewKeeper::Frame;
    glm::vec2 OffsetOfLevel() const;
    glm::vec2 ApplyCameraCenterOffset(glm::vec2 center, std::optional<float> zoom) const;
    glm::vec2 VisibleExtentsForZoom(float size) const;
    Movement Go(glm::vec2 destination, const ViewRequest& request);
    FieldView::Lens Lens() const;
    Movement Show(const Frame& frame, const ViewRequest& request);
    Movement Show(const Frame& frame, const CameraView& view, const ViewRequest& request);
    Frame About(const CellElement& hero, float size) const;
    Frame FirstFrame() const;

    void ElementEnteredGrid(CellElement& element);
    void PhaseChanged(Phase from, Phase to);
    const Grid* ShownGrid() const;
    void HeroShouldBeSeen(MovingElement& hero);

    Ref<const Grid> loading;
    bool isLoadingMore = false;  // since the camera last adjusted

    ViewKeeper viewKeeper;

    BOOST_DESCRIBE_CLASS(CameraMovementManagerXZ, (GroundCamera),
                         (playerOverviewZoom, playerOverviewMaxZoom, cameraMovementYAdjustment,
                          defaultTransitionTimeForUndefined, defaultPlayerAttackTransitionTime,
                          defaultEnemiesAttackTransitionTime, focusScreenBorder),
                         (), ())
};

}  // namespace quib
