/*
 * Holds what arranging groups share: which children take part, and where they start inside the
 * padding. Changes go through Changed, which only marks the owner, so several of them can share
 * one rebuild.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>

#include "engine/ui/Layouts.h"

namespace engine {

void LayoutGroup::SetPadding(glm::vec4 value) {
    padding = value;
    Changed();
}

void LayoutGroup::SetAlign(UiPlace value) {
    align = value;
    Changed();
}

void LayoutGroup::Changed() {
    World::Current().Part<Layouts>().Mark(Owner());
}

// One enabled component that asks for it is enough; a disabled one has no say.
static bool IgnoresLayout(const Object& object) {
    return std::any_of(object.Components().begin(), object.Components().end(), [](Component* component) {
        const auto* ignorer = dynamic_cast<const LayoutIgnorer*>(component);
        return ignorer && component->IsActiveAndEnabled() && ignorer->IgnoresLayout();
    });
}

std::vector<UiRect*> LayoutGroup::Items() const {
    std::vector<UiRect*> items;
    for (Object* child : Owner().Children()) {
        auto* rect = UiRect::Find(*child);
        if (rect && child->IsActive() && !IgnoresLayout(*child)) items.push_back(rect);
    }
    return items;
}

float LayoutGroup::InnerLength(int axis) {
    return Area().LocalRect().size[axis] - PaddingAlong(axis);
}

float LayoutGroup::RoomBefore(int axis) const {
    const glm::vec2 point = PointOf(align);
    // Vertical room is counted from the top, so the point's height is turned around.
    return axis == 0 ? point.x : 1 - point.y;
}

// With a top padding of 10, spare room of 40 and half of it before the children, they start at 30.
float LayoutGroup::StartOf(int axis, float room) const {
    return (axis == 0 ? padding.x : padding.w) + room * RoomBefore(axis);
}

}  // namespace engine
