#include "game/catalog/Catalog.h"

#include "game/catalog/GameSettings.h"

namespace quib {

void Catalog::Open(GameSettings* newSettings, GameMode newMode) {
    settings = newSettings;
    mode = newMode;
}

}  // namespace quib
