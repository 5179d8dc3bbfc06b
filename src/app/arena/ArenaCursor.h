#pragma once

#include <glm/vec2.hpp>
#include <optional>

#include "battle/grid/field/Cell.h"
#include "engine/input/ActionReference.h"
#include "engine/input/Fingers.h"
#include "engine/input/InputAction.h"
#include "engine/objects/Component.h"

namespace quib {

/// The cell that the player means. First he points: the mouse hovers, a finger lies on the screen, keys or a
/// stick move over the field. Then he chooses: he clicks, taps, lifts the finger or presses a button.
class ArenaCursor : public Component {
public:
    /// None beyond the edge and over a menu.
    Cell* Pointed() const { return pointed.Get(); }
    /// Where the finger came down that is on the screen now. None if there is no finger.
    Cell* DragStart() const { return dragStart.Get(); }

    Multicast<> OnPointed;
    /// Whether he has pointed there before: a finger that taps comes from nowhere.
    Multicast<Cell&, bool> OnChosen;

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    void FingerDown(const Finger& finger);
    void FingerMoved(const Finger& finger);
    void FingerUp(const Finger& finger);
    void ChoosePerformed(const ActionEvent&);

    Cell* CellAt(glm::vec2 screenPlace) const;
    void Point(Cell* cell);
    void Steer(glm::vec2 way);

    ActionReference steer, choose;
    float steerSpeed = 12;  // in units of the picture per second
    Ref<Object> mark;       // lies on the cell

    Ref<Cell> pointed;
    Ref<Cell> dragStart;
    bool wasPointedBefore = false;
    std::optional<int> finger;  // the first one; others don't count
    glm::vec2 mouse{0};         // where it was last
    std::optional<glm::vec2> steered;

    BOOST_DESCRIBE_CLASS(ArenaCursor, (Component), (), (), (steer, choose, steerSpeed, mark))
};

}  // namespace quib
