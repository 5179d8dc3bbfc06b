/*
 * Takes in the settings and mode of the running game and announces a changed mode.
 */
#include "game/catalog/Catalog.h"

#include <utility>

#include "game/catalog/GameSettings.h"

namespace quib {

void Catalog::Open(GameSettings* newSettings, GameMode newMode) {
    settings = newSettings;
    // The new mode is stored before the event, so listeners calling Includes already see it.
    if (std::exchange(mode, newMode) != newMode) OnModeChanged(newMode);
}

}  // namespace quib
