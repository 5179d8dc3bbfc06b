/*
 * Runs a boss with a head and two claws through a cycle of moving and aiming, striking, and
 * calling monsters. DoStep takes the next part from currentPattern in VornContext, which also
 * holds the claws and their column offsets from the head. Head and claws are separate elements, so
 * ShowMood, PlayClaws and MoveTo keep them in step. A hit while he aims cancels the strike, and
 * the next step goes on to the monsters.
 */
#include "battle/enemies/bosses/vorn/VornBossBehaviour.h"

#include <algorithm>

#include <cstdlib>
#include <limits>

#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "core/routines/Waiter.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_ASSET(VornBossBehaviour)

void VornBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    BaseBossBehaviour::ReportNeeds(needs);
    for (const std::string& claw : {leftClawName, rightClawName})
        needs.Require(
            claw.empty() || std::ranges::any_of(Battle().AllOf<BossPartElement>(),
                                                [&](const auto& part) { return part->partName == claw; }),
            "his claw \"" + claw + "\" is missing");
}

bool VornBossBehaviour::Initialize(BossElement& boss, VornContext& context) const {
    context.leftClaw = boss.GetBossPart(leftClawName);
    context.rightClaw = boss.GetBossPart(rightClawName);
    if (!Check(context.leftClaw && context.rightClaw,
               "Vorn Boss: Could not find either left or right claw boss part."))
        return false;
    // The distances at the start are kept as his shape: a head in column 5 and claws in 3 and 7
    // give -2 and 2. MoveTo adds them to the new column.
    const int column = boss.MainCell()->coords.x;
    context.leftClawOffset = context.leftClaw->MainCell()->coords.x - column;
    context.rightClawOffset = context.rightClaw->MainCell()->coords.x - column;
    if (AnimationModule* right = context.rightClaw->Animation()) right->UpdateBaseScale({-1, 1, 1});
    return true;
}

// The claws do what the head does.

template <class Action>
static void WithClaws(const VornContext& context, Action action) {
    // A claw that is gone or has no animation is skipped, so the other one still follows the head.
    for (const auto& claw : {context.leftClaw, context.rightClaw})
        if (claw && claw->Animation()) action(*claw->Animation());
}

static void PlayClaws(const VornContext& context, AnimationType type) {
    WithClaws(context, [=](AnimationModule& claw) { claw.PlayAnimation(type); });
}

void VornBossBehaviour::ShowMood(BossElement& boss, const VornContext& context, Mood mood) const {
    if (AnimationModule* head = boss.Animation())
        head->ChangeIdle(mood == Mood::Aiming  ? prepareIdle
                         : mood == Mood::Tired ? tiredIdle
                                               : head->animations.idle);
    const auto claws = mood == Mood::Aiming  ? AnimationType::AttackIdle
                       : mood == Mood::Tired ? AnimationType::DeathIdle
                                             : AnimationType::Idle;
    WithClaws(context, [=](AnimationModule& claw) { claw.ChangeIdle(claws); });
}

Routine VornBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<VornContext> context,
                                  VornPhase phase) {
    if (context->currentPattern == Pattern::MoveAndPrepare) {
        context->currentPattern = Pattern::Attack;
        co_await Attack(boss, context);
        co_return;
    }
    if (context->currentPattern == Pattern::Attack) {
        context->currentPattern = Pattern::Spawn;
        co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
        // With spawnAndPrepare he calls monsters and aims in one turn; otherwise aiming waits for
        // the next step.
        if (!phase.spawnAndPrepare) co_return;
    }
    // Also reached from any pattern not handled above, such as Spawn.
    context->currentPattern = Pattern::MoveAndPrepare;
    co_await MoveAndPrepare(boss, context);
}

// Aiming.

/// The start of a lane that covers a hero; if there are two heroes, the one farther to the right.
int VornBossBehaviour::ChooseColumn(const BossElement& boss) const {
    std::optional<int> chosen;
    for (const MovingElement* hero : {Battle().QuibPlayer(), Battle().ZendriPlayer()})
        if (const auto column = GetXOffsetForPlayer(hero)) {
            // Clamped before the comparison, so what counts is where he can really stand. Columns
            // are compared by their distance from column 0: of 3 and 6 he takes 6, and at a tie
            // the second hero's.
            const int candidate = int(movementRange.Clamp(float(*column)));
            if (!chosen || std::abs(candidate) >= std::abs(*chosen)) chosen = candidate;
        }
    // Without a lane that covers a hero he stays where he is, and MoveTo has nothing to do.
    return chosen.value_or(boss.MainCell()->coords.x);
}

template <class Part>
static Routine Slide(Ref<Part> part, float delay, int column) {
    if (delay > 0) co_await Wait::ForSeconds(delay);
    // The part can be lost during the delay, so it is checked afterwards, and its place is read
    // only then.
    if (!Check(part && part->MainCell(), "Boss claw got destroyed?!")) co_return;
    const glm::ivec2 from = part->MainCell()->coords;
    const auto way = GridTraversal::DirectPath(from, {column, from.y});
    co_await part->MovePathUnchecked({way.begin(), way.end()});
}

/// The claw that is behind pushes off, the head follows, the other claw comes last.
Routine VornBossBehaviour::MoveTo(Ref<BossElement> boss, std::shared_ptr<VornContext> context, int column) {
    const int way = column - boss->MainCell()->coords.x;
    if (way == 0) return {};
    // With cells of size 1, a way of 4 and a speed of 2, the move takes 2 seconds. Overlaps of
    // 0.75 then start the head after 0.5 seconds and the last claw after 1.
    const float time = boss->CurrentGrid()->cellSize * float(std::abs(way)) / boss->moveSpeed;
    const float headDelay = time * (1 - moveHeadOverlap);
    const float clawDelay = headDelay + time * (1 - moveClawOverlap);
    const int left = column + context->leftClawOffset, right = column + context->rightClawOffset;
    std::vector<Routine> moves;
    moves.push_back(Slide(boss, headDelay, column));
    // On the way right the left claw is behind and starts at once; on the way left it is the right
    // one.
    moves.push_back(Slide(context->leftClaw, way > 0 ? 0 : clawDelay, left));
    moves.push_back(Slide(context->rightClaw, way > 0 ? clawDelay : 0, right));
    return Waiter::ForAllEnumerator(*boss, std::move(moves));
}

// Used for the marks and for the strike, so both cover the same cells as long as he doesn't move
// in between.
std::vector<Cell*> VornBossBehaviour::Lanes(const BossElement& boss) const {
    return IterateLanes(*boss.CurrentGrid(), boss.MainCell()->coords, std::numeric_limits<int>::max());
}

Routine VornBossBehaviour::MoveAndPrepare(Ref<BossElement> boss, std::shared_ptr<VornContext> context) {
    ShowMood(*boss, *context, Mood::Calm);
    // The lanes start at his cell, so he must have arrived before they are marked.
    co_await AwaitIfAny(MoveTo(boss, context, ChooseColumn(*boss)));
    const EffectTiming timing = BossActions::Perform(*boss, prepareAttack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    ShowMood(*boss, *context, Mood::Aiming);
    BossActions::MarkCells(*boss, Lanes(*boss), AttackBlow(), BossActions::Holes::Mark);
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

// Striking.

Routine VornBossBehaviour::Attack(Ref<BossElement> boss, std::shared_ptr<VornContext> context) {
    boss->marks.ClearMarks(MarkTag::Attack);
    const EffectTiming timing = BossActions::Perform(*boss, attack);
    PlayClaws(*context, AnimationType::Attack);
    co_await UntilImpact(timing);
    if (!boss->MainCell()) co_return;
    ShowMood(*boss, *context, Mood::Tired);
    for (Cell* cell : Lanes(*boss)) {
        // Disabled cells show no effect, but StrikeCell is called for them like the others.
        if (cell->enabled) Dovarozuv::Perform(strikeEffect, EffectTarget::From(*boss, cell->coords));
        BossActions::StrikeCell(*boss, *cell, AttackBlow());
    }
    if (timing.end > 0) co_await Wait::ForSeconds(timing.end);
}

void VornBossBehaviour::OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) {
    // Read before the base class handles the hit, since the phase may change there.
    const int phaseBefore = boss.CurrentBossPhase();
    LaserBossBehaviour::OnBossDamaged(boss, attack, result);
    const auto context = ContextOf(boss);
    if (!context) return;
    if (boss.CurrentBossPhase() != phaseBefore && !HasDied(result))
        WithClaws(*context, [&](AnimationModule& claw) { Dovarozuv::Perform(clawPhaseEffect, claw); });
    if (context->currentPattern == Pattern::MoveAndPrepare) {
        context->currentPattern = Pattern::Attack;
        boss.marks.ClearMarks(MarkTag::Attack);
    }
    ShowMood(boss, *context, Mood::Tired);
}

void VornBossBehaviour::OnBeforeSpawn(BossElement& boss, BaseBossContext& context) {
    LaserBossBehaviour::OnBeforeSpawn(boss, context);
    const auto own = ContextOf(boss);
    // Ends the tired look left by the strike before the claws play their spawn animation.
    ShowMood(boss, *own, Mood::Calm);
    PlayClaws(*own, AnimationType::Spawn);
}

}  // namespace quib
