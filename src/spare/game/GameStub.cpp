/*
 * Sends a screen event and then a completion event to the tracker on the first frame, or nothing
 * if there is no tracker instance.
 */
#include "spare/game/GameStub.h"

#include "engine/data/Describe.h"
#include "game/analytics/TrackerAPI.h"

namespace quib {

REGISTER_COMPONENT(GameStub)

void GameStub::OnFirstFrame() {
    TrackerAPI* tracker = TrackerAPI::Instance();
    if (!tracker) return;
    tracker->Screen(TrackerAPI::Actions::GameOnboarding);
    tracker->Track(TrackerAPI::Actions::GameCompleted,
                   {{tracker->metaDataKeys[TrackerAPI::MetaDataKeyNames::PackageName], ""}});
}

}  // namespace quib
