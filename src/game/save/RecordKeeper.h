#pragma once

#include <memory>

#include "engine/frame/Raise.h"
#include "engine/frame/World.h"
#include "game/platform/PlatformTask.h"

namespace quib {

/// Holds a record of the player that is loaded while the game is already running, and notifies listeners.
/// Common base of the keepers of the saved game and of the settings.
template <class Record>
class RecordKeeper : public WorldPart {
public:
    Multicast<Record&> OnPrepare;  // raised first, whenever the record was loaded or replaced
    Multicast<Record&> OnLoaded;   // raised second

    /// Calls the method once: immediately if the record is loaded, or else after the two events above.
    template <class Target, class Class>
    void OnReady(Target* object, void (Class::*method)(Record&)) {
        if (isLoaded)
            (object->*method)(record);
        else
            waiting->Subscribe(object, method);
    }
    /// Cancels a pending OnReady.
    template <class Target, class Class>
    void CancelReady(Target* object, void (Class::*method)(Record&)) {
        waiting->Unsubscribe(object, method);
    }

    bool IsLoaded() const { return isLoaded; }

protected:
    void Replace(Record value) {
        record = std::move(value);
        isLoaded = true;
    }
    /// Called when the game returns to its start, perhaps with another player.
    void Unload() { isLoaded = false; }
    void NotifyLoaded() {
        Raise(OnPrepare, "OnPrepare", record);
        Raise(OnLoaded, "OnLoaded", record);
        const auto called = std::exchange(waiting, std::make_unique<Multicast<Record&>>());
        Raise(*called, "OnReady", record);
    }

    /// Marks the record as saved; if the task fails, marks it as changed again.
    void FollowWriting(std::shared_ptr<PlatformTask> task) {
        record.SetHasUnsavedChanges(false);
        writing = std::move(task);
    }
    void CheckWriting() {
        if (!writing || !writing->IsOver()) return;
        if (writing->HasFailed()) record.SetHasUnsavedChanges(true);
        writing = nullptr;
    }

    /// Never moves: pointers to it stay valid when its contents are replaced.
    Record record;

private:
    bool isLoaded = false;
    std::unique_ptr<Multicast<Record&>> waiting = std::make_unique<Multicast<Record&>>();
    std::shared_ptr<PlatformTask> writing;
};

}  // namespace quib
