#pragma once

#include <glm/vec2.hpp>

#include "core/Engine.h"
#include "engine/drawing/Gradient.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace engine {
class LineRenderer;
}

namespace quib {

class Cell;
class PlannedMove;
class PlayerElement;
struct PlannedStep;

/// The path that a hero will take: a line, and a mark on each cell. It is paler for a hero who isn't
/// selected, and steps from the reserve have marks of their own. A child of the grid.
class UIPlayerPathLine : public Component {
public:
    /// Call this before it is enabled.
    void SetPlayer(PlayerElement& value) { player = &value; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void LevelReady();
    bool IsSelected() const;
    void SelectionChanged(PlayerElement* from, PlayerElement* to);
    void ReplaceMarks();
    Object* Mark(Cell& cell, bool isExtra, bool isSelected);
    void CellAdded(Cell& cell, glm::ivec2, PlannedStep& step);
    void CellRemoved(Cell& cell, const PlannedStep& step, bool isReset);
    void PathChanged(PlannedMove&);
    void PathApplied(PlannedMove&);

    float inactiveThicknessFactor = 0.6f;
    Gradient inactiveColor;
    Ref<Object> movementMark, movementExtraMark;
    Ref<Object> inactiveMovementMark, inactiveMovementExtraMark;

    Ref<PlayerElement> player;
    Ref<LineRenderer> line;
    float originalWidthMultiplier = 0;
    Gradient originalColor;

    BOOST_DESCRIBE_CLASS(UIPlayerPathLine, (Component), (), (),
                         (inactiveThicknessFactor, inactiveColor, movementMark, movementExtraMark,
                          inactiveMovementMark, inactiveMovementExtraMark))
};

}  // namespace quib
