/*
 * Chooses which region the boss strikes, and carries each region through preparing, blocking,
 * recharging and back to idle. PrepareAttack starts a region through ChooseRegion and StartAttack.
 * After that MarkAndAttackRegions acts on its phase and remaining turns once per step, and
 * NextPhase sets both; the turns are counted down by DoStep afterwards. Blockers move between a
 * region's list and the pool in the context.
 */
#include <algorithm>
#include <cstdlib>

#include "battle/enemies/bosses/velloquet/VelloquetBossBehaviour.h"
#include "battle/flow/heroes/HeroBattle.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/modules/AnimationModule.h"

namespace quib {

constexpr std::string_view left = "Region1", middle = "Region2", right = "Region3";
// Also the distance when there is nobody to measure; 1000 columns or more all count the same.
constexpr int farAway = 1000;  // in columns

bool VelloquetContext::Region::IsInside(glm::ivec2 coords) const {
    return area.min.x <= coords.x && coords.x <= area.max.x && area.min.y <= coords.y &&
           coords.y <= area.max.y;
}

// Heroes who are off the field are left out, so the result can be empty.
static std::vector<glm::ivec2> HeroPlaces(bool visibleOnly) {
    std::vector<glm::ivec2> places;
    for (const Ref<PlayerElement>& hero : HeroBattle::Current().heroes.All())
        if (hero && hero->MainCell() && (!visibleOnly || hero->IsVisible()))
            places.push_back(hero->MainCell()->coords);
    return places;
}

static bool IsAnyInside(const VelloquetContext::Region& region, const std::vector<glm::ivec2>& places) {
    return std::ranges::any_of(places, [&](glm::ivec2 coords) { return region.IsInside(coords); });
}

/// From the region's edges to the nearest of these places.
static int ColumnDistance(const VelloquetContext::Region& region, const std::vector<glm::ivec2>& places) {
    // Only the two edges count, from inside as well as outside. For a region over columns 2 to 4,
    // a hero in column 7 gives min(5, 3) = 3, and one in column 3 gives 1, not 0.
    int nearest = farAway;
    for (const glm::ivec2 coords : places)
        nearest = std::min(
            {nearest, std::abs(coords.x - region.area.min.x), std::abs(coords.x - region.area.max.x)});
    return nearest;
}

// Aiming.

Routine VelloquetBossBehaviour::PrepareAttack(Ref<BossElement> boss, Context context) {
    ChooseRegion(*context);
    co_await UntilImpact(BossActions::Perform(*boss, toAttackIdle));
    if (boss->Animation()) boss->Animation()->ChangeIdle(attackIdle);
}

void VelloquetBossBehaviour::StartAttack(VelloquetContext& context, std::string_view regionId) const {
    const auto found = std::ranges::find(regions, regionId, &AttackRegion::regionId);
    if (found == regions.end()) return;
    Region& region = context.regions[found - regions.begin()];
    // A second call for a region already chosen changes nothing, which ChooseRegion relies on when
    // its loop asks for the same side again.
    if (!region.CanAttack()) return;
    region.phase = AttackRegionPhase::Preparing;
    region.remainingTurns = found->prepareTurns;
}

/// Chooses the side where a hero stands; if both are empty, the nearer one; if he sees nobody at all, the
/// middle. With heroes on both sides he takes the left one, or both if the level lists the right one first.
void VelloquetBossBehaviour::ChooseRegion(VelloquetContext& context) const {
    // Sight only decides whether he aims at a side at all. Once he sees one hero, hidden ones
    // count too.
    if (HeroPlaces(true).empty()) return StartAttack(context, middle);
    const auto heroes = HeroPlaces(false);
    bool isAnyLeft = false, isAnyRight = false;
    int toLeft = farAway, toRight = farAway, emptySides = 0;
    for (size_t i = 0; i < regions.size(); ++i) {
        const std::string& id = regions[i].regionId;
        const Region& region = context.regions[i];
        if (!region.CanAttack() || id == middle) continue;
        if (IsAnyInside(region, heroes)) (id == left ? isAnyLeft : isAnyRight) = true;
        // The flags outlast one round of the loop. With a hero on the left and the left side
        // listed first, the right side comes here too and asks for the left again.
        if (isAnyLeft || isAnyRight) {
            StartAttack(context, isAnyLeft ? left : right);
            continue;
        }
        ++emptySides;
        (id == left ? toLeft : toRight) = ColumnDistance(region, heroes);
    }
    // Reaches 2 when both sides are idle and empty. If one still blocks or rests and the other is
    // empty, nothing is started. Equal distances go to the left.
    if (emptySides == 2) StartAttack(context, toRight < toLeft ? right : left);
}

// What his regions do in each turn.

static std::vector<Cell*> CellsOf(const VelloquetContext::Region& region, const Grid& grid) {
    std::vector<Cell*> cells;
    // Both bounds belong to the region, and coordinates without a cell are skipped.
    for (int x = region.area.min.x; x <= region.area.max.x; ++x)
        for (int y = region.area.min.y; y <= region.area.max.y; ++y)
            if (Cell* cell = grid.TryCellAt({x, y})) cells.push_back(cell);
    return cells;
}

Routine VelloquetBossBehaviour::MarkAndAttackRegions(Ref<BossElement> boss, Context context,
                                                     Ref<AttackReactions> reactions) {
    using enum AttackRegionPhase;
    boss->marks.ClearMarks(MarkTag::Attack);
    for (size_t i = 0; i < regions.size(); ++i) {
        // A strike earlier in this loop has waited, and the boss may have left the field by then.
        if (!boss->MainCell()) co_return;
        Region& region = context->regions[i];
        // A region does at most one thing per turn. A hit on the boss during a strike turns them
        // all Idle, which matches no case here, so the regions after it do nothing.
        if (region.Is(Preparing, 1)) {
            BossActions::MarkCells(*boss, CellsOf(region, *boss->CurrentGrid()),
                                   {regions[i].damage, regions[i].damageType}, BossActions::Holes::Skip,
                                   regions[i].damageType);
        } else if (region.Is(Preparing, 0)) {
            co_await Strike(boss, context, i, reactions);
        } else if (region.Is(Blocking, 0)) {
            // Blockers that were destroyed meanwhile don't go back to the pool.
            for (const Ref<CellElement>& old : std::exchange(region.blockers, {}))
                if (old) context->ReturnBlocker(*old);
            NextPhase(region, regions[i]);
        } else if (region.Is(Recharging, 0)) {
            NextPhase(region, regions[i]);
        }
    }
}

Routine VelloquetBossBehaviour::Strike(Ref<BossElement> boss, Context context, size_t index,
                                       Ref<AttackReactions> reactions) {
    AttackRegion& rules = regions[index];
    Region& region = context->regions[index];
    const EffectTiming timing = BossActions::Perform(*boss, rules.animation);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    if (boss->Animation()) boss->Animation()->ChangeIdle(normalIdle);
    float end = timing.end;
    for (Cell* cell : CellsOf(region, *boss->CurrentGrid())) {
        end = Dovarozuv::Perform(rules.cellEffect, EffectTarget::From(*boss, cell->coords)).end;
        BossActions::StrikeCell(*boss, *cell, {rules.damage, rules.damageType}, reactions);
    }
    if (end > 0) co_await Wait::ForSeconds(end);
    // If the boss was hit during one of the waits, the region is Idle by now. NextPhase leaves it
    // so, and no blockers are placed.
    NextPhase(region, rules);
    if (region.phase == AttackRegionPhase::Blocking && boss->MainCell())
        PlaceBlockers(*boss, *context, region);
}

void VelloquetBossBehaviour::NextPhase(Region& region, const AttackRegion& rules) {
    using enum AttackRegionPhase;
    // With blockTurns 2 and rechargeTurns 3, a region goes from Preparing to Blocking 2,
    // Recharging 3 and Idle. A phase with 0 turns is left out, so with both at 0 it is Idle right
    // after the strike.
    const AttackRegionPhase last = std::exchange(region.phase, Idle);
    region.remainingTurns = 0;
    if (last == Preparing && rules.blockTurns > 0) {
        region.phase = Blocking;
        region.remainingTurns = rules.blockTurns;
    } else if ((last == Preparing || last == Blocking) && rules.rechargeTurns > 0) {
        region.phase = Recharging;
        region.remainingTurns = rules.rechargeTurns;
    }
}

// Blockers, which are pooled.

void VelloquetBossBehaviour::PlaceBlockers(BossElement& boss, VelloquetContext& context,
                                           Region& region) const {
    const Grid& grid = *boss.CurrentGrid();
    for (Cell* cell : CellsOf(region, grid)) {
        CellElement* next = GetBlocker(*cell, context);
        if (!next) return;
        next->Owner().SetActive(true);
        // A pooled blocker is still where it last stood.
        next->Owner().transform.SetLocalPosition(grid.LocalPointForCell(*cell));
        cell->AddElement(*next);
        region.blockers.push_back(next);
    }
}

CellElement* VelloquetBossBehaviour::GetBlocker(const Cell& cell, VelloquetContext& context) const {
    auto& pool = context.blockerPool;
    if (pool.empty()) return blocker ? &cell.HomeGrid().InstantiateElement(*blocker, cell.coords) : nullptr;
    // Taken from the front and returned to the back, so the one that has waited longest goes
    // first.
    const Ref<CellElement> next = pool.front();
    pool.erase(pool.begin());
    return next.Get();
}

void VelloquetContext::ReturnBlocker(CellElement& blocker) {
    blocker.Owner().SetActive(false);
    blockerPool.push_back(&blocker);
}

// The camera.

/// The region he will strike, or else one where a hero stands, or else the one nearest to a hero.
const VelloquetBossBehaviour::AttackRegion* VelloquetBossBehaviour::FindRegionToShow(
    const VelloquetContext& context) const {
    const auto heroes = HeroPlaces(false);
    const auto& all = context.regions;
    auto found = std::ranges::find(all, AttackRegionPhase::Preparing, &Region::phase);
    if (found == all.end())
        found = std::ranges::find_if(all, [&](const Region& region) { return IsAnyInside(region, heroes); });
    // A region must be strictly nearer to replace the last one, so at equal distance the first one
    // found stays.
    int nearest = farAway;
    if (found == all.end())
        for (const glm::ivec2 hero : heroes)
            for (auto region = all.begin(); region != all.end(); ++region)
                if (const int distance = ColumnDistance(*region, {hero}); distance < nearest) {
                    nearest = distance;
                    found = region;
                }
    return found == all.end() ? nullptr : &regions[found - all.begin()];
}

}  // namespace quib
