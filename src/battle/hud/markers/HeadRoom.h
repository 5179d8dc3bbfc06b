#pragma once

#include "core/Engine.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Lets its object float just above the head of the element that it belongs to, however tall that is: so it
/// is in nobody's face, and neither feet nor walls in front hide it. Signs make room for the bar below them,
/// and step aside from the face of whoever stands behind; then a thread says whose they are.
class HeadRoom : public Component {
public:
    /// How much of the room above the head is taken.
    float Taken() const { return isTaken && isTaken->IsActive() ? height : 0; }

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    float HiddenAt(glm::vec2 place) const;
    glm::vec2 FindPlace(float height) const;
    float Crown() const;
    void TieToHead(glm::vec2 place) const;

    float gap = 0.1f;
    float height = 0;     // of what it has in it
    Ref<Object> isTaken;  // while this is there
    Ref<Object> thread;   // a unit long, to the right. It ties signs that stepped aside to their owner's head

    Ref<CellElement> element;  // below it
    float top = 0;             // of the figure

    BOOST_DESCRIBE_CLASS(HeadRoom, (Component), (), (), (gap, height, isTaken, thread))
};

}  // namespace quib
