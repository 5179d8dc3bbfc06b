/*
 * Runs a boss's turns as a cycle: call monsters, mark lanes, strike them, start over. DoStep picks
 * a step from the last one in the context, which also keeps the rings and the chosen columns
 * between turns. ReceiveTrigger breaks into the cycle from outside: enough rings switch the
 * context to Vulnerable, and DoStep then idles until those turns run out. ResetPhase ends that
 * state at once after a hit, and Move then takes her onward. The routines suspend often, so they
 * check again that she is on the grid before they use her cell.
 */
#include "battle/enemies/bosses/wispwane/GhostBossBehaviour.h"

#include <algorithm>
#include <limits>

#include "battle/enemies/bosses/signals/BossSignalTransmitterElement.h"
#include "battle/enemies/bosses/wispwane/SwitchElementBossGhost.h"
#include "battle/enemies/ghosts/GhostElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_ASSET(GhostBossBehaviour)

void GhostBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    BaseBossBehaviour::ReportNeeds(needs);
    needs.Require(!Battle().AllOf<SwitchElementBossGhost>().empty(), "there is no bell that can call her");
}

// Stores the new step before the first wait, so a ring or a hit that changes it in the meantime
// isn't overwritten when the routine resumes.
Routine GhostBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context,
                                   GhostBossPhase phase) {
    const Pattern last = context->currentPattern;
    // The count starts at 0. With vulnerabilityTurns = 2 she idles at 0 and at 1, and on the third
    // turn 2 < 2 fails and the last branch runs.
    if (last == Pattern::Vulnerable && context->vulnerabilityTurns < phase.vulnerabilityTurns) {
        ++context->vulnerabilityTurns;
    } else if (last == Pattern::PrepareAttack) {
        context->currentPattern = Pattern::Attack;
        co_await Attack(boss, context);
        co_await SpawnMinions(boss, context);
    } else if (last == Pattern::Spawn) {
        context->currentPattern = Pattern::PrepareAttack;
        co_await SpawnMinions(boss, context);
        // The minions' animation has suspended this routine, and PrepareAttack reads her cell
        // without a check of its own.
        if (boss->MainCell()) PrepareAttack(*boss, *context, phase);
    } else {
        context->currentPattern = Pattern::Spawn;
        // After a hit the last step is Attack, not Vulnerable, so this is skipped. In that case
        // Move resets the bells.
        if (last == Pattern::Vulnerable) co_await UndoVulnerable(boss, context, phase.id);
        co_await SpawnMinions(boss, context);
        co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
    }
}

// Her minions.

Routine GhostBossBehaviour::SpawnMinions(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context) {
    if (!boss->MainCell()) co_return;
    const EffectTiming timing = BossActions::Perform(*boss, spawnAnimation);
    co_await UntilImpact(timing);
    // She may have left the grid during the wait, and PlaceMinions needs her cell.
    if (!boss->MainCell()) co_return;
    CellElement* minion = CellElement::ToCellElement(minionElement.Get());
    if (!minion) {
        LogWarning("{0}: missing minion element for instantiation.", boss->Owner().Name());
        co_return;
    }
    PlaceMinions(*boss, *context, *minion);
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

/// A full row in front of her, and random cells behind it.
void GhostBossBehaviour::PlaceMinions(BossElement& boss, GhostBossContext& context, CellElement& minion) {
    context.CleanSpawnLimits(false);
    // Null means that no limit applies to the minions.
    const SpawnLimit* limit = FindSpawnLimit(minionElement.Get());
    const Range& columns = PhaseOf(boss).bossXAttackRange;
    for (int x = int(columns.min); x <= int(columns.max); ++x) {
        bool isFirst = true;
        for (Cell* cell : IterateLanes(*boss.CurrentGrid(), {x, boss.MainCell()->coords.y},
                                       minionsSpawnFrontBossDistance)) {
            // Leaves the whole method, so the columns further right get nothing once the limit is
            // reached.
            if (limit && context.IsExhausted(*limit)) return;
            // The exchange stands on the left so that it runs for each cell visited. An occupied
            // first cell uses up the certain spot too: the next one still has an even chance.
            const bool isWanted = std::exchange(isFirst, false) || World::Current().random.Value() < 0.5f;
            if (isWanted && cell->enabled && cell->Elements().empty())
                Place(boss, context, *cell, minion, minionElement);
        }
    }
}

glm::ivec2 GhostBossBehaviour::GetRandomSpawnCoords(BossElement& boss, BaseBossContext&) {
    Random& random = World::Current().random;
    const Range& columns = PhaseOf(boss).bossXAttackRange;
    const int row = boss.MainCell()->coords.y;
    // The upper bound of Range is exclusive for integers, hence the + 1. The row below uses the
    // same rule: from row 20 with a distance of 18 it gives 2 to 19, never her own row.
    const int x = random.Range(int(columns.min), int(columns.max) + 1);
    return {x, random.Range(row - spawnBossMaxYDistance, row)};
}

// Her lanes.

void GhostBossBehaviour::PrepareAttack(BossElement& boss, GhostBossContext& context,
                                       const GhostBossPhase& phase) const {
    // Kept in the context because the strike comes a turn later and must hit the lanes that were
    // marked.
    context.attackColumns = ChooseColumns(phase);
    if (boss.Animation()) boss.Animation()->ChangeIdle(prepareAttackIdle);
    for (const int column : context.attackColumns)
        BossActions::MarkCells(
            boss,
            IterateLanes(*boss.CurrentGrid(), {column, boss.MainCell()->coords.y}, int(bossYAttackRange.max)),
            AttackBlow(), BossActions::Holes::Mark);
}

/// The columns of the heroes come first, the others are random.
std::vector<int> GhostBossBehaviour::ChooseColumns(const GhostBossPhase& phase) const {
    std::vector<int> columns;
    if (phase.numberOfAttacks <= 0) return columns;
    // A hero outside the attack range of this stage draws no lane.
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (const auto column = GetXOffsetForPlayer(hero);
            column && phase.bossXAttackRange.IsInRange(float(*column)))
            columns.push_back(*column);
    // Two heroes in column 4 would give the same lane twice, so one entry goes. With a single
    // attack and heroes in columns 3 and 5, chance decides which of them is aimed at.
    if (columns.size() == 2 && (phase.numberOfAttacks == 1 || columns[0] == columns[1]))
        columns.erase(columns.begin() + World::Current().random.Range(0, 2));
    while (int(columns.size()) < phase.numberOfAttacks) {
        const auto free = GetAvailableXOffsetInYAttackRange(columns, phase.bossXAttackRange);
        // Without this exit the loop would never end when the stage asks for more lanes than there
        // are columns.
        if (!free) {
            LogWarning("Wispwane Boss: {0} columns are too few for {1} attacks", columns.size(),
                       phase.numberOfAttacks);
            break;
        }
        columns.push_back(*free);
    }
    return columns;
}

/// The first hero in the lane, however far away, or else a random cell of the lane.
glm::ivec2 GhostBossBehaviour::FindTarget(const BossElement& boss, int column) const {
    const int row = boss.MainCell()->coords.y;
    for (const Cell* cell : IterateLanes(*boss.CurrentGrid(), {column, row}, std::numeric_limits<int>::max()))
        if (std::ranges::any_of(cell->Elements(), [](const Ref<CellElement>& element) {
                return element && element->Is(ElementKind::Player);
            }))
            return cell->coords;
    // The random distance is cut to whole rows: from row 12, 4.7 gives row 8. The lower bound
    // keeps the target from falling below row 0.
    return {column, std::max(row - int(bossYAttackRange.Random()), 0)};
}

Routine GhostBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context) {
    boss->marks.ClearMarks(MarkTag::Attack);
    // Targets are fixed before the animation, so the effects and the blows below use the same
    // cells even if a hero moves meanwhile.
    std::vector<glm::ivec2> targets;
    for (const int column : context->attackColumns)
        targets.push_back(FindTarget(*boss, column));
    const EffectTiming timing = BossActions::Perform(*boss, attack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    for (const glm::ivec2 target : targets)
        if (attackCellEffect) boss->CurrentGrid()->InstantiateElement(*attackCellEffect, target);
    co_await Wait::ForSeconds(attackDelayHit);
    for (const glm::ivec2 target : targets) {
        if (!boss->MainCell()) co_return;
        // Her cell is checked and read anew for each lane, after the waits and after the blows of
        // the lane before.
        const int row = boss->MainCell()->coords.y;
        for (Cell* cell : IterateLanes(*boss->CurrentGrid(), {target.x, row}, row - target.y - 1))
            BossActions::StrikeCell(*boss, *cell, AttackBlow());
    }
    // Takes back the idle animation that PrepareAttack set.
    if (boss->Animation()) boss->Animation()->ResetIdle();
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

// When she can be hurt.

bool GhostBossBehaviour::BossVulnerable(const BossElement& boss) const {
    const auto context = ContextOf(boss);
    // Depends on the rings alone, not on the current step. With triggerNumberForHit = 3 it turns
    // true at the third ring and stays so until UndoVulnerable or ResetPhase sets the count to 0.
    return context && context->triggerThisPhase >= PhaseOf(boss).triggerNumberForHit;
}

Routine GhostBossBehaviour::ReceiveTrigger(Ref<BossElement> boss) {
    const auto context = ContextOf(*boss);
    if (!context || !boss->MainCell()) co_return;
    ++context->triggerThisPhase;
    if (BossVulnerable(*boss)) co_await DoVulnerable(boss, context);
}

// The stun is an ordinary attack in Quib's name, so the ghosts handle it in their own
// ReceiveAttack.
static void StunGhosts() {
    for (const Ref<GhostElement>& ghost : Battle().AllOf<GhostElement>())
        if (ghost)
            ghost->ReceiveAttack({.damageType = DamageType::Stun,
                                  .origin = Battle().QuibPlayer(),
                                  .attacker = Battle().QuibPlayer()});
}

// Cancels a prepared attack: the marks go, and with the step set to Vulnerable the next DoStep
// can't reach Attack. The old attackColumns may stay, as PrepareAttack replaces them.
Routine GhostBossBehaviour::DoVulnerable(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context) {
    StunGhosts();
    boss->marks.ClearMarks(MarkTag::Attack);
    context->currentPattern = Pattern::Vulnerable;
    BossActions::MoveCamera(boss->MainCell()->coords + bossCameraOffset, bossCameraZoom, cameraTransition);
    const EffectTiming timing = BossActions::Perform(*boss, startVulnerable);
    co_await UntilImpact(timing);
    // From here on her cell isn't needed, so it is enough that she still exists.
    if (!boss) co_return;
    if (boss->Animation()) boss->Animation()->ChangeIdle(vulnerableIdle);
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
    // The flag is set on the first pass and ResetPhase leaves it alone, so the dialogue isn't
    // repeated in later stages.
    if (std::exchange(context->firstVulnerable, true)) co_return;
    co_await AwaitIfAny(PlayDialogue(firstVulnerable, DialoguePlayer::Skip::Allowed));
}

Routine GhostBossBehaviour::UndoVulnerable(Ref<BossElement> boss, std::shared_ptr<GhostBossContext> context,
                                           int phaseId) {
    // Both counts are cleared before the waits below, so the old rings no longer count while the
    // transmitters do their work.
    context->triggerThisPhase = context->vulnerabilityTurns = 0;
    if (boss->Animation()) boss->Animation()->ResetIdle();
    // Transmitters of other stages are left out. The matching ones run one after another, since
    // each is awaited in turn.
    for (const auto& transmitter : Battle().AllOf<BossSignalTransmitterElement>())
        if (transmitter && transmitter->bossPhase == phaseId)
            co_await AwaitIfAny(transmitter->Trigger(false));
}

void GhostBossBehaviour::ResetPhase(BossElement& boss) const {
    boss.marks.ClearMarks(MarkTag::Attack);
    if (boss.Animation()) boss.Animation()->ResetIdle();
    const auto context = ContextOf(boss);
    context->attackColumns.clear();
    // DoStep treats this as a finished attack, so her next step is to call monsters.
    context->currentPattern = Pattern::Attack;
    context->triggerThisPhase = context->vulnerabilityTurns = 0;
}

// Moving on.

Routine GhostBossBehaviour::Move(Ref<BossElement> boss) {
    // A copy, because its values are still needed after the routine has been suspended.
    const GhostBossPhase phase = PhaseOf(*boss);
    if (phase.moveYOnHit <= 0 || !boss->MainCell()) co_return;
    co_await UndoVulnerable(boss, ContextOf(*boss), phase.id);  // a bell rung too early can ring again
    if (!boss || !boss->MainCell()) co_return;
    // Worked out after the wait, from the cell she is in by then. From row 12 with moveYOnHit = 6
    // she goes to row 18.
    const glm::ivec2 target = boss->MainCell()->coords + glm::ivec2(0, phase.moveYOnHit);
    BossActions::Perform(*boss, moving);
    BossActions::MoveCamera(target + bossCameraOffset, bossCameraZoom, cameraTransition);
    co_await AwaitIfAny(MoveBoss(*boss, target, 0));
}

}  // namespace quib
