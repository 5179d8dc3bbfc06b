// His attacks: all over the field while he is hidden, all around him while he is visible.
#include <algorithm>

#include "battle/enemies/bosses/duskvane/DuskvaneBossBehaviour.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/traversal/GridAreas.h"
#include "engine/basics/Random.h"
#include "engine/frame/World.h"

namespace quib {

// While hidden.

void DuskvaneBossBehaviour::Prepare(BossElement& boss, DuskvaneContext& context,
                                    const DuskvanePhase& phase) const {
    boss.marks.ClearMarks(MarkTag::Attack);
    Random& random = World::Current().random;
    // The loops below step by this side, so a size of zero or less becomes 1; a step of zero would
    // never end.
    const int side = std::max(attackPartitionSize, 1);
    std::vector<Cell*> struck;
    auto strikeAround = [&](const Cell& center) {
        // Ranges around neighbouring centers overlap. Each enabled cell enters the list once, so
        // it is marked once and later struck once.
        for (Cell* cell : GridTraversal::IterateCellsWithinRange(center, phase.attackSize))
            if (cell->enabled && std::ranges::find(struck, cell) == struck.end()) struck.push_back(cell);
    };
    // Squares start at the minimum and advance by the side, so the last one may reach past the
    // maximum: from 0 to 5 with a side of 4 they start at 0 and 4, and the second extends to 7.
    for (int x = attackAreaMin.x; x <= attackAreaMax.x; x += side)
        for (int y = attackAreaMin.y; y <= attackAreaMax.y; y += side)
            for (int i = 0; i < phase.attacksPerPartition; ++i) {
                const int column = x + random.Range(0, side);
                const int row = y + random.Range(0, side);
                // A center outside the grid is dropped and not drawn again, so a square at the
                // edge may get fewer strikes.
                if (const Cell* center = boss.CurrentGrid()->TryCellAt({column, row})) strikeAround(*center);
            }
    // Attack reads this list on his next turn, so it has to hold the same cells as the marks.
    context.attackLocations.assign(struck.begin(), struck.end());
    BossActions::MarkCells(boss, struck, {attackDamage, attackDamageType});
}

/// Spreads outwards from him. With a short stagger, several cells are struck per frame.
Routine DuskvaneBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<DuskvaneContext> context) {
    constexpr float tooShortToWait = 0.02f;  // seconds
    boss->marks.ClearMarks(MarkTag::Attack);
    std::vector<Ref<Cell>> locations = context->attackLocations;
    std::ranges::stable_sort(locations, {}, [&](const Ref<Cell>& cell) {
        return GridTraversal::ManhattanDistance(cell->coords, boss->MainCell()->coords);
    });
    float delay = 0;
    for (const Ref<Cell>& cell : locations) {
        boss->Start(
            BossActions::StrikeCellLater(boss, cell, 0, &attackEffect, {attackDamage, attackDamageType}));
        // Delays add up until they are worth a wait. With 0.008 s per cell the sum is 0.008,
        // 0.016, then 0.024, so he waits 0.024 s after every third cell and starts again from
        // zero.
        delay += attackStagger.Random();
        if (delay > tooShortToWait) co_await Wait::ForSeconds(std::exchange(delay, 0));
    }
}

// While visible.

void DuskvaneBossBehaviour::PrepareCounter(BossElement& boss) const {
    boss.marks.ClearMarks(MarkTag::Attack);
    if (boss.Animation()) boss.Animation()->ChangeIdle(AnimationType::AttackIdle);
    BossActions::MarkCells(boss, GridTraversal::IterateCellsWithinRange(*boss.MainCell(), counterSize),
                           {counterDamage, counterDamageType});
}

Routine DuskvaneBossBehaviour::AttackCounter(Ref<BossElement> boss) {
    boss->marks.ClearMarks(MarkTag::Attack);
    if (boss->Animation()) boss->Animation()->ResetIdle();
    const EffectTiming timing = BossActions::Perform(*boss, counter);
    co_await UntilImpact(timing);
    // The rings run beside this routine, which waits just for the rest of the clip. They may still
    // be spreading when the caller goes on to hide him.
    boss->Start(AttackCounterCoroutine(boss));
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

// Marks and strikes within a single turn, with a second to see the marks. After Dizzy the same two
// halves fall on separate turns.
Routine DuskvaneBossBehaviour::CounterAtOnce(Ref<BossElement> boss) {
    constexpr float warning = 1;  // seconds
    PrepareCounter(*boss);
    co_await NextFrame();
    co_await Wait::ForSeconds(warning);
    co_await AttackCounter(boss);
}

Routine DuskvaneBossBehaviour::AttackCounterCoroutine(Ref<BossElement> boss) {
    const Cell& center = *boss->MainCell();
    // Collected before the first wait, so the rings stay around this cell even if he leaves it
    // meanwhile.
    const auto rings =
        BossActions::Rings(GridTraversal::IterateCellsWithinRange(center, counterSize), center.coords);
    for (const auto& ring : rings) {
        for (const Ref<Cell>& cell : ring)
            boss->Start(BossActions::StrikeCellLater(boss, cell, counterCellStagger.Random(), &counterEffect,
                                                     {counterDamage, counterDamageType}));
        co_await Wait::ForSeconds(counterDistanceStagger.Random());
    }
}

}  // namespace quib
