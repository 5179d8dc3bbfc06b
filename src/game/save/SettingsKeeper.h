#pragma once

#include "engine/routines/Routine.h"
#include "game/save/GameUserSettings.h"
#include "game/save/RecordKeeper.h"
#include "presentation/audio/AudioManager.h"

namespace quib {

class StorageBackend;

/// Keeps the player's settings on this device. Subscribe to OnLoaded if you need a setting from the start.
/// Like SaveKeeper, it appears in the log as GameManager.
class SettingsKeeper : public RecordKeeper<GameUserSettings> {
public:
    SettingsKeeper();

    static SettingsKeeper& Current() { return World::Current().Part<SettingsKeeper>(); }

    /// Null before they are loaded. The pointer stays valid.
    GameUserSettings* UserSettings() { return IsLoaded() ? &record : nullptr; }

    /// For the splash, which is heard before the settings are loaded.
    void ApplyStoredVolumes();

    /// Always ends with settings, and applies the player's volumes and language.
    Routine Load();

    void Write();
    /// Returns whether there was something to write.
    bool WriteIfNeeded();

    /// Called every frame.
    void Update() { CheckWriting(); }

private:
    static StorageBackend* Home();
    void ApplyLocale() const;
    void ApplyVolumes();
    void VolumeChanged(AudioManager::VolumeChannel channel, float volume);
};

}  // namespace quib
