/*
 * Decides which blows hurt a boss and turns those that do into reactions. A blow passes
 * ReceiveAttack and TakeDamage; if it hurts him, a reaction is queued, which fires the triggers of
 * his current stage before the traps act. Running out of hitpoints takes another path, through an
 * event, to his death and that of his parts. The level start must come first, as it collects the
 * parts and fills the profile context in which his behaviour is looked up.
 */
#include "battle/enemies/bosses/BossElement.h"

#include "battle/enemies/bosses/BaseBossBehaviour.h"
#include "battle/enemies/bosses/BossPartElement.h"
#include "battle/enemies/bosses/InvisibleBossPhaseTrigger.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/basics/Time.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "options/Texts.h"
#include "presentation/effects/Dovarozuv.h"

namespace quib {

REGISTER_COMPONENT(BossElement)

BossElement* BossElement::Main() {
    const Battleground* battle = Battleground::Main();
    return battle ? dynamic_cast<BossElement*>(battle->Boss()) : nullptr;
}

void BossElement::OnEnabled() {
    EnemyElement::OnEnabled();
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &BossElement::PhaseChanged);
    if (Hitpoints())
        WhileEnabled(Hitpoints()->Container().OnHitpointsDepleted, &BossElement::HitpointsDepleted);
}

/// His behaviour plays his death and removes him afterwards.
void BossElement::OnAddedToGrid() {
    EnemyElement::OnAddedToGrid();
    if (Hitpoints()) Hitpoints()->destroyOnDeath = false;
}

BaseBossBehaviour* BossElement::BossBehaviour() const {
    return dynamic_cast<BaseBossBehaviour*>(ProfileCtx().behaviour.Get());
}

void BossElement::SetCurrentBossPhase(int value) {
    // The new value is stored before the event, so listeners already read it; setting the same
    // stage again tells them nothing.
    if (std::exchange(currentBossPhase, value) != value) OnBossPhaseChanged(*this, value);
}

void BossElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::PlayerPlanification) damagedThisRound = false;
    if (to == Phase::LevelStart && MainCell()) StartLevel();
}

/// The same level may be starting again.
void BossElement::StartLevel() {
    parts = Battle().AllOf<BossPartElement>();
    bossContext = nullptr;
    SetCurrentBossPhase(-1);
    // Comes last, so that it finds the new parts, no context left from an earlier start, and the
    // stage at -1.
    profileCtx = enemyProfile ? enemyProfile->PrepareTurn(*this, {}) : EnemyPatternContext();
}

BossPartElement* BossElement::GetBossPart(std::string_view name) const {
    const auto found = GetBossParts(name);
    return found.empty() ? nullptr : found.front().Get();
}

std::vector<Ref<BossPartElement>> BossElement::GetBossParts(std::string_view name) const {
    std::vector<Ref<BossPartElement>> found;
    for (const Ref<BossPartElement>& part : parts)
        if (part && EqualsIgnoreCase(part->partName, name)) found.push_back(part);
    return found;
}

DamageResult BossElement::ReceiveAttack(ElementAttack attack) {
    const DamageResult result = TakeDamage(attack);
    if (WasIgnored(result)) ShrugOff(*this, attack);
    return result;
}

void BossElement::ShrugOff(CellElement& struck, const ElementAttack& attack) {
    const Ref<CellElement> attacker = attack.OriginOrAttacker();
    const float now = World::Current().time.Now();
    // The exchange stands last in the condition, so probes and blows by others don't use up this
    // moment. If one blow strikes three of his cells at the same time, the effect plays once.
    if (attack.isProbe || !attacker || !attacker->Is(ElementKind::Player) ||
        std::exchange(shruggedOffAt, now) == now)
        return;
    Dovarozuv::Perform(shrugOff, struck.Animation() ? static_cast<Component&>(*struck.Animation()) : struck);
}

bool BossElement::Ignores(const ElementAttack& attack) const {
    const bool isOfRightType = attack.damageType == DamageType::Regular
                                   ? damagedByRegularType
                                   : HasAny(attack.damageType, damagedByTypes);
    return !isOfRightType || (damageOncePerRound && damagedThisRound);
}

DamageResult BossElement::TakeDamage(ElementAttack attack) {
    if (Ignores(attack)) return DamageResult::Ignored;
    if (fixReceivedDamage > 0) attack.damage = fixReceivedDamage;
    // Must be read before the blow lands: afterwards it's unknown whether this one or an earlier
    // one depleted him.
    const bool wasAlive = !IsDepleted();
    const DamageResult result = EnemyElement::ReceiveAttack(attack);
    // Probes only ask for the result, so they must not use up the round's hit or queue a reaction.
    if (attack.isProbe || !wasAlive || !HasAny(result, DamageResult::Damaged)) return result;
    if (IsDepleted() && !HasDied(result)) return DamageResult::Died;  // with the ghost in him, a moment ago
    damagedThisRound = true;
    Battle().OnBeforeTrapsTurns.Subscribe(this, &BossElement::BeforeTraps);
    if (BaseBossBehaviour* behaviour = BossBehaviour()) behaviour->OnBossDamaged(*this, attack, result);
    return result;
}

/// Once for each hit.
Routine BossElement::BeforeTraps() {
    // Leaves the event first, or this hit would be answered again before the traps of the next
    // turn.
    Battle().OnBeforeTrapsTurns.Unsubscribe(this, &BossElement::BeforeTraps);
    return ReactToDamage();
}

Routine BossElement::ReactToDamage() {
    bool isShown = false;
    for (const auto& trigger : Battle().AllOf<InvisibleBossPhaseTrigger>()) {
        // Stages count from 0 here and from 1 in the triggers: in stage 1, those with a `phase` of
        // 2 fire. The stage is read anew for each trigger, since it may change during the wait for
        // the previous one.
        if (!trigger || !trigger->MustTrigger(currentBossPhase + 1)) continue;
        if (!std::exchange(isShown, true) && BossBehaviour()) BossBehaviour()->ShowField();
        OnPhaseTrigger();
        co_await AwaitIfAny(trigger->Trigger(true));
    }
}

void BossElement::HitpointsDepleted(const HitpointsDepletedEventArgs& depletion) {
    if (depletion.deathLocked) return;
    const Ref<LevelRun> run = Battleground::Current().Run();
    BaseBossBehaviour* behaviour = BossBehaviour();
    // ClaimVictory stands last, so victory isn't claimed unless there is a run and a behaviour to
    // play his death. His parts are killed either way.
    if (run && behaviour && Battle().ClaimVictory()) run->Start(behaviour->DeathCoroutine(this));
    KillParts(depletion.attack);
}

void BossElement::KillParts(const ElementAttack& attack) {
    constexpr int deadly = 9999;
    // Loops over a copy, so that the list may change while the blows land. He is named as the
    // attacker because parts with `onlyDamagedByBoss` ignore blows by anyone else.
    for (const Ref<BossPartElement>& part : std::vector(parts))
        if (part && part->Hitpoints())
            part->ReceiveAttack({.damage = deadly,
                                 .damageType = attack.damageType,
                                 .origin = attack.origin,
                                 .attacker = this});
}

Routine BossElement::MoveBoss(glm::ivec2 target, float speed) {
    if (BaseBossBehaviour* behaviour = BossBehaviour()) return behaviour->MoveBoss(*this, target, speed);
    LogWarning("MoveBoss: Boss behaviour not yet initialized");
    return MoveTo(target, speed);
}

std::optional<glm::ivec2> BossElement::EffectCoords() const {
    return MainCell() ? std::optional(AllCells()[AllCells().size() / 2]->coords) : std::nullopt;
}

bool BossElement::MoveEnemyTurnCamera() {
    BaseBossBehaviour* behaviour = MainCell() ? BossBehaviour() : nullptr;
    return behaviour && behaviour->EnemyTurnCamera(*this);
}

void BossElement::ReportNeeds(LevelNeeds& needs) const {
    // Looks in the profile itself, because BossBehaviour() finds nothing before the level has
    // started. Only the first behaviour is checked.
    const auto* behaviour =
        enemyProfile && !enemyProfile->behaviours.empty()
            ? dynamic_cast<const BaseBossBehaviour*>(enemyProfile->behaviours.front().Get())
            : nullptr;
    needs.Require(behaviour, "his profile has no behaviour of a boss");
    if (behaviour) behaviour->ReportNeeds(needs);
}

}  // namespace quib
