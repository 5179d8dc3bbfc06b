#pragma once

#include <glm/vec2.hpp>
#include <span>
#include <vector>

#include "battle/flow/camera/SmoothDamp.h"
#include "core/math/Range.h"
#include "engine/animation/SpriteClip.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class Cell;
class CellElement;
class GridSorted;
class MovingElement;
class PlannedMove;
class PlayerElement;
class SpriteAnimationPlayer;
class UIAttackDirection;
enum class PlanningMode;

/// The ring below a hero, or where he will stand. It shows whether he can be selected, whether he is, and
/// where he looks. While the player turns him, its pointer follows the finger, and its filling shows how far
/// the finger is from starting a path.
class UIPlayerSelection : public Component {
public:
    enum class State { NotSelectable, NotSelected, Selected, Rotation, Movement };

    /// Call this before it is enabled.
    void SetPlayer(PlayerElement& value) { player = &value; }
    State CurrentState() const { return state; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void LevelReady();
    void SetState(State value);
    void PlayOnce(const Ref<SpriteClip>& clip);
    void SetIdle(const Ref<SpriteClip>& clip);

    bool IsSelected() const;
    void CanBeSelectedChanged(PlayerElement&);
    void SelectionChanged(PlayerElement* from, PlayerElement* to);
    void ModeChanged(PlannedMove&, PlanningMode mode);
    void LockChanged(PlayerElement&);
    void PathChanged(PlannedMove&);
    void CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&) { UpdatePosition(); }
    void DirectionChanged(MovingElement&, glm::ivec2);
    void UpdatePosition();
    void UpdateRotation();
    float PlannedAngle() const;

    // Drawn pointing up, on ground that is seen from above.
    Ref<Object> currentRotation;                                         // where he will look
    Ref<Object> rotation;                                                // where the player turns him
    float rotationSnapSmoothing = 0.06f, rotationDragSmoothing = 0.03f;  // seconds
    float rotationDragFreedom = 0.5f;  // 0 to 1: how far the pointer leans towards the finger
    Ref<Object> rotationFill;
    Range rotationFillSize{1.9f, 3.6f};
    Ref<UIAttackDirection> ways;  // directions to which he can be turned

    Ref<SpriteClip> notSelectableIdle, notSelectedIdle, selectedIdle, rotationIdle, movementIdle;
    Ref<SpriteClip> toSelected, toRotation, toMovement, toNotSelected;

    Ref<PlayerElement> player;
    Ref<SpriteAnimationPlayer> animator;
    State state = State::NotSelectable;
    std::vector<Ref<GridSorted>> sorters;
    float currentAngle = 0, currentDragAngle = 0;
    SmoothDamp<float> angleSpeed, dragSpeed;

    BOOST_DESCRIBE_CLASS(UIPlayerSelection, (Component), (), (),
                         (currentRotation, rotation, rotationSnapSmoothing, rotationDragSmoothing,
                          rotationDragFreedom, rotationFill, rotationFillSize, ways, notSelectableIdle,
                          notSelectedIdle, selectedIdle, rotationIdle, movementIdle, toSelected, toRotation,
                          toMovement, toNotSelected))
};

}  // namespace quib
