/*
 * Keeps a list per world of the enabled displays that may cover the field, and measures them in
 * pixels on request. Components enter and leave that list as they are enabled and disabled. Read
 * then asks each for its rectangle, drops the empty ones and sorts the rest by whether they will
 * pass.
 */
#include "battle/flow/camera/CoversField.h"

#include <algorithm>
#include <glm/common.hpp>

#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"

namespace quib {

REGISTER_COMPONENT(CoversField)

void CoversField::OnEnabled() {
    World::Current().Part<FieldCovers>().all.push_back(this);
}

void CoversField::OnDisabled() {
    std::erase(World::Current().Part<FieldCovers>().all, this);
}

/// New displays grow or turn on their own object, so the final size is measured with the parent's.
Rect CoversField::Covered() {
    const auto* canvas = Owner().GetInParents<Canvas>();
    const Object* around = Owner().Parent();
    if (!canvas || !around) return {};
    // A display that has faded out completely covers nothing, even though it is still enabled.
    if (const auto* group = Owner().Get<CanvasGroup>(); group && group->Alpha() <= 0) return {};
    auto fills = [](const IntrusivePtr<Object>& child) { return child->IsActive() && child->Get<UiRect>(); };
    if (whileFilled && std::ranges::none_of(Owner().Children(), fills)) return {};  // sounds don't count
    const Rect own = Area().LocalRect();
    const glm::vec3 pivot = Owner().transform.LocalPosition();
    auto toScreen = [&](glm::vec2 corner) {
        const glm::vec3 place = around->transform.ToWorld(pivot + glm::vec3(corner, 0));
        // Without a viewing camera, the world coordinates of the canvas already count as pixels.
        return canvas->ViewingCamera() ? canvas->ViewingCamera()->WorldToScreen(place) : glm::vec2(place);
    };
    // A turned or mirrored parent can swap the two corners, so the smaller coordinates and the
    // absolute difference restore a positive size.
    const glm::vec2 one = toScreen(own.min), other = toScreen(own.Max());
    return {glm::min(one, other), glm::abs(other - one)};
}

void FieldCovers::Read(std::vector<Rect>& lasting, std::vector<Rect>& passing) const {
    lasting.clear();
    passing.clear();
    for (const Ref<CoversField>& one : all)
        if (const Rect area = one->Covered(); area.size.x > 0 && area.size.y > 0)
            (one->WillPass() ? passing : lasting).push_back(area);
}

}  // namespace quib
