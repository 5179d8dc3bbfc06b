/*
 * Moves on to the next available language, from the last back to the first, and stores its code in
 * the settings.
 */
#include "game/save/LanguageSwitcher.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/ui/AuthoredCall.h"
#include "game/save/SettingsKeeper.h"

namespace quib {

REGISTER_COMPONENT(LanguageSwitcher)
REGISTER_CALL(LanguageSwitcher, SwitchLanguage)

void LanguageSwitcher::SwitchLanguage() {
    auto& locales = World::Current().Part<Locales>();
    const std::vector<Ref<Locale>>& available = locales.Available();
    const auto selected = std::ranges::find(available, Ref(locales.Selected()));
    // Also covers an empty list, for which the lookup of the first language below would be
    // invalid.
    if (selected == available.end()) return;
    Locale& next = **(selected + 1 == available.end() ? available.begin() : selected + 1);
    locales.Select(next);
    // Without settings the language still changes, but isn't stored.
    if (GameUserSettings* settings = SettingsKeeper::Current().UserSettings())
        settings->SetLocale(next.Code());
}

}  // namespace quib
