/*
 * Shows one of up to four views of a panel, chosen by the shape of its rectangle, and sets up the
 * canvas scaler to match. Creation and later changes of the rectangle both lead to SetOrientation,
 * which measures the panel and passes the result to ToggleView. The two tablet views are used only
 * as a pair; if either is missing, tablets get the ordinary views.
 */
#include "spare/game/OrientationSwitcher.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/CanvasScaler.h"

namespace quib {

REGISTER_COMPONENT(OrientationSwitcher)

/// Screens with a smaller aspect ratio count as tablets.
static constexpr float tabletRatioCutoff = 1.5f;

void OrientationSwitcher::OnCreated() {
    FindViews();
    if (landscape && portrait) return SetOrientation();
    LogError("Landscape or Portrait view missing in OrientationSwitcher: {0}", Owner().Path());
    Owner().SetActive(false);
}

void OrientationSwitcher::FindViews() {
    const auto find = [&](Ref<Object>& view, const char* name) {
        if (!view) view = Owner().Find(name);
    };
    find(landscape, "Landscape");
    find(portrait, "Portrait");
    find(landscapeTablet, "LandscapeTablet");
    find(portraitTablet, "PortraitTablet");
}

void OrientationSwitcher::SetOrientation() {
    // ToggleView uses these two without checking them, so nothing may go on while one is missing.
    if (!landscape || !portrait) return;
    FindViews();
    const glm::vec2 size = Area().LocalRect().size;
    const bool isVertical = size.y > size.x;
    if (auto* scaler = Get<CanvasScaler>()) {
        scaler->SetReferenceResolution(isVertical ? portraitRR : landscapeRR);
        scaler->SetMatch(isVertical ? 0.8f : 0.2f);
    }
    // Comparing the longer side with the shorter one works for both orientations: 2048 x 1536 is a
    // tablet, as 2048 < 2304, but 1920 x 1080 isn't, as 1920 > 1620.
    ToggleView(isVertical, std::max(size.x, size.y) < tabletRatioCutoff * std::min(size.x, size.y));
}

void OrientationSwitcher::ToggleView(bool isVertical, bool isTablet) {
    const bool hasOwnViews = isTablet && landscapeTablet && portraitTablet;
    if (landscapeTablet) landscapeTablet->SetActive(hasOwnViews && !isVertical);
    if (portraitTablet) portraitTablet->SetActive(hasOwnViews && isVertical);
    landscape->SetActive(!hasOwnViews && !isVertical);
    portrait->SetActive(!hasOwnViews && isVertical);
}

}  // namespace quib
