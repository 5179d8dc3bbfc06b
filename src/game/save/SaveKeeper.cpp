/*
 * Keeps the running save in step with its copies in one or more storages. Load reads the copies,
 * merges those that arrive in time and notifies listeners; afterwards Update retries failed reads
 * and merges late copies, copies changed elsewhere and saves of another running game. A copy is
 * read by a task, used up once by Take and then marked as merged. Write only touches merged
 * copies, so progress that hasn't been read yet isn't overwritten.
 */
#include "game/save/SaveKeeper.h"

#include <algorithm>

#include "engine/basics/Time.h"
#include "engine/data/Preferences.h"
#include "engine/log/Log.h"
#include "game/catalog/Catalog.h"
#include "game/catalog/GameSettings.h"
#include "game/platform/Platformer.h"
#include "game/platform/Storage.h"
#include "game/save/AutoSave.h"
#include "game/save/StoredRecord.h"

namespace quib {

static const std::string key = "SaveData";
/// The last copy that could be read, in case the current one is found damaged.
static const std::string previousKey = "SaveData.previous";
/// Seconds to wait at the start of the game. Copies that arrive later are merged then.
static constexpr double longestWait = 3;
// Pause before a copy that failed to load is read again.
static constexpr double retrySeconds = 30;

static double Now() {
    return World::Current().time.Exact(Clock::Real);
}

SaveKeeper::SaveKeeper() {
    World::Current().Part<AutoSave>();
    World::Current().Part<Preferences>().OnChangedExternally.Subscribe(this, &SaveKeeper::OtherGameSaved);
}

Routine SaveKeeper::Load() {
    Storage* storage = Platformer::Current().GetService<Storage>();
    // Has to come before Unload, after which WriteIfNeeded would find no loaded save and do
    // nothing.
    WriteIfNeeded();
    Unload();
    isAbandoned = false;
    copies.clear();
    if (Check(storage, "GameManager: There is no storage to load the saved game from")) {
        LogInfo("GameManager: Loading save data from {0}",
                storage->ActiveBackend() ? storage->ActiveBackend()->Identifier() : "");
        // Load can run again, so the old subscription is removed first to avoid being called
        // twice.
        storage->OnKeysChangedExternally.Unsubscribe(this, &SaveKeeper::KeysChanged);
        storage->OnKeysChangedExternally.Subscribe(this, &SaveKeeper::KeysChanged);
        ReadCopies();
    }
    const double start = Now();
    // A copy that takes longer keeps its task, and MergeLateCopies picks it up later.
    while (IsReading() && Now() - start < longestWait)
        co_await NextFrame();

    GameSave loaded;
    bool isNew = true;
    for (Copy& copy : copies) {
        std::optional<GameSave> stored = Take(copy);
        if (!stored) continue;
        isNew = false;
        if (&copy == &copies.front()) {
            loaded = std::move(*stored);
        } else {
            LogInfo("GameManager: Merging save from {0}", copy.backend->Identifier());
            // What is loaded so far goes first and wins contradictions. If the front copy gave
            // nothing, this merges into an empty save.
            loaded = GameSave::Merge(loaded, *stored);
        }
    }
    if (isNew) LogInfo("GameManager: There is no saved game yet");
    // Comes before NotifyLoaded, so listeners see the save with its wins completed.
    Adopt(std::move(loaded));
    NotifyLoaded();
}

/// Completes the wins of a save, wherever it came from, and makes it the current one.
void SaveKeeper::Adopt(GameSave save) {
    save.CompleteWins();
    Replace(std::move(save));
}

/// The active storage comes first, so its copy wins where copies contradict each other.
void SaveKeeper::FindCopies(const Storage& storage) {
    const auto backends = storage.AllBackends();
    std::erase_if(copies, [&](const Copy& copy) {
        return std::ranges::find(backends, copy.backend.Get()) == backends.end();
    });
    for (StorageBackend* backend : backends) {
        bool isKnown = std::ranges::any_of(copies, [&](const Copy& copy) { return copy.backend == backend; });
        // A backend that isn't loaded yet is left out for now. ReadCopies searches again with each
        // Update, so it can join later.
        if (isKnown || !backend->IsLoaded()) continue;
        copies.insert(backend == storage.ActiveBackend() ? copies.begin() : copies.end(), Copy{backend});
    }
}

void SaveKeeper::ReadCopies() {
    const Storage* storage = Platformer::Current().GetService<Storage>();
    if (!storage) return;
    FindCopies(*storage);
    // Skips copies that are merged, being read or still in their pause after a failure.
    for (Copy& copy : copies)
        if (!copy.isMerged && !copy.reading && Now() >= copy.readAgainAt)
            copy.reading = copy.backend->Load(key);
}

bool SaveKeeper::IsReading() const {
    return std::ranges::any_of(copies,
                               [](const Copy& copy) { return copy.reading && !copy.reading->IsOver(); });
}

/// Null if the copy hasn't arrived yet or is empty.
std::optional<GameSave> SaveKeeper::Take(Copy& copy) {
    if (!copy.backend || !copy.reading || !copy.reading->IsOver()) return std::nullopt;
    // Removing the task makes sure that its result is used once, and lets ReadCopies start another
    // one after a failure.
    const auto reading = std::exchange(copy.reading, nullptr);
    if (reading->HasFailed()) {
        LogWarning("GameManager: The save data of {0} can't be read now: {1}", copy.backend->Identifier(),
                   reading->Text());
        // isMerged stays false here, so Write leaves this storage alone until it could be read.
        copy.readAgainAt = Now() + retrySeconds;
        return std::nullopt;
    }
    // Set for an empty copy too: it holds nothing that could be lost, so Write may fill it.
    copy.isMerged = true;
    if (reading->Text().empty()) return std::nullopt;
    if (dynamic_cast<PrefsStorage*>(copy.backend.Get())) return ReadLocal(reading->Text());
    GameSave save;
    if (ReadStored(AsRecord(save), reading->Text(), key + " of " + copy.backend->Identifier()) !=
        ReadResult::All)
        save.SetHasUnsavedChanges(true);  // so that it gets replaced by a valid one
    return save;
}

// Text that is understood in part is used as far as it goes. The previous copy only steps in if
// nothing could be read.
std::optional<GameSave> SaveKeeper::ReadLocal(const std::string& text) {
    auto& preferences = World::Current().Part<Preferences>();
    GameSave save;
    const ReadResult understood = ReadStored(AsRecord(save), text, key);
    if (understood == ReadResult::All) {
        // Only text that was understood completely gets here, so damaged data never replaces the
        // previous copy.
        preferences.Set(previousKey, text);
        return save;
    }
    if (understood == ReadResult::Nothing) {
        const std::string& previous = preferences.Get(previousKey);
        const bool hasPrevious = !previous.empty() && FromJson(save, previous, previousKey);
        LogWarning(hasPrevious
                       ? "GameManager: The player goes on with the saved game of an earlier start"
                       : "GameManager: There is no earlier saved game either, the player begins anew");
    }
    // Makes the next write replace the damaged text.
    save.SetHasUnsavedChanges(true);
    return save;
}

void SaveKeeper::Update() {
    // Comes before the return, so that a failed write is noticed even when nothing may be merged.
    CheckWriting();
    if (!IsLoaded() || isAbandoned || record.ReadOnly()) return;
    ReadCopies();
    MergeLateCopies();
    MergeOtherGame();
}

/// Our save is about to overwrite the other instance's. Merge the two in the preferences first, so that the
/// file always contains both. The running game takes over the changes in its next frame.
void SaveKeeper::OtherGameSaved(const std::string& changedKey, const std::string& text) {
    if (changedKey != key) return;
    auto& preferences = World::Current().Part<Preferences>();
    GameSave ours, theirs;
    ReadStored(AsRecord(theirs), text, key + " of another game");
    // Our save goes first and wins contradictions. If ours is missing or unreadable, the
    // preferences stay as they are.
    if (!preferences.Get(key).empty() && FromJson(ours, preferences.Get(key), key))
        preferences.Set(key, ToJson(GameSave::Merge(ours, theirs)));
    otherGame = std::move(theirs);
}

void SaveKeeper::MergeOtherGame() {
    if (!otherGame) return;
    LogInfo("GameManager: Merging save from another game that runs here");
    GameSave united = GameSave::Merge(record, *std::exchange(otherGame, std::nullopt));
    // Merge marks its result as changed, so the record's own flag is put back. This happens before
    // Adopt, because CompleteWins may add something and set the flag again.
    united.SetHasUnsavedChanges(record.HasUnsavedChanges());
    Adopt(std::move(united));
    NotifyLoaded();
}

void SaveKeeper::MergeLateCopies() {
    for (Copy& copy : copies) {
        std::optional<GameSave> stored = Take(copy);
        if (!stored) continue;
        LogInfo("GameManager: Merging save from {0}", copy.backend->Identifier());
        // If another device has just written this copy and it is complete, there is no need to write it back.
        const bool isNews = std::exchange(copy.hasChangedExternally, false);
        // With the stored copy first, its values and the order of its lists stay, so the texts
        // only differ if the record adds something. If the copy has levels A and B completed and
        // the record only A, nothing is lacking.
        const bool lacksNothing = ToJson(GameSave::Merge(*stored, record)) == ToJson(*stored);
        // Writing is spared only if the record was saved, the copy was intact and changed from
        // outside, and it lacks nothing.
        const bool mustBeWritten =
            record.HasUnsavedChanges() || stored->HasUnsavedChanges() || !isNews || !lacksNothing;
        // Now the record goes first, so the running game wins contradictions.
        GameSave united = GameSave::Merge(record, *stored);
        united.SetHasUnsavedChanges(mustBeWritten);
        Adopt(std::move(united));
        // Merges one copy per call; the next Update takes the next one.
        return NotifyLoaded();  // a listener may change the copies
    }
}

void SaveKeeper::KeysChanged(const std::vector<std::string>& keys) {
    if (!IsLoaded()) return;
    // An empty list is treated as if the save were among the changed keys.
    if (!keys.empty() && std::ranges::find(keys, key) == keys.end()) {
        std::string names;
        for (const std::string& one : keys)
            names += (names.empty() ? "" : ", ") + one;
        return LogInfo("GameManager.KeyChangedExternally: Unrelated keys changed: {0}", names);
    }
    const Storage* storage = Platformer::Current().GetService<Storage>();
    // Resetting the active storage's copy drops isMerged and any read under way. The next Update
    // reads it anew, and until it is merged, Write doesn't overwrite it.
    for (Copy& copy : copies)
        if (copy.backend == storage->ActiveBackend())
            copy = {.backend = copy.backend, .hasChangedExternally = true};
}

void SaveKeeper::Write() {
    if (!Check(IsLoaded(), "GameManager: There is no saved game to write yet")) return;
    if (isAbandoned) return;
    if (record.ReadOnly()) return LogWarning("Using save template, changes won't be saved.");
    const std::string text = ToJson(record);
    for (const Copy& copy : copies) {
        // An unmerged copy may hold progress that the record lacks.
        if (!copy.isMerged || !copy.backend) continue;
        std::shared_ptr<PlatformTask> writing = copy.backend->Save(key, text);
        // Only the local copy decides whether the game counts as saved, since a store may be unreachable for
        // days.
        if (dynamic_cast<PrefsStorage*>(copy.backend.Get()) || copies.size() == 1)
            FollowWriting(std::move(writing));
        else
            LogInfo("GameManager: Saving data to {0}", copy.backend->Identifier());
    }
}

// True means that Write was called, not that the writing has succeeded.
bool SaveKeeper::WriteIfNeeded() {
    if (!IsLoaded() || isAbandoned || !record.HasUnsavedChanges() || record.ReadOnly()) return false;
    Write();
    return true;
}

void SaveKeeper::Overwrite(const GameSave& save) {
    // Searches again, so that storages loaded in the meantime are overwritten too.
    if (const Storage* storage = Platformer::Current().GetService<Storage>()) FindCopies(*storage);
    for (Copy& copy : copies)
        copy = {.backend = copy.backend, .isMerged = true};  // so that its old contents aren't merged again
    // Doesn't go through Adopt, so the given save is taken as it is, without completing its wins.
    Replace(save);
    // Has to follow Replace, which brings along the flag of the given save.
    record.SetHasUnsavedChanges(true);
    Write();
    NotifyLoaded();
}

// Index 0 isn't enough: a tutorial level after the first has to be unlocked. positionOfAll passes
// as well.
bool SaveKeeper::CanContinue() const {
    return IsLoaded() &&
           record.GetLastLevelWithState(std::string(GameSave::Tutorial), GameSave::LevelState::Unlocked) > 0;
}

}  // namespace quib
