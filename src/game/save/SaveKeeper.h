#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/routines/Routine.h"
#include "game/save/GameSave.h"
#include "game/save/RecordKeeper.h"

namespace quib {

class PrefsStorage;
class Storage;
class StorageBackend;

/// Keeps the saved game in memory and in every storage of the platform. All code accesses it here.
///
/// Each storage has its own copy, and copies can differ if the player has used another device or was offline.
/// So every copy, however late it arrives, is merged into the current game before it is overwritten.
class SaveKeeper : public RecordKeeper<GameSave> {
public:
    SaveKeeper();

    static SaveKeeper& Current() { return World::Current().Part<SaveKeeper>(); }

    /// Null before it is loaded. The pointer stays valid.
    GameSave* Save() { return IsLoaded() ? &record : nullptr; }

    /// Always ends with a saved game, a new one if none can be read.
    Routine Load();

    void Write();
    /// Returns whether there was something to write.
    bool WriteIfNeeded();

    /// Stops reading and writing until the next Load, because the storages now belong to another player.
    void Abandon() { isAbandoned = true; }

    /// Starts a new game.
    void Reset() { Overwrite(GameSave()); }
    /// Replaces the saved game, for example by a prepared one.
    void Overwrite(const GameSave& save);

    bool HasUnsavedWins() const { return IsLoaded() && record.HasUnsavedWins(); }

    /// Whether the player has got beyond the first level.
    bool CanContinue() const;

    /// Called every frame. Merges copies that arrive late.
    void Update();

private:
    struct Copy {
        Ref<StorageBackend> backend;
        std::shared_ptr<PlatformTask> reading = nullptr;
        double readAgainAt = 0;
        bool isMerged = false;              // merged into our record
        bool hasChangedExternally = false;  // by another device, so it may not need writing
    };

    void Adopt(GameSave save);
    void FindCopies(const Storage& storage);
    void ReadCopies();
    bool IsReading() const;
    std::optional<GameSave> Take(Copy& copy);
    std::optional<GameSave> ReadLocal(const std::string& text);
    void MergeLateCopies();
    void KeysChanged(const std::vector<std::string>& keys);
    void OtherGameSaved(const std::string& changedKey, const std::string& text);
    void MergeOtherGame();

    std::vector<Copy> copies;
    bool isAbandoned = false;
    std::optional<GameSave> otherGame;  // saved by a second instance of the game on this machine
};

}  // namespace quib
