/*
 * Shows its object only while the platform and the game mode both match.
 */
#include "spare/menus/UIShowOnPlatforms.h"

#include "engine/data/Describe.h"
#include "game/catalog/Catalog.h"
#include "game/flow/shell/RunningPlatform.h"

namespace quib {

REGISTER_COMPONENT(UIShowOnPlatforms)

void UIShowOnPlatforms::Listen() {
    WhileEnabled(RunningPlatform::Current().OnChanged, &UIShowOnPlatforms::PlatformChanged);
    // Both events are needed, because a change of either one can flip the result by itself.
    WhileEnabled(Catalog::Current().OnModeChanged, &UIShowOnPlatforms::ModeChanged);
}

bool UIShowOnPlatforms::IsShown() const {
    return HasAny(showOnPlatforms, RunningPlatform::Current().Get()) && Catalog::Includes(showInGameModes);
}

}  // namespace quib
