/*
 * Listens for preferences that could not be written and reports the first failure with a note that
 * hides itself.
 */
#include "ui/notices/UnsavedNotice.h"

#include "engine/data/Describe.h"
#include "engine/data/Preferences.h"
#include "engine/objects/Object.h"
#include "engine/routines/Waits.h"
#include "engine/ui/AuthoredCall.h"
#include "game/flow/GameManager.h"

namespace quib {

REGISTER_COMPONENT(UnsavedNotice)
REGISTER_CALL(UnsavedNotice, Dismiss)

void UnsavedNotice::OnEnabled() {
    WhileEnabled(World::Current().Part<Preferences>().OnFlushed, &UnsavedNotice::Flushed);
}

void UnsavedNotice::Flushed(int, bool isWritten) {
    // Successful writes leave wasTold alone, since && stops before the exchange.
    if (!isWritten && !std::exchange(wasTold, true)) Start(Tell());
}

Routine UnsavedNotice::Tell() {
    co_await Until([] { return !GameManager::Instance() || !GameManager::Instance()->IsLoading(); });
    note->SetActive(true);
    // Unscaled time lets the note disappear even while game time is paused.
    co_await Wait::ForUnscaledSeconds(seconds);
    Dismiss();
}

void UnsavedNotice::Dismiss() {
    note->SetActive(false);
}

}  // namespace quib
