/*
 * Compares the running platform with the configured mask, and decides again whenever that platform
 * changes.
 */
#include "spare/menus/UIHideOnPlatforms.h"

#include "engine/data/Describe.h"
#include "game/flow/shell/RunningPlatform.h"

namespace quib {

REGISTER_COMPONENT(UIHideOnPlatforms)

void UIHideOnPlatforms::Listen() {
    WhileEnabled(RunningPlatform::Current().OnChanged, &UIHideOnPlatforms::PlatformChanged);
}

bool UIHideOnPlatforms::IsShown() const {
    const bool isListed = HasAny(platforms, RunningPlatform::Current().Get());
    // With HideOnPlatforms, a listed platform gives true == false and hides the object; an
    // unlisted one gives false == false and shows it.
    return isListed == (filter == PlatformFilter::ShowOnPlatforms);
}

}  // namespace quib
