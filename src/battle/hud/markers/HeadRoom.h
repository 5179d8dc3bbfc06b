#pragma once

#include "core/Engine.h"
#include "core/collections/PooledList.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Keeps a bar or a row of signs just above the head of its element, however tall that is. Signs leave room
/// for the bar below them, and move aside if they would hide the face of somebody behind; a thread then shows
/// whose they are. If several elements in a cell have signs, such as a hole and the monster in it, these are
/// side by side, above all bars.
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
    Ref<Object> isTaken;  // the bar; active while it is shown. Null for a row of signs
    Ref<Object> thread;   // one unit long, to the right. Ties signs that moved aside to their owner's head

    Ref<CellElement> element;  // whose head it is
    float top = 0;             // of the figure

    BOOST_DESCRIBE_CLASS(HeadRoom, (Component), (), (), (gap, height, isTaken, thread))
};

}  // namespace quib
