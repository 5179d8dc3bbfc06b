/*
 * Selects the language that follows the current one among those available, and goes round at the
 * end.
 */
#include "app/playground/LanguageButton.h"

#include <algorithm>

#include "engine/data/Describe.h"
#include "engine/locales/Locales.h"
#include "engine/ui/AuthoredCall.h"

namespace quib {

using namespace engine;

REGISTER_COMPONENT(LanguageButton)
REGISTER_CALL(LanguageButton, NextLanguage)

void LanguageButton::NextLanguage() {
    auto& locales = World::Current().Part<Locales>();
    const auto& all = locales.Available();
    auto selected = std::find(all.begin(), all.end(), locales.Selected());
    // If the selected language isn't in the list, or the list is empty, nothing changes.
    if (selected == all.end()) return;
    locales.Select(**(selected + 1 == all.end() ? all.begin() : selected + 1));
}

}  // namespace quib
