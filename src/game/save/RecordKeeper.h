#pragma once

#include <memory>

#include "engine/frame/Raise.h"
#include "engine/frame/World.h"
#include "game/platform/PlatformTask.h"

namespace quib {

/// Holds a record of the player's that arrives while the game already runs, and tells whatever waits for it.
/// The common part of the keepers of the saved game and of the settings.
template <class Record>
class RecordKeeper : public WorldPart {
public:
    Multicast<Record&> OnPrepare;  // first whenever it has been loaded or replaced
    Multicast<Record&> OnLoaded;   // next

    /// Calls back at once if it is there. Otherwise once, after the two events.
    template <class Target, class Class>
    void OnReady(Target* object, void (Class::*method)(Record&)) {
        if (isLoaded)
            (object->*method)(record);
        else
            waiting->Subscribe(object, method);
    }
    /// No longer waits.
    template <class Target, class Class>
    void RetireReady(Target* object, void (Class::*method)(Record&)) {
        waiting->Unsubscribe(object, method);
    }

    bool IsLoaded() const { return isLoaded; }

protected:
    void Replace(Record value) {
        record = std::move(value);
        isLoaded = true;
    }
    /// The game is back at its start, perhaps with another player.
    void Unload() { isLoaded = false; }
    void TellLoaded() {
        Raise(OnPrepare, "OnPrepare", record);
        Raise(OnLoaded, "OnLoaded", record);
        const auto called = std::exchange(waiting, std::make_unique<Multicast<Record&>>());
        Raise(*called, "OnReady", record);
    }

    /// Everything handed over counts as saved, unless the task fails.
    void FollowWriting(std::shared_ptr<PlatformTask> task) {
        record.SetHasUnsavedChanges(false);
        writing = std::move(task);
    }
    void CheckWriting() {
        if (!writing || !writing->IsOver()) return;
        if (writing->HasFailed()) record.SetHasUnsavedChanges(true);
        writing = nullptr;
    }

    /// It stays where it is as long as the game runs; only what is in it is replaced.
    Record record;

private:
    bool isLoaded = false;
    std::unique_ptr<Multicast<Record&>> waiting = std::make_unique<Multicast<Record&>>();
    std::shared_ptr<PlatformTask> writing;
};

}  // namespace quib
