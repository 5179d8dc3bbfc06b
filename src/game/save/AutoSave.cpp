/*
 * Decides when the saved game and the settings are written. Update lets both keepers update, then
 * writes if the interval has passed or a win is unsaved. Losing focus or quitting ignores the
 * interval and also flushes the preferences.
 */
#include "game/save/AutoSave.h"

#include "engine/basics/Time.h"
#include "engine/data/Preferences.h"
#include "engine/frame/Application.h"
#include "game/save/SaveKeeper.h"
#include "game/save/SettingsKeeper.h"

namespace quib {

AutoSave::AutoSave() {
    World& world = World::Current();
    world.OnReadDevices.Subscribe(this, &AutoSave::Update);
    auto& application = world.Part<Application>();
    application.OnFocusChanged.Subscribe(this, &AutoSave::FocusChanged);
    application.OnQuitting.Subscribe(this, &AutoSave::WriteAtOnce);
}

void AutoSave::Update() {
    SaveKeeper::Current().Update();
    SettingsKeeper::Current().Update();
    const double now = World::Current().time.Exact(Clock::Unscaled);
    const bool isTime = now - lastTime >= minInterval || SaveKeeper::Current().HasUnsavedWins();
    // The interval restarts only after a real write. If nothing has changed for 30 seconds, the
    // next change is written in the same update that notices it.
    if (isTime && WriteIfNeeded()) lastTime = now;
}

bool AutoSave::WriteIfNeeded() {
    // Kept in a variable because both keepers must get their turn: a direct || would skip the
    // settings whenever the save was written.
    const bool hasWrittenSave = SaveKeeper::Current().WriteIfNeeded();
    return SettingsKeeper::Current().WriteIfNeeded() || hasWrittenSave;
}

void AutoSave::FocusChanged(bool hasFocus) {
    if (!hasFocus) WriteAtOnce();
}

/// Also finishes writes in progress: everything is on disk when this returns.
void AutoSave::WriteAtOnce() {
    SaveKeeper::Current().Update();
    WriteIfNeeded();
    World::Current().Part<Preferences>().Flush();
}

}  // namespace quib
