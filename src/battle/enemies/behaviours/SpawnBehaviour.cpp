/*
 * Calls monsters in around a hurt one, a phase at a time. Use and DoTurn both ask NextPhase, which
 * compares the share of hitpoints with the phases and with lastSpawnedAt. That value is kept in
 * the element, and DoTurn lowers it so that no phase is called twice. Each reinforcement then has
 * a routine of its own, which waits, looks for a cell and spawns.
 */
#include "battle/enemies/behaviours/SpawnBehaviour.h"

#include <algorithm>

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/enemies/elements/SpawnAwake.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "core/random/Picks.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_ASSET(SpawnBehaviour)

static float ShareOfHitpoints(EnemyElement& element) {
    return float(element.Hitpoints()->Hitpoints()) / float(std::max(element.Hitpoints()->MaxHitpoints(), 1));
}

// With phases at 0.7 and 0.3, a last call at 1 and a share of 0.25, both fit and 0.3 wins.
// lastSpawnedAt then becomes 0.25, which rules out both, so the 0.7 phase is skipped.
const SpawnBehaviour::Phase* SpawnBehaviour::NextPhase(EnemyElement& element) const {
    const float share = ShareOfHitpoints(element);
    const Phase* next = nullptr;
    for (const Phase& phase : phases)
        if (share <= phase.maxHitpoints && phase.maxHitpoints < element.lastSpawnedAt &&
            (!next || phase.maxHitpoints < next->maxHitpoints))
            next = &phase;
    return next;
}

bool SpawnBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext&) {
    const Phase* next = element.Hitpoints() ? NextPhase(element) : nullptr;
    return next && !next->spawnElements.empty();
}

Routine SpawnBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext) {
    const Phase* phase = NextPhase(*element);
    if (!phase) co_return;
    // Must come after NextPhase, which would no longer find this phase.
    element->lastSpawnedAt = ShareOfHitpoints(*element);
    Component& shown = element->Animation() ? static_cast<Component&>(*element->Animation()) : *element;
    const EffectTiming timing = Dovarozuv::Perform(spawnEffect, shown);
    co_await UntilImpact(timing);
    // Started side by side, so their random delays overlap. The monster can be gone after the
    // effect, hence the check.
    for (const Ref<Tracked>& called : phase->spawnElements)
        if (element) element->Start(Spawn(element, called));
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

/// Looks for a cell only when the time has come, so that no two are meant for the same one.
Routine SpawnBehaviour::Spawn(Ref<EnemyElement> element, Ref<Tracked> templateOrGroup) const {
    if (randomSpawnDelay > 0) co_await Wait::ForSeconds(randomSpawnDelay * World::Current().random.Value());
    if (element->MainCell()) SpawnNear(*element, templateOrGroup.Get());
}

void SpawnBehaviour::SpawnNear(EnemyElement& element, Tracked* templateOrGroup) const {
    CellElement* original = CellElement::ToCellElement(templateOrGroup);
    if (!original) return;
    constexpr int maxTries = 100;
    const auto own = element.AllCells();
    // Each try takes a random cell of the monster and an offset from it. Cells off the grid, under
    // the monster itself or closed to the newcomer are drawn again; after 100 tries nothing is
    // spawned.
    for (int i = 0; i < maxTries; ++i) {
        const glm::ivec2 from = RandomElement(own)->coords;
        const glm::ivec2 offset = GridTraversal::RandomOffset(1, std::max(spawnDistance, 1));
        Cell* cell = element.CurrentGrid()->TryCellAt(from + offset);
        if (!cell || std::ranges::find(own, cell) != own.end() || !original->CanTraverseCell(*cell)) continue;
        SpawnAwake(*original, *cell, element, templateOrGroup);
        return;
    }
    LogWarning("{0}: Exhausted max tries trying to spawn monster.", element.Owner().Name());
}

}  // namespace quib
