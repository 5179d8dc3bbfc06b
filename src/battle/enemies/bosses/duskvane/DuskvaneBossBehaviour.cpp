/*
 * Drives the boss through his turns as a state machine. DoStep looks at the last pattern in the
 * context, writes the next one and awaits the matching strike or hiding routine; the branches that
 * end in a break then go on to call monsters. Events outside his turn steer it too: an opened
 * glitch or a hit overwrites the pattern, and the next DoStep picks up from there. Initialize has
 * to collect the destinations first, because hiding draws its places from them.
 */
#include "battle/enemies/bosses/duskvane/DuskvaneBossBehaviour.h"

#include <algorithm>

#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/markers/MarkerElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/data/Describe.h"
#include "game/flow/DialoguePlayer.h"

namespace quib {

REGISTER_ASSET(DuskvaneBossBehaviour)

void DuskvaneBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    BaseBossBehaviour::ReportNeeds(needs);
    const int places = int(MarkerElement::GetMarkers("Destination").size());
    // The comparison is strict because he needs a place himself: three clones take four markers.
    // Hide checks the same again before it starts.
    needs.Require(
        std::ranges::all_of(phases, [&](const DuskvanePhase& one) { return one.cloneCount < places; }),
        "he and his doubles need a marker \"Destination\" each, to hide there");
}

// He starts with his hitpoints switched off, and Reveal switches them on when he is found. Every
// marker must stand in a cell, as its coordinates are read without a check.
bool DuskvaneBossBehaviour::Initialize(BossElement& boss, DuskvaneContext& context) const {
    boss.Hitpoints()->SetEnabled(false);
    for (const Ref<MarkerElement>& marker : MarkerElement::GetMarkers("Destination"))
        context.destinations.push_back(marker->MainCell()->coords);
    return true;
}

// Each case writes the next pattern before it awaits anything. A change that arrives during the
// wait, such as Damaged, is therefore not overwritten afterwards.
Routine DuskvaneBossBehaviour::DoStep(Ref<BossElement> boss, std::shared_ptr<DuskvaneContext> context,
                                      DuskvanePhase phase) {
    // A reference, so the switch below already sees the Timeout that Reveal may have just set.
    Pattern& pattern = context->currentPattern;
    // With a limit of 6 he hides for six turns and comes out on the seventh. A limit of 4 is
    // reached while the last step is Prepare, so he strikes first and comes out one turn later.
    if (context->IsHiddenPattern() && pattern != Pattern::Prepare &&
        context->hiddenRounds >= phase.maxHiddenRounds)
        Reveal(*boss, *context, nullptr);
    switch (pattern) {
        case Pattern::Start:
            pattern = Pattern::Spawn;
            co_await CounterAtOnce(boss);
            co_await Hide(boss, context, phase);
            co_return;
        case Pattern::Spawn:
            pattern = Pattern::Prepare;
            ++context->hiddenRounds;
            Prepare(*boss, *context, phase);
            co_return;
        case Pattern::Prepare:
            pattern = Pattern::Attack;
            ++context->hiddenRounds;
            co_await Attack(boss, context);
            ShowGiveaway(*boss, *context);
            co_return;
        case Pattern::Attack:
            pattern = Pattern::Spawn;
            ++context->hiddenRounds;
            break;
        case Pattern::Dizzy:
            // With dizzyRounds at 1, the first turn after the find counts down to 0 and does
            // nothing; the second prepares the counter.
            if (context->dizzyRemainingRounds > 0) {
                --context->dizzyRemainingRounds;
                co_return;
            }
            pattern = Pattern::PrepareCounter;
            boss->Hitpoints()->SetEnabled(false);
            PrepareCounter(*boss);
            co_await NextFrame();
            // The exchange returns the old flag, so the dialogue plays the first time and later
            // turns end here.
            if (std::exchange(context->bossFirstCounterAttack, true)) co_return;
            FocusOnBoss(*boss);
            co_await PlayDialogue(bossFirstCounterAttack, DialoguePlayer::Skip::Allowed);
            EnemyTurnCamera(*boss);  // back to the whole field: the heroes plan now
            co_return;
        case Pattern::PrepareCounter:
            pattern = Pattern::Spawn;
            co_await AttackCounter(boss);
            co_await Hide(boss, context, phase);
            break;
        case Pattern::Timeout:
            pattern = Pattern::Spawn;
            co_await CounterAtOnce(boss);
            co_await Hide(boss, context, phase);
            break;
        case Pattern::Damaged:
            pattern = Pattern::Spawn;
            co_await Hide(boss, context, phase);
            break;
    }
    // Reached by the cases that break; those that return call no monsters this turn.
    co_await Spawn(boss, phase.monsterSpawnCount, phase.spawnElements);
}

/// He is hidden then, so only his figure changes: the effect of that clip would give him away.
void DuskvaneBossBehaviour::OnSpawn(BossElement& boss, BaseBossContext& context) {
    BossBehaviour::OnSpawn(boss, context);
    if (!boss.Animation()) return;
    const AnimationPair& attackIdle = boss.Animation()->animations.attackIdle;
    boss.Animation()->ChangeIdle({.down = attackIdle.down, .up = attackIdle.up});
}

/// He can be hurt once per find.
void DuskvaneBossBehaviour::OnBossDamaged(BossElement& boss, const ElementAttack& attack,
                                          DamageResult result) {
    BossBehaviour::OnBossDamaged(boss, attack, result);
    // Further blows are shut out until Reveal enables the hitpoints again. The pattern set below
    // makes his next turn hide him without a counter.
    boss.Hitpoints()->SetEnabled(false);
    if (const auto context = ContextOf(boss)) {
        context->currentPattern = Pattern::Damaged;
        if (context->foundIn) context->foundIn->SetHitpointsEnabled(boss, false);  // it may still release him
    }
    if (boss.Animation() && !HasDied(result)) boss.Animation()->ResetIdle();
}

std::optional<glm::ivec2> DuskvaneBossBehaviour::EndCameraCoords(const BossElement& boss) const {
    return boss.MainCell() ? std::optional(boss.MainCell()->coords + bossCameraOffset) : std::nullopt;
}

void DuskvaneBossBehaviour::FocusOnBoss(const BossElement& boss) const {
    if (boss.MainCell())
        BossActions::MoveCamera(boss.MainCell()->coords + bossCameraOffset, endCameraZoom, endCameraDuration);
}

}  // namespace quib
