#include "battle/hud/markers/UIOutScreenIconManager.h"

#include <algorithm>
#include <ranges>

#include "battle/flow/Battleground.h"
#include "battle/grid/elements/OutScreenTargets.h"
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
    if (!target.MainCell() || (hero && !hero->CanBeSelected())) return false;
    const glm::vec2 place =
        Camera::Main()->WorldToScreen(target.GhostOrSelf().Owner().transform.WorldPosition());
    auto contains = [&](const Rect& area) { return area.Contains(place); };
    return !std::ranges::all_of(areas | std::views::take(outsideCount), contains) ||
           std::ranges::any_of(areas | std::views::drop(outsideCount), contains);
}

void UIOutScreenIconManager::OnLateFrame() {
    const bool isPlanning = Battle().CurrentPhase() == Phase::PlayerPlanification && Camera::Main();
    if (!isPlanning) return OnDisabled();
    areas.clear();
    AddAreas(obscuredOutside, areas);
    outsideCount = areas.size();
    AddAreas(obscuredInside, areas);
    const std::vector<Ref<MovingElement>>& targets = OutScreenTargets::Current().Targets();
    std::erase_if(icons, [&](const Icon& one) {
        const bool isWanted = one.target && std::ranges::count(targets, one.target) && IsHidden(*one.target);
        if (!isWanted && one.icon) one.icon->Owner().Destroy();
        return !isWanted || !one.icon;
    });
    for (const Ref<MovingElement>& target : targets) {
        if (!target || !outOfScreenIconTemplate || std::ranges::count(icons, target, &Icon::target)) continue;
        if (!IsHidden(*target)) continue;
        auto* icon = Containers::CreateInstance(*outOfScreenIconTemplate, &Owner()).Get<UIOutScreenIcon>();
        icon->SetTarget(*target);
        icons.push_back({target, icon});
    }
    for (const Icon& one : icons)
        one.icon->AdaptPositionAndRotation(areas);
}

void UIOutScreenIconManager::OnDisabled() {
    for (const Icon& one : icons)
        if (one.icon) one.icon->Owner().Destroy();
    icons.clear();
}

}  // namespace quib
