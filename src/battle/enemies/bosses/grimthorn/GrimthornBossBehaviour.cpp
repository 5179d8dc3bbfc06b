/*
 * Drives a boss through a cycle of spawning, marking rings of cells, striking them and resting.
 * EnemyTurnCamera advances the pattern in the context and DoStep runs the routine that belongs to
 * it, so the pattern has to advance first. Prepare stores the rings that Attack later strikes. The
 * tentacles gathered by Initialize are marked along with the attack, appear after it, and hide
 * before a spawn or when a hit on the boss lets them.
 */
#include "battle/enemies/bosses/grimthorn/GrimthornBossBehaviour.h"

#include "battle/enemies/bosses/grimthorn/QuandrilTentacleElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "battle/grid/traversal/GridAreas.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_ASSET(GrimthornBossBehaviour)

void GrimthornBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    BaseBossBehaviour::ReportNeeds(needs);
    needs.Require(!Battle().AllOf<QuandrilTentacleElement>().empty(), "she has no tentacles");
}

bool GrimthornBossBehaviour::Initialize(BossElement& boss, GrimthornContext& context) const {
    for (const Ref<BossPartElement>& part : boss.GetBossParts("tentacle"))
        if (auto* tentacle = dynamic_cast<QuandrilTentacleElement*>(part.Get()))
            context.tentacles.push_back(tentacle);
    return true;
}

bool GrimthornBossBehaviour::EnemyTurnCamera(BossElement& boss) {
    const auto context = ContextOf(boss);
    if (!context) return false;
    // Steps from the last pattern to the new one. After Attack, an undamaged boss waits for a
    // turn, while a damaged one goes straight to Spawn, as she also does after Wait.
    switch (context->currentPattern) {
        case Pattern::Spawn: context->currentPattern = Pattern::Prepare; break;
        case Pattern::Prepare: context->currentPattern = Pattern::Attack; break;
        case Pattern::Attack:
            if (!boss.WasDamagedThisRound()) {
                context->currentPattern = Pattern::Wait;
                return false;  // the other monsters have the turn to themselves
            }
            [[fallthrough]];
        default: context->currentPattern = Pattern::Spawn;
    }
    return BossBehaviour::EnemyTurnCamera(boss);
}

Routine GrimthornBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<GrimthornContext> context,
                                       GrimthornPhase phase) {
    switch (context->currentPattern) {
        case Pattern::Spawn: return Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
        case Pattern::Prepare: {
            // A negative start range in the phase selects the one of the behaviour; 0 is kept as a
            // real value.
            const int first = phase.attackStartRange < 0 ? attackStartRange : phase.attackStartRange;
            return Prepare(boss, context, {first, phase.attackDistance});
        }
        case Pattern::Attack: return Attack(boss, context);
        case Pattern::Wait: return {};
        default:
            LogError("GrimthornBossBehaviour: Unknown pattern '{0}'", int(context->currentPattern));
            return {};
    }
}

// The rings.

std::vector<Cell*> GrimthornBossBehaviour::Band(BossElement& boss, Rings rings) const {
    std::vector<Cell*> band;
    const Cell* center = boss.CurrentGrid()->TryCellAt(attackCenter);
    if (!center || rings.count <= 0) return band;
    // The upper bound is inclusive, hence the minus one: first 2 and count 3 cover the distances
    // 2, 3 and 4.
    for (Cell* cell :
         GridTraversal::IterateCellsWithinRange(*center, rings.first, rings.first + rings.count - 1))
        if (cell->enabled && !boss.IsBlockedByCell(*cell, attackBlocking, attackDamageType))
            band.push_back(cell);
    return band;
}

Routine GrimthornBossBehaviour::Prepare(Ref<BossElement> boss, std::shared_ptr<GrimthornContext> context,
                                        Rings rings) {
    // Stored before the early return, so that Attack doesn't reuse older rings. With a count of 0
    // it only clears the marks.
    context->marked = rings;
    if (rings.count <= 0 || !boss->CurrentGrid()->TryCellAt(attackCenter)) co_return;
    const EffectTiming timing = BossActions::Perform(*boss, prepare);
    co_await UntilImpact(timing);
    // The boss may leave the grid during the wait, so her cell is checked again before anything is
    // marked.
    if (!boss->MainCell()) co_return;
    BossActions::MarkCells(*boss, Band(*boss, rings), AttackBlow());
    for (const auto& tentacle : context->tentacles)
        if (tentacle) tentacle->MarkAppearAttack();
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

Routine GrimthornBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<GrimthornContext> context) {
    boss->marks.ClearMarks(MarkTag::Attack);
    if (context->marked.count <= 0) co_return;
    if (boss->Animation()) boss->Animation()->ResetIdle();
    const EffectTiming timing = BossActions::Perform(*boss, attack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    // Not awaited, so the tentacles can appear while rings are still being struck. The rings are
    // passed by value, and a later Prepare can't change them.
    boss->Start(AttackCoroutine(boss, context->marked));
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
    if (!boss->MainCell()) co_return;
    // Walks a copy, so a change to the list during Appear can't upset the loop.
    for (const auto& tentacle : std::vector(context->tentacles))
        if (tentacle) tentacle->Appear();
    if (boss->Animation() && weakIdle.IsSet()) boss->Animation()->ChangeIdle(weakIdle);
    // The exchange returns the old value, so the dialogue plays only after the first attack that
    // gets this far.
    if (std::exchange(context->firstAttack, true)) co_return;
    co_await AwaitIfAny(PlayDialogue(firstAttack, DialoguePlayer::Skip::Allowed));
}

/// Continues after her turn is over.
Routine GrimthornBossBehaviour::AttackCoroutine(Ref<BossElement> boss, Rings rings) {
    // The band is computed anew, so cells are judged as they are at the strike, not as they were
    // when marked.
    for (const auto& ring : BossActions::Rings(Band(*boss, rings), attackCenter)) {
        // Cells of a ring start together, each with its own random delay. The next ring doesn't
        // wait for them to finish, only for attackDistanceStagger.
        for (const Ref<Cell>& cell : ring)
            boss->Start(AttackCellCoroutine(boss, cell));
        co_await Wait::ForSeconds(attackDistanceStagger.Random());
    }
}

Routine GrimthornBossBehaviour::AttackCellCoroutine(Ref<BossElement> boss, Ref<Cell> cell) {
    co_await BossActions::StrikeCellLater(boss, cell, attackCellStagger.Random(), &attackEffect,
                                          AttackBlow());
    CellElement* original = attackSpawn ? CellElement::ToCellElement(attackSpawn.Get()) : nullptr;
    // Checked after the strike, so whatever still blocks the cell by then prevents the spawn.
    if (!original || !original->CanTraverseCell(*cell)) co_return;
    cell->AddElement(cell->HomeGrid().InstantiateElement(*original, cell->coords, attackSpawn.Get()));
}

// The arms sink.

void GrimthornBossBehaviour::OnBeforeSpawn(BossElement& boss, BaseBossContext& context) {
    BossBehaviour::OnBeforeSpawn(boss, context);
    for (const auto& tentacle : ContextOf(boss)->tentacles)
        if (tentacle)
            if (Routine hiding = tentacle->Hide()) tentacle->Start(std::move(hiding));
    if (boss.Animation()) boss.Animation()->ChangeIdle(AnimationType::AttackIdle);
}

void GrimthornBossBehaviour::OnSpawn(BossElement& boss, BaseBossContext& context) {
    BossBehaviour::OnSpawn(boss, context);
    const int distance = PhaseOf(boss).spawnAttackDistance;
    // Uses the start range of the behaviour, not that of the phase, and leaves context->marked
    // alone, so prepared rings stay as they are.
    if (distance > 0) boss.Start(AttackCoroutine(&boss, {attackStartRange, distance}));
}

void GrimthornBossBehaviour::OnBossDamaged(BossElement& boss, const ElementAttack& attack,
                                           DamageResult result) {
    BossBehaviour::OnBossDamaged(boss, attack, result);
    const auto context = ContextOf(boss);
    // Without a list to wait on, both the idle and the tentacles stay as they are.
    if (!context || !attack.waitOnCoroutines) return;
    if (boss.Animation()) boss.Animation()->ResetIdle();
    // Each hiding routine joins the list of the attack, which can then wait for it. An empty
    // routine is skipped.
    for (const auto& tentacle : context->tentacles)
        if (tentacle)
            if (Routine hiding = tentacle->Hide())
                attack.waitOnCoroutines->Add(tentacle->Start(std::move(hiding)));
}

}  // namespace quib
