#pragma once

#include "core/Engine.h"
#include "core/collections/PooledList.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Lets its object float just above the head of the element that it belongs to, however tall that is: so it
/// is in nobody's face, and neither feet nor walls in front hide it. Signs make room for the bar below them,
/// and step aside from the face of whoever stands behind; then a thread says whose they are. If several
/// elements of a cell have some, such as a hole and the monster in it, they lie side by side, above all bars.
class HeadRoom : public Component {
protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    bool IsBar() const { return bool(isTaken); }
    float Width() const;
    PooledList<const HeadRoom*> ShownInCell() const;
    glm::vec2 PlaceOfBar() const;
    glm::vec2 PlaceOfSigns() const;
    float HiddenAt(glm::vec2 place, float width) const;
    glm::vec2 FindPlace(float height, float width) const;
    float Crown() const;
    void TieToHead(glm::vec2 place) const;

    float gap = 0.1f;
    float height = 0;     // of a bar
    Ref<Object> isTaken;  // the bar, while it is there. None: it has signs in it
    Ref<Object> thread;   // a unit long, to the right. It ties signs that stepped aside to their owner's head

    Ref<CellElement> element;  // whose head it is
    float top = 0;             // of the figure

    BOOST_DESCRIBE_CLASS(HeadRoom, (Component), (), (), (gap, height, isTaken, thread))
};

}  // namespace quib
