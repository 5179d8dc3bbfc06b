/*
 * Keeps one icon for each hidden target while the player plans. In each late frame the areas are
 * gathered first, because RemoveIcons and AddIcons both test the targets against them through
 * IsHidden. The icons are then placed, and Spread comes last, as it corrects the positions just
 * set. Outside planning all icons are destroyed.
 */
#include "battle/hud/markers/UIOutScreenIconManager.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/vector_relational.hpp>
#include <ranges>

#include "battle/flow/camera/CoversField.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/elements/OutScreenTargets.h"
#include "battle/grid/elements/UIOutScreenDetectionRect.h"
#include "battle/grid/field/GridBattle.h"
#include "core/objects/Containers.h"
#include "core/ui/UiPlaces.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Camera.h"
#include "engine/ui/UiRect.h"

namespace quib {

REGISTER_COMPONENT(UIOutScreenIconManager)

void UIOutScreenIconManager::AddAreas(const std::vector<Ref<Object>>& displays, std::vector<Rect>& areas) {
    for (const Ref<Object>& display : displays)
        if (display && display->IsActiveInTree()) areas.push_back(GetScreenRect(UiRect::Of(*display)));
}

bool UIOutScreenIconManager::IsHidden(MovingElement& target) const {
    const auto* hero = dynamic_cast<PlayerElement*>(&target);
    // Such a target counts as visible, so an icon it already has slides out.
    if (!target.MainCell() || (hero && !hero->CanBeSelected())) return false;
    const Object& seen = target.GhostOrSelf().Owner();
    const auto* body = target.Get<UIOutScreenDetectionRect>();
    const Rect place = body ? body->OnScreen(seen, *Camera::Main())
                            : Rect{Camera::Main()->WorldToScreen(seen.transform.WorldPosition())};
    auto overlaps = [&](const Rect& area) {
        return glm::all(glm::lessThan(place.min, area.Max())) &&
               glm::all(glm::lessThan(area.min, place.Max()));
    };
    // With a free area from x = 0 to 1000, a figure from 990 to 1040 still overlaps it, but one
    // from 1000 to 1050 doesn't, as touching edges don't count. If there are no outer areas, only
    // the inner ones can hide a target.
    return !std::ranges::all_of(areas | std::views::take(outsideCount), overlaps) ||
           std::ranges::any_of(areas | std::views::drop(outsideCount), overlaps);
}

void UIOutScreenIconManager::OnLateFrame() {
    const bool isPlanning = Battle().CurrentPhase() == Phase::PlayerPlanification && Camera::Main();
    // This also guards IsHidden, which uses the main camera without a check.
    if (!isPlanning) return OnDisabled();
    areas.clear();
    AddAreas(obscuredOutside, areas);
    // Has to be read between the two calls, since it marks where the inner areas begin.
    outsideCount = areas.size();
    AddAreas(obscuredInside, areas);
    RemoveIcons();
    AddIcons();
    if (icons.empty()) return;
    World::Current().Part<FieldCovers>().Read(covers, passing);
    covers.insert(covers.end(), passing.begin(), passing.end());
    for (const Icon& one : icons)
        one.icon->AdaptPositionAndRotation(areas, covers);
    Spread();
}

/// When an element can be seen again, its icon first slides off the screen.
void UIOutScreenIconManager::RemoveIcons() {
    const std::vector<Ref<MovingElement>>& targets = OutScreenTargets::Current().Targets();
    std::erase_if(icons, [&](const Icon& one) {
        if (!one.icon) return true;
        const bool isThere = one.target && std::ranges::count(targets, one.target);
        // Slide advances the icon by one frame's share, so it must be called just once per frame.
        // It returns false when an unwanted icon has gone all the way out.
        if (isThere && one.icon->Slide(IsHidden(*one.target))) return false;
        one.icon->Owner().Destroy();
        return true;
    });
}

void UIOutScreenIconManager::AddIcons() {
    for (const Ref<MovingElement>& target : OutScreenTargets::Current().Targets()) {
        // An icon that is still sliding out counts too. If its target is hidden again, the same
        // icon turns back instead of getting a twin.
        if (!target || !outOfScreenIconTemplate || std::ranges::count(icons, target, &Icon::target)) continue;
        if (!IsHidden(*target)) continue;
        auto* icon = Containers::CreateInstance(*outOfScreenIconTemplate, &Owner()).Get<UIOutScreenIcon>();
        icon->SetTarget(*target);
        icons.push_back({target, icon});
    }
}

/// An icon that would overlap another one moves beside it, along their edge and towards its middle.
void UIOutScreenIconManager::Spread() const {
    const Rect screen = UiRect::Of(Owner()).Bounds();
    // Only the later icon of a pair moves, so the first one keeps its place.
    for (size_t i = 1; i < icons.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
            const Rect mine = UiRect::Of(icons[i].icon->Owner()).Bounds();
            const Rect other = UiRect::Of(icons[j].icon->Owner()).Bounds();
            const glm::vec2 apart = glm::abs(mine.Center() - other.Center());
            if (apart.x >= mine.size.x || apart.y >= mine.size.y) continue;
            // Divided by the screen's size, so that both axes compare on a wide screen. At 2000 by
            // 1000, an icon 800 beside and 450 above the middle gives 0.4 and 0.45: it belongs to
            // the upper edge and its neighbour moves along x.
            const glm::vec2 fromMiddle = (other.Center() - screen.Center()) / screen.size;
            const int axis = std::abs(fromMiddle.x) > std::abs(fromMiddle.y) ? 1 : 0;
            glm::vec3 place = icons[i].icon->Owner().transform.WorldPosition();
            // Lines the centres up and then steps one icon's size towards the middle. With centres
            // at 300 and 290 and a size of 60 in the right half, the shift is 10 - 60 = -50, which
            // leads to 240.
            place[axis] += other.Center()[axis] - mine.Center()[axis] +
                           (fromMiddle[axis] > 0 ? -mine.size[axis] : mine.size[axis]);
            icons[i].icon->Owner().transform.SetWorldPosition(place);
        }
}

void UIOutScreenIconManager::OnDisabled() {
    for (const Icon& one : icons)
        if (one.icon) one.icon->Owner().Destroy();
    icons.clear();
}

}  // namespace quib
