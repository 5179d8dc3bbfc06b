/*
 * Passes achievement calls on to the registered stores. Both Achieved overloads go through
 * NotifyEach, which looks up the name for each store; a report skipped during loading isn't kept
 * for later. The achievements screen is opened by one store, while a reset goes to each store that
 * supports it.
 */
#include "game/platform/Achievements.h"

#include <algorithm>

#include "engine/log/Log.h"

namespace quib {

template <class Callback>
void Achievements::NotifyEach(const AchievementId& id, Callback callback) {
    Check(!id.identifier.empty(), "Achievements.Achieve: An achievement needs a name");
    if (!CheckHasBackendOrWarn()) return;
    for (AchievementsBackend* backend : AllBackends()) {
        if (backend->IsLoaded())
            callback(*backend, id.GetIdentifierFor(*backend));
        else
            LogWarning("Achievements.Achieve: Cannot report '{0}' to '{1}', backend still loading",
                       id.identifier, backend->Identifier());
    }
}

void Achievements::Achieved(const AchievementId& id) {
    NotifyEach(id, [](AchievementsBackend& backend, const std::string& name) { backend.Achieved(name); });
}

void Achievements::Achieved(const AchievementId& id, int current, int target) {
    // Zero progress passes, and so does a count beyond the target, such as 120 of 100. Only a
    // negative count or a target below 1 fails.
    Check(current >= 0 && target > 0, "Achievements.Achieve: {0} of {1} is no progress", current, target);
    NotifyEach(id, [&](AchievementsBackend& backend, const std::string& name) {
        backend.Achieved(name, current, target);
    });
}

bool Achievements::CanShowAchievements() const {
    return std::ranges::any_of(AllBackends(), &AchievementsBackend::CanShowAchievements);
}

void Achievements::ShowAchievements() {
    if (!CheckHasBackendOrWarn()) return;
    // The named list outlives the iterator that find_if returns below.
    const auto backends = AllBackends();
    const auto count = std::ranges::count_if(backends, &AchievementsBackend::CanShowAchievements);
    if (!Check(count > 0, "Achievements.ShowAchievements: No registered backend can show achievements"))
        return;
    // The first one is the first in the list; Priority isn't consulted.
    if (count > 1)
        LogWarning(
            "Achievements.ShowAchievements: Multiple services can show achievements, will use the first one");
    (*std::ranges::find_if(backends, &AchievementsBackend::CanShowAchievements))->ShowAchievements();
}

bool Achievements::CanResetAchievements() const {
    return std::ranges::any_of(AllBackends(), &AchievementsBackend::CanResetAchievements);
}

void Achievements::ResetAchievements() {
    if (!CheckHasBackendOrWarn()) return;
    // No return is needed, as the loop then finds nothing to reset.
    if (!CanResetAchievements())
        LogWarning("Achievements.ResetAchievements: No registered backend can reset achievements");
    for (AchievementsBackend* backend : AllBackends())
        if (backend->CanResetAchievements()) backend->ResetAchievements();
}

}  // namespace quib
