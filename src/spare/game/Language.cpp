/*
 * Passes the question for the default language to the active backend; SystemLanguageSource, which
 * the constructor offers for registration, answers it from the system's locale.
 */
#include "spare/game/Language.h"

#include "engine/locales/Locales.h"
#include "engine/log/Log.h"

namespace quib {

std::string SystemLanguageSource::GetDefaultLanguage() const {
    return Locales::SystemLanguage();
}

std::string Language::GetDefaultLanguage() const {
    if (const LanguageBackend* backend = ActiveBackend()) return backend->GetDefaultLanguage();
    LogWarning("Language.GetDefaultLanguage: No backend registered to provide default language");
    return "";
}

}  // namespace quib
