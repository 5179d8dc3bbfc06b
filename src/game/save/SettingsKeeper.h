#pragma once

#include "engine/routines/Routine.h"
#include "game/save/GameUserSettings.h"
#include "game/save/RecordKeeper.h"
#include "presentation/audio/AudioManager.h"

namespace quib {

class StorageBackend;

/// Keeps the player's settings on this device. Listen to OnLoaded if you need one from the start. The log
/// names it GameManager, and the SaveKeeper, too.
class SettingsKeeper : public RecordKeeper<GameUserSettings> {
public:
    SettingsKeeper();

    static SettingsKeeper& Current() { return World::Current().Part<SettingsKeeper>(); }

    /// None before they are loaded. May be kept.
    GameUserSettings* UserSettings() { return IsLoaded() ? &record : nullptr; }

    /// Ends with settings in any case, and with the game as loud and in the language as the player wants it.
    Routine Load();

    void Write();
    /// Says whether there was something to write.
    bool WriteIfNeeded();

    /// A part of each frame.
    void Update() { CheckWriting(); }

private:
    static StorageBackend* Home();
    void ApplyLocale() const;
    void ApplyVolumes();
    void VolumeChanged(AudioManager::VolumeChannel channel, float volume);
};

}  // namespace quib
