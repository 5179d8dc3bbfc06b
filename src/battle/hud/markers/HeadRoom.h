#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "core/Engine.h"
#include "core/collections/PooledList.h"
#include "engine/objects/Component.h"
#include "engine/objects/Object.h"

namespace quib {

class CellElement;

/// Keeps a bar or a row of signs just above the head of its element, however tall that is: first the bars of
/// all elements in the cell, then their signs, side by side.
///
/// On the picture, cells form columns that are half a cell wide. Whatever is above a head keeps to its own
/// column, and a long row becomes smaller. So neighbours never cover each other's signs, and nothing has to
/// move aside while the player plans.
class HeadRoom : public Component {
protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    bool IsBar() const { return bool(barObject); }
    glm::vec2 FindHead() const;
    float Width() const;
    PooledList<const HeadRoom*> ShownInCell() const;
    glm::vec3 PlaceOfBar() const;
    glm::vec3 PlaceOfSigns() const;

    float gap = 0.1f;
    float height = 0;       // of a bar
    Ref<Object> barObject;  // the bar; active while it is shown. Null for a row of signs

    Ref<CellElement> element;
    glm::vec2 head{0};   // its top
    float fullSize = 1;  // the scale of a row that has enough room

    BOOST_DESCRIBE_CLASS(HeadRoom, (Component), (), (), (gap, height, barObject))
};

}  // namespace quib
