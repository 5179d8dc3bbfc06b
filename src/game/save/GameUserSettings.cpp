/*
 * Copies the player's settings and repairs their numbers after reading.
 */
#include "game/save/GameUserSettings.h"

#include <cmath>

#include "engine/data/Describe.h"

namespace quib {

REGISTER_ASSET(GameUserSettingsContainer)

GameUserSettings GameUserSettings::Clone() const {
    GameUserSettings clone = *this;
    clone.hasUnsavedChanges = false;
    return clone;
}

void GameUserSettings::AfterRead() {
    const GameUserSettings defaults;
    for (float GameUserSettings::* volume :
         {&GameUserSettings::musicVolume, &GameUserSettings::effectVolume, &GameUserSettings::ostVolume,
          &GameUserSettings::rumbleStrength}) {
        // NaN isn't less than 0, so it needs the isfinite test. Only the bad value is reset: a
        // musicVolume of -1 becomes 0.7.
        if (!std::isfinite(this->*volume) || this->*volume < 0) this->*volume = defaults.*volume;
    }
}

}  // namespace quib
