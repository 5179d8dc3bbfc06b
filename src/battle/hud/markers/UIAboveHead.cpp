/*
 * Decides which signs of a row are shown and places them side by side, centred on the row's
 * origin. A change of a sign's wish or of the target's visibility runs the whole layout again, so
 * no state has to be patched. When the target's hitpoints run out, the row switches itself off
 * after a short delay.
 */
#include "battle/hud/markers/UIAboveHead.h"

#include <algorithm>

#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/hud/markers/UIAboveHeadElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(UIAboveHead)

void UIAboveHead::OnEnabled() {
    target = Owner().GetInParents<CellElement>();
    if (!target) return Owner().SetActive(false);
    WhileEnabled(target->OnUIVisibleChanged, &UIAboveHead::VisibilityChanged);
    if (auto* hitpoints = target->Owner().Get<HitpointsModule>())
        WhileEnabled(hitpoints->Container().OnHitpointsDepleted, &UIAboveHead::TargetDied);
    for (const Ref<UIAboveHeadElement>& marker : elements)
        if (marker) WhileEnabled(marker->OnShouldBeVisibleChanged, &UIAboveHead::MarkerChanged);
    // The events report changes only, so the first layout has to be asked for here.
    Layout();
}

void UIAboveHead::Layout() {
    if (!target) return;
    const bool isUiVisible = target->UIVisible();
    auto isWanted = [&](const Ref<UIAboveHeadElement>& marker) {
        return marker && (isUiVisible || marker->forHidden) && marker->ShouldBeVisible();
    };
    // One wanted sign that doesn't give way is enough to hide those that do.
    const bool isNews = std::ranges::any_of(elements, [&](const Ref<UIAboveHeadElement>& marker) {
        return isWanted(marker) && !marker->givesWay;
    });
    auto isShown = [&](const Ref<UIAboveHeadElement>& marker) {
        return isWanted(marker) && !(isNews && marker->givesWay);
    };
    // Starting at -spacing makes up for the gap counted after the last sign: two signs of 0.5 with
    // spacing 0.1 give 1.1. An empty row stays negative, hence the test and the clamp below.
    float width = -spacing;
    for (const Ref<UIAboveHeadElement>& marker : elements) {
        if (marker) marker->Show(isShown(marker));
        if (isShown(marker)) width += marker->width + spacing;
    }
    if (isUiVisible) anyElementsVisible = width > 0;
    shownWidth = std::max(0.0f, width);
    // For that width of 1.1, x starts at -0.55 and the signs are centred at -0.3 and 0.3.
    float x = -width / 2;
    for (const Ref<UIAboveHeadElement>& marker : elements) {
        if (!isShown(marker)) continue;
        Transform& transform = marker->Owner().transform;
        const glm::vec3 place = transform.LocalPosition();
        transform.SetLocalPosition({x + marker->width / 2, place.y, place.z});
        x += marker->width + spacing;
    }
}

Routine UIAboveHead::HideAfterDeath() {
    co_await Wait::ForSeconds(hideAfterDeath);
    Owner().SetActive(false);
}

}  // namespace quib
