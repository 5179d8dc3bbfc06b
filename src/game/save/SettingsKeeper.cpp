/*
 * Reads the player's settings from a single storage, passes the volumes and the language to the
 * parts that use them, and writes the settings back when they have changed. Load fills the record,
 * applies it and only then notifies the listeners. From then on, volume changes reach the record
 * through VolumeChanged, and WriteIfNeeded sends it to the same storage that Load reads from.
 */
#include "game/save/SettingsKeeper.h"

#include "engine/basics/Time.h"
#include "engine/data/Preferences.h"
#include "engine/locales/Locales.h"
#include "engine/log/Log.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/AutoSave.h"
#include "game/save/StoredRecord.h"

namespace quib {

static const std::string settingsKey = "SettingsData";
// Load stops waiting for the storage after this time, so that a slow one can't hold it up for
// good.
static constexpr double settingsWait = 3;  // seconds

SettingsKeeper::SettingsKeeper() {
    World::Current().Part<AutoSave>();
}

/// The local preferences, or the active storage if there are none.
StorageBackend* SettingsKeeper::Home() {
    const Storage* storage = Platformer::Current().GetService<Storage>();
    if (!Check(storage, "GameManager: There is no storage for the user settings")) return nullptr;
    if (auto* preferences = storage->GetBackend<PrefsStorage>()) return preferences;
    return storage->ActiveBackend();
}

void SettingsKeeper::ApplyStoredVolumes() {
    // Once loaded, the record may hold newer changes, which the stored text must not overwrite.
    if (IsLoaded()) return;
    // This fills the record without announcing it as loaded, so Load still has to follow.
    FromJson(record, World::Current().Part<Preferences>().Get(settingsKey), settingsKey);
    ApplyVolumes();
}

Routine SettingsKeeper::Load() {
    // Must come before Unload, because it writes nothing when no settings are loaded, and Replace
    // below would then discard the changes.
    WriteIfNeeded();
    Unload();
    StorageBackend* home = Home();
    const std::shared_ptr<PlatformTask> reading = home ? home->Load(settingsKey) : PlatformTask::Done();
    const Time& time = World::Current().time;
    const double start = time.Exact(Clock::Real);
    while (!reading->IsOver() && time.Exact(Clock::Real) - start < settingsWait)
        co_await NextFrame();

    // Starts with the defaults. They remain if reading fails, if the text is empty, and for fields
    // that can't be read.
    GameUserSettings loaded;
    if (!reading->HasSucceeded())
        LogWarning("GameManager: The user settings can't be read: {0}", reading->Text());
    else if (!reading->Text().empty() &&
             ReadStored(AsRecord(loaded), reading->Text(), settingsKey) != ReadResult::All)
        loaded.SetHasUnsavedChanges(true);  // so that they get replaced by valid ones
    // The locale and the volumes are applied from the record, so it is replaced first. Listeners
    // come last and find both already applied.
    Replace(std::move(loaded));
    ApplyLocale();
    ApplyVolumes();
    NotifyLoaded();
}

void SettingsKeeper::ApplyLocale() const {
    if (record.Locale().empty()) return;
    auto& locales = World::Current().Part<Locales>();
    if (engine::Locale* locale = locales.Find(record.Locale()))
        locales.Select(*locale);
    else
        LogWarning("Could not find locale for '{0}' in save", record.Locale());
}

/// AudioManager holds the volumes while the game runs. Its changes are copied into the settings.
void SettingsKeeper::ApplyVolumes() {
    AudioManager& audio = *AudioManager::Instance();
    // Keeps the stored volumes from coming back through VolumeChanged as if the player had changed
    // them. It also prevents a second subscription, as this method runs for the splash and again
    // on each Load.
    audio.OnVolumeChanged.Unsubscribe(this, &SettingsKeeper::VolumeChanged);
    audio.SetVolume(AudioManager::VolumeChannel::Music, record.MusicVolume());
    audio.SetVolume(AudioManager::VolumeChannel::Effects, record.EffectVolume());
    audio.SetVolume(AudioManager::VolumeChannel::OST, record.OSTVolume());
    audio.OnVolumeChanged.Subscribe(this, &SettingsKeeper::VolumeChanged);
}

void SettingsKeeper::VolumeChanged(AudioManager::VolumeChannel channel, float volume) {
    switch (channel) {
        case AudioManager::VolumeChannel::Music: return record.SetMusicVolume(volume);
        case AudioManager::VolumeChannel::Effects: return record.SetEffectVolume(volume);
        case AudioManager::VolumeChannel::OST: return record.SetOSTVolume(volume);
        // This channel has no setting of its own, so its changes are not kept.
        case AudioManager::VolumeChannel::None: break;
    }
}

void SettingsKeeper::Write() {
    if (!Check(IsLoaded(), "GameManager: There are no user settings to write yet")) return;
    if (StorageBackend* home = Home()) FollowWriting(home->Save(settingsKey, ToJson(record)));
}

bool SettingsKeeper::WriteIfNeeded() {
    if (!IsLoaded() || !record.HasUnsavedChanges()) return false;
    Write();
    return true;
}

}  // namespace quib
