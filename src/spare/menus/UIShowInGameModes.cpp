/*
 * Shows its object while the Catalog includes the configured modes, and decides again each time
 * the mode changes.
 */
#include "spare/menus/UIShowInGameModes.h"

#include "engine/data/Describe.h"
#include "game/catalog/Catalog.h"

namespace quib {

REGISTER_COMPONENT(UIShowInGameModes)

void UIShowInGameModes::Listen() {
    WhileEnabled(Catalog::Current().OnModeChanged, &UIShowInGameModes::ModeChanged);
}

bool UIShowInGameModes::IsShown() const {
    return Catalog::Includes(showInModes);
}

}  // namespace quib
