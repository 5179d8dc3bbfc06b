#pragma once

#include <glm/vec4.hpp>
#include <vector>

#include "engine/ui/LayoutItem.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/UiRect.h"

namespace engine {

/// Arranges its children: the base of rows, columns and grids. Inactive ones take no room.
class LayoutGroup : public UiComponent, public LayoutItem, public LayoutController {
public:
    void SetPadding(glm::vec4 value);
    void SetAlign(UiPlace value);

protected:
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void OnRectChanged() override { Changed(); }
    void Changed();

    /// The rectangles to arrange.
    std::vector<UiRect*> Items() const;

    /// The length without the padding.
    float InnerLength(int axis);
    float PaddingAlong(int axis) const { return padding[axis] + padding[axis + 2]; }
    /// Which part of the spare room lies before the children: on their left, or above them.
    float RoomBefore(int axis) const;
    /// How far from the left or the top edge the children begin, with this much spare room.
    float StartOf(int axis, float room) const;

private:
    glm::vec4 padding{0};              // left, bottom, right, top
    UiPlace align = UiPlace::TopLeft;  // where the children lie if there is spare room

    BOOST_DESCRIBE_CLASS(LayoutGroup, (UiComponent), (), (), (padding, align))
};

}  // namespace engine
