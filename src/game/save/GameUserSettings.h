#pragma once

#include <string>

#include "engine/data/Asset.h"
#include "game/catalog/InputType.h"

namespace quib {

/// The player's choices in the options. Stored only on this device.
class GameUserSettings {
public:
    // Volumes go from 0 to 1.
    float MusicVolume() const { return musicVolume; }
    void SetMusicVolume(float value) { Set(musicVolume, value); }
    float EffectVolume() const { return effectVolume; }
    void SetEffectVolume(float value) { Set(effectVolume, value); }
    /// For the soundtrack player in the phone.
    float OSTVolume() const { return ostVolume; }
    void SetOSTVolume(float value) { Set(ostVolume, value); }
    /// A factor.
    float RumbleStrength() const { return rumbleStrength; }
    void SetRumbleStrength(float value) { Set(rumbleStrength, value); }
    /// Language code; empty for the system's language.
    const std::string& Locale() const { return locale; }
    void SetLocale(const std::string& value) { Set(locale, value); }
    /// The input type chosen for the tutorial.
    InputType PreferredInputType() const { return preferredInputType; }
    void SetPreferredInputType(InputType value) { Set(preferredInputType, value); }

    bool HasUnsavedChanges() const { return hasUnsavedChanges; }
    void SetHasUnsavedChanges(bool value) { hasUnsavedChanges = value; }
    /// The copy counts as unchanged.
    GameUserSettings Clone() const;

    /// Repairs values that no menu can have set.
    void AfterRead();

private:
    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        hasUnsavedChanges = true;
    }

    float musicVolume = 0.7f;
    float effectVolume = 1;
    float ostVolume = 0.7f;
    float rumbleStrength = 1;
    std::string locale;
    InputType preferredInputType = InputType::Undefined;

    bool hasUnsavedChanges = false;

    BOOST_DESCRIBE_CLASS(GameUserSettings, (), (), (),
                         (musicVolume, effectVolume, ostVolume, rumbleStrength, locale, preferredInputType))
};

/// Prepared settings. The game ships with none.
class GameUserSettingsContainer : public Asset {
public:
    GameUserSettings settings;

private:
    BOOST_DESCRIBE_CLASS(GameUserSettingsContainer, (Asset), (settings), (), ())
};

}  // namespace quib
