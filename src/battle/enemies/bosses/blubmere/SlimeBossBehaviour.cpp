/*
 * Alternates between marking a region and setting it on fire, one step per turn. The context
 * carries the aim from one turn to the next: Prepare stores the region and its index, Spawn keeps
 * monsters out of it, and Attack burns it. Marks and fire pick their cells with the same method,
 * so what is spared in one is spared in the other.
 */
#include "battle/enemies/bosses/blubmere/SlimeBossBehaviour.h"

#include <algorithm>

#include "battle/enemies/bosses/BossActions.h"
#include "battle/enemies/bosses/blubmere/DragonFireElement.h"
#include "battle/enemies/bosses/blubmere/DragonLockElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "battle/grid/signals/GridSignal.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_ASSET(SlimeBossBehaviour)

void SlimeBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    BaseBossBehaviour::ReportNeeds(needs);
    needs.Require(Battle().AllOf<DragonLockElement>().size() == 3,
                  "he hangs on three locks, and they aren't there");
}

// Each axis is sorted on its own: the corners (5, 1) and (2, 4) become (2, 1) and (5, 4).
void AttackRegion::SwapMinMaxIfNecessary() {
    if (min.x > max.x) std::swap(min.x, max.x);
    if (min.y > max.y) std::swap(min.y, max.y);
}

bool AttackRegion::Contains(glm::ivec2 coords) const {
    return min.x <= coords.x && coords.x <= max.x && min.y <= coords.y && coords.y <= max.y;
}

/// Only switches receive this signal.
static bool IsSwitch(const Ref<CellElement>& element) {
    return dynamic_cast<const ISignalRecipient<EnableSwitchSignal>*>(element.Get());
}

static bool IsDoor(const Ref<CellElement>& element) {
    return element->Is(ElementKind::Door);
}

Routine SlimeBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<BlubmereContext> context,
                                   BlubmerePhase phase) {
    if (context->currentPattern == Pattern::Prepare) {
        context->currentPattern = Pattern::Attack;
        return Attack(boss, context);
    }
    // The pattern and the region must be set before Spawn, because ValidateSpawnCell reads both to
    // keep monsters out of the marked cells.
    context->currentPattern = Pattern::Prepare;
    Prepare(*boss, *context);
    return Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
}

std::vector<Cell*> SlimeBossBehaviour::IterateAttackRegion(BossElement& boss, AttackRegion region) const {
    // Sorts its own copy. AttackByIndex passes the regions as they were configured, and with
    // reversed corners the loops would find no cells.
    region.SwapMinMaxIfNecessary();
    std::vector<Cell*> cells;
    for (int x = region.min.x; x <= region.max.x; ++x)
        for (int y = region.min.y; y <= region.max.y; ++y) {
            Cell* cell = boss.CurrentGrid()->TryCellAt({x, y});
            if (cell && !boss.IsBlockedByCell(*cell, attackBlocking) &&
                std::ranges::none_of(cell->Elements(), IsSwitch))
                cells.push_back(cell);
        }
    return cells;
}

// Aiming.

void SlimeBossBehaviour::Prepare(BossElement& boss, BlubmereContext& context) const {
    if (attackRegions.empty()) return;
    // The index starts at -1, so the first aim is at region 0. With four regions, index 4 leads
    // back to region 0 while the index itself keeps growing.
    context.currentRegion = attackRegions[++context.currentRegionIndex % attackRegions.size()];
    // Contains relies on sorted corners; with min.x 5 and max.x 3 it would reject every cell.
    context.currentRegion.SwapMinMaxIfNecessary();
    if (!attackMark) return;
    for (Cell* cell : IterateAttackRegion(boss, context.currentRegion))
        boss.marks.MarkCell(*cell, {*attackMark, MarkTag::Attack, attackMarkColor});
}

void SlimeBossBehaviour::OnBeforeSpawn(BossElement& boss, BaseBossContext& context) {
    BossBehaviour::OnBeforeSpawn(boss, context);
    if (boss.Animation()) boss.Animation()->ChangeIdle(AnimationType::AttackIdle);
}

bool SlimeBossBehaviour::ValidateSpawnCell(BossElement& boss, BaseBossContext& context, Cell& cell,
                                           CellElement& original) {
    const auto own = ContextOf(boss);
    // The region counts only while it is marked. In an attack turn it is the one aimed at before.
    const bool willBurn = own->currentPattern == Pattern::Prepare && own->currentRegion.Contains(cell.coords);
    return !willBurn && std::ranges::none_of(cell.Elements(), IsDoor) &&
           BossBehaviour::ValidateSpawnCell(boss, context, cell, original);
}

// Burping.

Routine SlimeBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<BlubmereContext> context) {
    co_await ShowAttack(boss);
    // He can leave the grid during any wait, so this is checked again after each one that comes
    // before the fire.
    if (!boss->MainCell()) co_return;
    boss->marks.ClearMarks(MarkTag::Attack);
    if (boss->Animation()) boss->Animation()->ResetIdle();
    if (attackRegions.empty()) co_return;
    const EffectTiming timing = BossActions::Perform(*boss, attack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    // Still negative means that Prepare has never aimed, as in his first turn. Region 1 then burns
    // alongside region 3, and only region 3 is waited for. An index beyond the list burns nothing.
    if (context->currentRegionIndex < 0) {
        boss->Start(AttackByIndex(boss, 1));
        co_await AttackByIndex(boss, 3);
    } else {
        co_await AttackByIndex(boss, context->currentRegionIndex % int(attackRegions.size()));
    }
    if (timing.lead > 0 && timing.end > 0) co_await Wait::ForSeconds(timing.end);
    if (context->firstAttack) co_return;
    co_await AwaitIfAny(PlayDialogue(firstAttack, DialoguePlayer::Skip::Allowed));
    // Set only once the dialogue is over, so an attack that ends earlier leaves it to be played
    // next time.
    context->firstAttack = true;
}

/// Shows him first, then where it will burn.
Routine SlimeBossBehaviour::ShowAttack(Ref<BossElement> boss) {
    constexpr float toHim = 0.5f, toFire = 1.5f, headStart = 0.2f;  // seconds
    BossActions::MoveCamera(boss->MainCell()->coords + bossCameraOffset, attackZoom, toHim);
    co_await Wait::ForSeconds(toHim);
    BossActions::MoveCamera(attackTravelingCoords, attackTravelingZoom, toFire);
    // Returns 0.2 seconds into the second camera move, which takes 1.5, so the attack begins while
    // the camera is still travelling.
    co_await Wait::ForSeconds(headStart);
}

/// Fires that are already burning get their full time again.
static void SetFireTo(Cell& cell, const Ref<Tracked>& attackFire) {
    // Returns at the first fire found, so a cell that already burns doesn't get a second one from
    // here.
    for (const Ref<CellElement>& element : cell.Elements())
        if (auto* fire = dynamic_cast<DragonFireElement*>(element.Get())) return fire->Refresh();
    CellElement* original = CellElement::ToCellElement(attackFire.Get());
    if (!original) return;
    cell.AddElement(cell.HomeGrid().InstantiateElement(*original, cell.coords, attackFire.Get()));
}

/// Ring by ring.
Routine SlimeBossBehaviour::AttackByIndex(Ref<BossElement> boss, int index) {
    // Read once at the start, so all rings of this region use the same fire even if his phase
    // changes meanwhile.
    const Ref<Tracked> attackFire = PhaseOf(*boss).attackFire;
    if (!attackFire || index >= int(attackRegions.size())) co_return;
    // The cells are chosen once, before the first ring burns; what moves into the region later
    // doesn't change the list.
    for (const auto& ring :
         BossActions::Rings(IterateAttackRegion(*boss, attackRegions[index]), attackCenter)) {
        for (const Ref<Cell>& cell : ring)
            SetFireTo(*cell, attackFire);
        co_await Wait::ForSeconds(attackDistanceStagger.Random());
    }
}

void SlimeBossBehaviour::OnDeathCleanUp(BossElement& boss) {
    BossBehaviour::OnDeathCleanUp(boss);
    // Covers all fires in the battle, not just those of the last attack.
    for (const Ref<DragonFireElement>& fire : Battle().AllOf<DragonFireElement>())
        fire->Quench();
}

}  // namespace quib
