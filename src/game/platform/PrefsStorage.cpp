/*
 * Keeps texts in the preferences and reports when they are written. Save files a task under the
 * number of the flush it starts, and FinishSave ends the task with that number; a task from Load
 * is over at once.
 */
#include "game/platform/PrefsStorage.h"

#include "engine/data/Preferences.h"

namespace quib {

static Preferences& Prefs() {
    return World::Current().Part<Preferences>();
}

PrefsStorage::PrefsStorage() {
    Prefs().OnFlushed.Subscribe(this, &PrefsStorage::FinishSave);
}

std::shared_ptr<PlatformTask> PrefsStorage::Save(const std::string& key, std::string data) {
    // Must precede the flush, so that the flush can include the new text.
    Prefs().Set(key, std::move(data));
    return saving[Prefs().StartFlush()] = std::make_shared<PlatformTask>();
}

void PrefsStorage::FinishSave(int number, bool isWritten) {
    // Taken out of the map before the task ends, so that code which reacts by saving again finds
    // no stale entry.
    auto save = saving.extract(number);
    if (!save) return;  // some other code started this flush
    isWritten ? save.mapped()->Succeed() : save.mapped()->Fail("The preferences can't be written");
}

std::shared_ptr<PlatformTask> PrefsStorage::Load(const std::string& key) {
    return PlatformTask::Done(Prefs().Get(key));
}

void PrefsStorage::Remove(const std::string& key) {
    Prefs().Remove(key);
}

void PrefsStorage::Flush() {
    Prefs().Flush();
}

}  // namespace quib
