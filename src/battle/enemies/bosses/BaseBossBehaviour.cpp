/*
 * Runs a boss fight from his turns to the end of the level. The state of the fight is kept in the
 * BossElement, as its context and the index of its stage. Turns and hits derive the stage anew
 * from the hitpoints; the music follows it, and a hit can also bring an effect and a camera move.
 * DeathCoroutine shows the end, strikes down the remaining enemies and completes the level.
 */
#include "battle/enemies/bosses/BaseBossBehaviour.h"

#include <algorithm>
#include <limits>

#include "battle/enemies/bosses/BossActions.h"
#include "battle/enemies/bosses/BossElement.h"
#include "battle/flow/Battleground.h"
#include "battle/flow/music/BattleMusicDirector.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/markers/RegionMarkerElement.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/log/Log.h"
#include "input/camera/CameraMovement.h"
#include "presentation/audio/Sound.h"

namespace quib {

// His turn.

std::shared_ptr<BaseBossContext> BaseBossBehaviour::GetOrCreateBossContext(BossElement& boss) {
    // Created on first use. A null result is not remembered, so the next call tries again.
    if (!boss.bossContext) boss.bossContext = CreateContext(boss);
    return boss.bossContext;
}

bool BaseBossBehaviour::Use(EnemyElement& element, const EnemyProfile&, EnemyPatternContext& context) {
    auto* boss = dynamic_cast<BossElement*>(&element);
    if (!boss || !Check(!Phases().empty(), "{0} has no phases", boss->Owner().Name()) ||
        !GetOrCreateBossContext(*boss))
        return false;
    // The highest possible count, as his plan is meant to last for the whole battle.
    context.remainingTurns = std::numeric_limits<int>::max();
    return true;
}

Routine BaseBossBehaviour::DoTurn(Ref<EnemyElement> element, EnemyPatternContext) {
    auto* boss = dynamic_cast<BossElement*>(element.Get());
    if (!boss || !boss->MainCell() || !GetOrCreateBossContext(*boss)) return {};
    // The stage comes first, as the music is read from it.
    UpdateCurrentPhase(*boss);
    ChangeMusic(GetPhase(*boss), false);
    return TakeTurn(boss);
}

void BaseBossBehaviour::ReportNeeds(LevelNeeds& needs) const {
    needs.Require(!Phases().empty(), "the legend doesn't say what he does: its \"behaviour\" has no phases");
    needs.Require(RegionMarkerElement::IsWhole("Spawn"),
                  "no region \"Spawn\", with a Min and a Max, says where his monsters come");
}

// The stages of the fight.

int BaseBossBehaviour::FindCurrentPhaseIndex(BossElement& boss) const {
    HitpointsModule* hitpoints = boss.Hitpoints();
    // Without hitpoints he counts as unhurt. The 1 keeps a maximum of 0 from dividing by zero.
    const float ratio =
        hitpoints ? float(hitpoints->Hitpoints()) / float(std::max(hitpoints->MaxHitpoints(), 1)) : 1;
    const auto phases = Phases();
    int best = -1;
    for (int i = 0; i < int(phases.size()); ++i) {
        const float limit = phases[i]->maxHitpoints;
        // For limits 1, 0.6 and 0.3, a boss with 50 of 100 hitpoints has a ratio of 0.5: stages 0
        // and 1 fit, and 1 has the lower limit. The order of the list matters only for equal
        // limits, where the first wins.
        if (ratio <= limit && (best < 0 || limit < phases[best]->maxHitpoints)) best = i;
    }
    return best;
}

void BaseBossBehaviour::UpdateCurrentPhase(BossElement& boss) const {
    boss.SetCurrentBossPhase(FindCurrentPhaseIndex(boss));
}

const BossPhase* BaseBossBehaviour::GetPhase(const BossElement& boss) const {
    const auto phases = Phases();
    const int current = boss.CurrentBossPhase();
    // The index is -1 while no stage is reached, which gives null here.
    return 0 <= current && current < int(phases.size()) ? phases[current] : nullptr;
}

static void PlayMusic(MusicType type, bool immediate) {
    auto* music = Battleground::Current().Get<BattleMusicDirector>();
    if (music && type != MusicType::None) music->Change(type, immediate);
}

void BaseBossBehaviour::ChangeMusic(const BossPhase* phase, bool immediate) {
    if (phase) PlayMusic(phase->musicType, immediate);
}

// Events of the fight.

static Routine WaitForMovementEndAndHold(std::shared_ptr<CameraMovement> movement, float holdTime) {
    // The movement is passed by value, so this routine keeps it alive until the camera arrives.
    co_await *movement;
    co_await Wait::ForSeconds(holdTime);
}

void BaseBossBehaviour::OnBossDamaged(BossElement& boss, const ElementAttack& attack, DamageResult result) {
    const int phaseBefore = boss.CurrentBossPhase();
    UpdateCurrentPhase(boss);
    // A fatal hit can also cross into another stage, but then silence takes the place of its music
    // and effect.
    if (HasDied(result)) {
        PlayMusic(MusicType::Silence, true);
    } else {
        ChangeMusic(GetPhase(boss), true);
        if (boss.CurrentBossPhase() != phaseBefore) BossActions::Perform(boss, phaseEffect);
    }
    const bool isBeingDefeated = Battle().IsLevelEnding();  // then the camera has better things to do
    if (bossDamageHold <= 0 || isBeingDefeated || !boss.MainCell()) return;
    const auto movement =
        BossActions::MoveCamera(boss.MainCell()->coords + bossCameraOffset, bossCameraZoom, cameraTransition);
    // Without waitOnCoroutines the camera still moves, but the attacker isn't held up by it.
    if (movement && attack.waitOnCoroutines)
        attack.waitOnCoroutines->Add(boss.Start(WaitForMovementEndAndHold(movement, bossDamageHold)));
}

bool BaseBossBehaviour::EnemyTurnCamera(BossElement&) {
    return ShowField();
}

bool BaseBossBehaviour::ShowField() const {
    // Either value at its default means that no view is set, so cell (0, 0) itself can't be
    // chosen.
    if (turnCameraCoords == glm::ivec2(0) || turnCameraZoom <= 0) return false;
    return BossActions::MoveCamera(turnCameraCoords, turnCameraZoom, cameraTransition) != nullptr;
}

Routine BaseBossBehaviour::MoveBoss(BossElement& boss, glm::ivec2 target, float speed) {
    return boss.MoveTo(target, speed);
}

/// On the side from which we see him.
static float LengthFor(const AnimationPair& pair, glm::ivec2 direction) {
    const auto clip = AnimationModule::Choose(direction, pair.down, pair.up);
    return clip ? float(clip->Length()) : 0;
}

Routine BaseBossBehaviour::DeathCoroutine(Ref<BossElement> boss) {
    Battle().SetCurrentPhase(Phase::Other);
    Sound::Play(*boss, Battleground::Current().bossEndBreak.Get());
    if (const auto coords = EndCameraCoords(*boss)) {
        BossActions::MoveCamera(*coords, endCameraZoom, endCameraDuration);
        co_await Wait::ForSeconds(endCameraDuration);
    }
    // Held during the camera move, and released before the clean-up and the wait for his own death
    // below.
    DeathLock::Current().Release();
    // He can be gone after a wait, so the Ref is tested anew from here on.
    if (boss) OnDeathCleanUp(*boss);
    if (boss && boss->Animation() && deathAnimation.IsSet()) {
        if (boss->Hitpoints()) co_await AwaitIfAny(boss->Hitpoints()->Death());  // what every death shows
        if (boss) {
            boss->Animation()->PlayAnimation(deathAnimation, true);
            // A missing clip counts as length 0, so he freezes without delay.
            co_await Wait::ForSeconds(deathAnimationLength < 0 ? LengthFor(deathAnimation, boss->Direction())
                                                               : deathAnimationLength);
        }
        if (boss) boss->Animation()->Freeze();
    }
    if (boss && destroyBoss) boss->Owner().Destroy();
    co_await Wait::ForSeconds(endWaitDuration);
    // The level may have ended during the waits, and must not be completed again.
    const bool hasLeft = Battle().CurrentPhase() == Phase::LevelEnd;
    if (!hasLeft) Battle().CompleteLevel(endLoadScreen ? &*endLoadScreen : nullptr);
}

std::optional<glm::ivec2> BaseBossBehaviour::EndCameraCoords(const BossElement&) const {
    return endCameraCoords == glm::ivec2(0) ? std::nullopt : std::optional(endCameraCoords);
}

void BaseBossBehaviour::OnDeathCleanUp(BossElement& boss) {
    constexpr int deadly = 9999;
    boss.marks.ClearMarks();
    // Goes through a copy, as the attacks can change the battle's own list. The Ref is tested
    // because one death may take other elements along.
    for (const Ref<CellElement>& element : std::vector(Battle().AllElements()))
        if (element && Battleground::ElementCountsAsEnemy(*element, false, true, true))
            element->ReceiveAttack({.damage = deadly, .damageType = DamageType::Pierce});
}

}  // namespace quib
