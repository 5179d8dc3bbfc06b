#pragma once

#include "game/platform/PlatformService.h"

namespace quib {

class LanguageBackend : public virtual PlatformBackend {
public:
    /// A code such as "ja".
    virtual std::string GetDefaultLanguage() const = 0;
};

/// The language of the player's system.
class SystemLanguageSource : public Tracked, public LanguageBackend {
public:
    std::string Identifier() const override { return "SystemLanguageSource"; }
    std::string GetDefaultLanguage() const override;
};

/// The language suggested by the platform. A store may know better than the system.
class Language : public PlatformServiceOf<LanguageBackend> {
public:
    Language() { TryRegisterBackend(system); }

    std::string Identifier() const override { return "Language"; }

    /// Logs a warning and returns an empty string if it is unknown.
    std::string GetDefaultLanguage() const;

private:
    SystemLanguageSource system;
};

}  // namespace quib
