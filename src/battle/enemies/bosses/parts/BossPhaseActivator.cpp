/*
 * Listens to the parent boss while enabled and sets each target active or inactive by his current
 * phase, until his hitpoints run out and all go off.
 */
#include "battle/enemies/bosses/parts/BossPhaseActivator.h"

#include <algorithm>

#include "battle/enemies/bosses/BossElement.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(BossPhaseActivator)

void BossPhaseActivator::OnEnabled() {
    auto* boss = targets.empty() ? nullptr : Owner().GetInParents<BossElement>();
    Check(boss || targets.empty(), "BossPhaseActivator: Not child of a boss element");
    if (!boss) return SetEnabled(false);
    WhileEnabled(boss->OnBossPhaseChanged, &BossPhaseActivator::PhaseChanged);
    if (boss->Hitpoints())
        WhileEnabled(boss->Hitpoints()->Container().OnHitpointsDepleted, &BossPhaseActivator::Beaten);
    // Applied at once, or the targets would keep their old state until the next change.
    PhaseChanged(*boss, boss->CurrentBossPhase());
}

void BossPhaseActivator::Beaten(const HitpointsDepletedEventArgs&) {
    for (const ActiveInPhase& entry : targets)
        if (entry.target) entry.target->SetActive(false);
}

void BossPhaseActivator::PhaseChanged(BossElement&, int phase) {
    for (const ActiveInPhase& entry : targets)
        if (entry.target)
            entry.target->SetActive(std::ranges::any_of(targets, [&](const ActiveInPhase& other) {
                // A target listed for 2 and 0 stays on in phase 2, though its entry for 0 doesn't
                // match.
                return other.target == entry.target && other.activeInPhase == phase;
            }));
}

}  // namespace quib
