/*
 * Makes the boss alternate between drawing breath and breathing fire down whole columns.
 * PrepareAttack chooses the columns, keeps their starting cells in the context and marks the
 * lanes; on the next turn Attack sends the fire along those same lanes, and monsters follow. A hit
 * at any time empties the list and sets the pattern back, so that he has to draw breath again. The
 * routines check that he still has a cell after their waits, because he may be removed during
 * them.
 */
#include "battle/enemies/bosses/emberfell/HellBossBehaviour.h"

#include <algorithm>

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_ASSET(HellBossBehaviour)

Routine HellBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<HellContext> context,
                                  HellPhase phase) {
    // The pattern names the last step, so Attack here means that a new breath is due. It is
    // changed before the wait, so a reset by a hit in the meantime stays in force.
    if (context->currentPattern == Pattern::Attack) {
        context->currentPattern = Pattern::PrepareAttack;
        co_await PrepareAttack(boss, context, phase.numberOfAttacks);
    } else {
        context->currentPattern = Pattern::Attack;
        co_await Attack(boss, context);
        co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
    }
}

// Taking a breath.

/// One per hero, or that of a random hero if only one is wanted. Any others are random.
std::vector<int> HellBossBehaviour::ChooseColumns(int count) const {
    std::vector<int> columns;
    if (count <= 0) return columns;
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (const auto column = GetXOffsetForPlayer(hero)) columns.push_back(*column);
    if (columns.size() == 2 && count <= 1)
        columns.erase(columns.begin() + (World::Current().random.Value() < 0.5f));
    else if (columns.size() == 2 && columns[0] == columns[1])
        columns.pop_back();
    while (int(columns.size()) < count) {
        const auto another = GetAvailableXOffsetInYAttackRange(columns, bossXAttackRange);
        // No column is left, so there will be fewer lanes than asked for.
        if (!another) break;
        columns.push_back(*another);
    }
    return columns;
}

Routine HellBossBehaviour::PrepareAttack(Ref<BossElement> boss, std::shared_ptr<HellContext> context,
                                         int numberOfAttacks) {
    boss->marks.ClearMarks(MarkTag::Attack);
    context->attackCoords.clear();
    // Lanes start in his own row. They are fixed before the clip, so heroes who move during it
    // don't shift them.
    for (const int column : ChooseColumns(numberOfAttacks))
        context->attackCoords.emplace_back(column, boss->MainCell()->coords.y);
    const EffectTiming timing = BossActions::Perform(*boss, prepareAttack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    if (boss->Animation()) boss->Animation()->ChangeIdle(prepareIdle);
    // If he was hit during the wait, ResetAttack has emptied this list and nothing is marked.
    for (const glm::ivec2 start : context->attackCoords)
        BossActions::MarkCells(*boss, IterateLanes(*boss->CurrentGrid(), start, maxAttackCellDistance),
                               AttackBlow(), BossActions::Holes::Mark);
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

// Acts as if he had just attacked, which makes the next DoStep prepare again with new columns.
void HellBossBehaviour::ResetAttack(BossElement& boss, HellContext& context) const {
    boss.marks.ClearMarks(MarkTag::Attack);
    if (boss.Animation()) boss.Animation()->ChangeIdle(prepareIdle);  // he is about to take another breath
    context.attackCoords.clear();
    context.currentPattern = Pattern::Attack;
}

void HellBossBehaviour::OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) {
    BossBehaviour::OnBossDamaged(boss, attack, result);
    if (const auto context = ContextOf(boss)) ResetAttack(boss, *context);
}

// Breathing out.

Routine HellBossBehaviour::ShowFirstAttack(Ref<BossElement> boss) const {
    constexpr float toHim = 1, toEnd = 1.5f, lookBeforeFire = 0.2f;  // seconds
    BossActions::MoveCamera(boss->MainCell()->coords + bossCameraOffset, firstAttackZoom, toHim);
    co_await Wait::ForSeconds(toHim);
    BossActions::MoveCamera(firstAttackEndTravelingGridCoords, firstAttackZoom, toEnd);
    // Shorter than the camera's journey of 1.5 s, so the fire starts while the camera is still
    // travelling.
    co_await Wait::ForSeconds(lookBeforeFire);
}

Routine HellBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<HellContext> context) {
    if (!std::exchange(context->firstAttack, true)) co_await ShowFirstAttack(boss);
    if (!boss->MainCell()) co_return;
    boss->marks.ClearMarks(MarkTag::Attack);
    const EffectTiming timing = BossActions::Perform(*boss, attack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    if (boss->Animation()) boss->Animation()->ChangeIdle(tiredIdle);
    // The lanes are passed by value. A hit while the fire spreads clears the list in the context,
    // but not the copy being walked through.
    co_await SpreadFire(boss, context->attackCoords);
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

/// Row after row, until one of the lanes ends.
Routine HellBossBehaviour::SpreadFire(Ref<BossElement> boss, std::vector<glm::ivec2> lanes) const {
    // Starts one row below him and runs one past the maximum: with a distance of 5, rows 1 to 6
    // burn.
    for (int distance = 1; !lanes.empty() && distance <= maxAttackCellDistance + 1; ++distance)
        for (size_t i = 0; i < lanes.size(); ++i) {
            const Ref<Cell> cell = boss->CurrentGrid()->TryCellAt(lanes[i] - glm::ivec2(0, distance));
            if (!cell) co_return;
            if (attackCellEffect && cell->enabled)
                cell->HomeGrid().InstantiateInCell(attackCellEffect->Owner(), cell->coords);
            // One wait per row, however many lanes there are. The first lane shows its effect
            // before the wait and is struck after it; the other lanes follow at once.
            if (i == 0) co_await Wait::ForSeconds(attackEffectPropagationInterval);
            if (!boss->MainCell()) co_return;
            BossActions::StrikeCell(*boss, *cell, AttackBlow());
            // A strike may also have removed him, and the next cell is looked up through his grid.
            if (!boss->MainCell()) co_return;
        }
}

/// Between the heroes and him.
glm::ivec2 HellBossBehaviour::GetRandomSpawnCoords(BossElement& boss, BaseBossContext&) {
    const int highest = boss.MainCell()->coords.y - spawnBossMinYDistance;
    int lowest = highest;
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (hero && hero->MainCell()) lowest = std::min(lowest, hero->MainCell()->coords.y);
    // With him at row 12, a minimum distance of 2, the lowest hero at row 3 and spawn distances 2
    // to 5, highest is 10 and the rows are 5 to 8. With that hero at row 9 the range is pushed
    // down to 7 to 10, which keeps its length and stays below him.
    const int nearest = int(playerSpawnDistance.min), farthest = int(playerSpawnDistance.max);
    Random& random = World::Current().random;
    // The added 1 lets the last column be drawn too, since the upper end is excluded.
    const int x = random.Range(int(bossXAttackRange.min), int(bossXAttackRange.max) + 1);
    return {x, random.Range(std::min(lowest + nearest, highest - (farthest - nearest)),
                            std::min(lowest + farthest, highest) + 1)};
}

}  // namespace quib
