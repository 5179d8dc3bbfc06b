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

/// Keeps the saved game, in memory and on every storage of the platform. All code asks for it here.
///
/// Each storage has a copy of its own, and they may differ: the player has played on another device, or was
/// offline. So a copy is first put together with the game at hand, however late it comes, and only then
/// written over.
class SaveKeeper : public RecordKeeper<GameSave> {
public:
    SaveKeeper();

    static SaveKeeper& Current() { return World::Current().Part<SaveKeeper>(); }

    /// None before it is loaded. May be kept.
    GameSave* Save() { return IsLoaded() ? &record : nullptr; }

    /// Ends with a saved game in any case; with a new one if there is none, or none that can be read.
    Routine Load();

    void Write();
    /// Says whether there was something to write.
    bool WriteIfNeeded();

    /// The storages belong to another player from now on: nothing of this one's is written or read any more,
    /// until the game is loaded again.
    void Abandon() { isAbandoned = true; }

    /// A new game.
    void Reset() { Overwrite(GameSave()); }
    /// A prepared one.
    void Overwrite(const GameSave& save);

    bool HasUnsavedWins() const { return IsLoaded() && record.HasUnsavedWins(); }

    /// The player has got beyond the first level.
    bool CanContinue() const;

    /// A part of each frame: takes up copies that come late.
    void Update();

private:
    struct Copy {
        Ref<StorageBackend> backend;
        std::shared_ptr<PlatformTask> reading = nullptr;
        double readAgainAt = 0;
        bool isUnited = false;           // what is in it is in our record, too
        bool hasChangedOutside = false;  // then it needn't be written
    };

    void Adopt(GameSave save);
    void FindCopies(const Storage& storage);
    void ReadCopies();
    bool IsReading() const;
    std::optional<GameSave> Take(Copy& copy);
    std::optional<GameSave> ReadLocal(const std::string& text);
    void UniteLateCopies();
    void KeysChanged(const std::vector<std::string>& keys);
    void HearOfOtherGame(const std::string& changedKey, const std::string& text);
    void UniteWithOtherGame();

    std::vector<Copy> copies;
    bool isAbandoned = false;
    std::optional<GameSave> otherGame;  // what the player has saved in a second one that runs here
};

}  // namespace quib
