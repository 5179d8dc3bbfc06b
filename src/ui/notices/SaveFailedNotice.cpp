/*
 * Waits for a failed write of the preferences, then shows a note once loading is over and hides it
 * after some time.
 */
#include "ui/notices/SaveFailedNotice.h"

#include "engine/data/Describe.h"
#include "engine/data/Preferences.h"
#include "engine/objects/Object.h"
#include "engine/routines/Waits.h"
#include "engine/ui/AuthoredCall.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(SaveFailedNotice)
REGISTER_CALL(SaveFailedNotice, Dismiss)

void SaveFailedNotice::OnEnabled() {
    WhileEnabled(World::Current().Part<Preferences>().OnFlushed, &SaveFailedNotice::Flushed);
}

void SaveFailedNotice::Flushed(int, bool isWritten) {
    // The flag is set only on a failure, because && skips the exchange after a successful write.
    // Later failures start nothing.
    if (!isWritten && !std::exchange(wasShown, true)) Start(ShowNotice());
}

Routine SaveFailedNotice::ShowNotice() {
    co_await Until([] { return !GameManager::Instance() || !GameManager::Instance()->IsLoading(); });
    note->SetActive(true);
    co_await Wait::ForUnscaledSeconds(seconds);
    Dismiss();
}

void SaveFailedNotice::Dismiss() {
    note->SetActive(false);
}

}  // namespace quib
