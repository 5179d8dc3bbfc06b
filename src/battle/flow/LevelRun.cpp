/*
 * Leads a level from phase to phase. Begin opens it and hands over to the enemies if there is a
 * boss, otherwise to the planning; ResolvePlayers leads on to the traps, these to the enemies, and
 * the hazards back to the planning. Before a phase starts the next one, it checks that it is still
 * the current phase itself, so an end of the level in the meantime isn't overwritten. Other code
 * joins in through hooks and through one shared queue. A defeat comes in from the side, by the
 * event that MainPlayerDied listens to.
 */
#include "battle/flow/LevelRun.h"

#include <algorithm>
#include <cmath>

#include "battle/flow/Battleground.h"
#include "battle/flow/DefeatSequence.h"
#include "battle/flow/EnemyPhase.h"
#include "battle/flow/heroes/PlayerElement.h"
#include "battle/grid/field/ElementBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "battle/grid/lighting/GridFog.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"
#include "engine/drawing/Material.h"
#include "engine/log/Log.h"
#include "engine/scenes/Scenes.h"
#include "game/catalog/BattleChapter.h"
#include "game/catalog/BattleLevel.h"
#include "game/flow/DialoguePlayer.h"
#include "game/flow/GameManager.h"
#include "game/save/SaveKeeper.h"

namespace quib {

REGISTER_COMPONENT(LevelRun)

void LevelRun::OnEnabled() {
    // One container is enough to notice the fall of either hero. The main player must already be
    // known here, since nothing subscribes later.
    const PlayerElement* main = Battleground::Current().MainPlayer();
    if (main && main->Hitpoints())
        WhileEnabled(main->Hitpoints()->Container().OnHitpointsDepleted, &LevelRun::MainPlayerDied);
}

static void FillHitpoints(const CellElement& element, float share) {
    if (!element.Hitpoints()) return;
    HitpointsContainer& hitpoints = element.Hitpoints()->Container();
    const float wanted =
        std::nearbyint(share * float(hitpoints.MaxHitpoints()));  // rounds halves to the nearest even
    // At least 1, so that nobody starts dead: a share of 0.1 of 4 hitpoints is 0.4, is rounded to
    // 0 and becomes 1. Half of 5 is 2.5 and becomes 2.
    hitpoints.ChangeHitpoints(std::max(int(wanted), 1), {.skipAnimations = true});
}

Routine LevelRun::Begin() {
    Battleground& battle = Battleground::Current();
    const Ref<BattleLevel> level = battle.Level();
    GameSave* save = SaveKeeper::Current().Save();
    // A level without a chapter is being tried out by itself and leaves no trace in the save.
    if (level && level->chapter && save) {
        save->SetLastBattleLocation(GameSaveReference::FromLevel(*level));
        save->SetLevelState(*level, GameSave::LevelState::Unlocked);
    }
    if (battle.MainPlayer())
        FillHitpoints(*battle.MainPlayer(), battle.CurrentGrid()->blueprint->lifeAtStart);
    if (battle.Boss()) FillHitpoints(*battle.Boss(), 1);
    battle.SetCurrentPhase(Phase::LevelStart);
    if (level && level->chapter) {
        const BattleChapter& chapter = *level->chapter;
        if (auto* fog = battle.CurrentGrid()->Get<GridFog>()) fog->material = chapter.shadowMaterial;
        // Without a save, the dialogue counts as not played yet. ResolvePlayers relies on this
        // flag being set only if there is a level with a chapter.
        triggerComboTuto = chapter.triggerTutoComboOnCombo && chapter.tutoCombo.IsSet() &&
                           !(save && save->HasDialogBeenPlayed(chapter.tutoCombo));
    }
    if (level) co_await AwaitIfAny(PlaySkippableDialogue(level->startDialogue));
    co_await RunQueues(Phase::LevelStart);
    // Whatever changed the phase during the queues also decides how it goes on.
    if (battle.CurrentPhase() != Phase::LevelStart) co_return;
    // A boss has the first turn, before the player can plan.
    if (battle.Boss())
        battle.StartPhaseCoroutine(Phase::Enemies, EnemyPhase::Run(this));
    else
        battle.PhasePlayerPlanification();
}

Routine LevelRun::PlaySkippableDialogue(DialogueReference dialogue) {
    return PlayDialogue(std::move(dialogue), DialoguePlayer::Skip::Allowed);
}

Routine LevelRun::RunOn(Ref<Component> host, Routine routine) {
    struct Part {
        ~Part() { handle.Stop(); }
        RoutineHandle handle;
    };
    // Must be asked before the move below, which leaves the routine empty.
    const bool isAny = bool(routine);
    // The handle lives in the frame of this routine. If the caller is stopped while waiting, the
    // frame is destroyed, and the destructor of Part stops the hosted routine too. The host must
    // exist at this point, so callers check it first.
    const Part part{host->Start(std::move(routine))};
    if (isAny) co_await part.handle;
}

Routine LevelRun::RunHook(ListenerList<Routine>::Snapshot listeners, Phase phase) {
    // The snapshot doesn't change when listeners come or go during a wait. That is why each one is
    // checked for being alive just before its call.
    for (const auto& listener : listeners) {
        if (Battle().CurrentPhase() != phase) co_return;
        if (!listener.IsAlive()) continue;
        Routine answer;
        // One failing listener is logged and must not take the others, and the rest of the phase,
        // down with it.
        try {
            answer = listener();
        } catch (...) {
            LogCurrentException(listener.ListeningComponent(), "a hook of the turn");
        }
        // Runs on the level run itself, unlike in RunOn. If the waiting phase is stopped, this
        // routine still goes on.
        co_await Start(std::move(answer));
    }
}

// Numbers start at 1 and go on rising even after ClearQueue, so an old number can't cancel a newer
// routine.
int LevelRun::Queue(Routine routine, GridBattle::Priority priority) {
    queue.push_back({++lastNumber, priority, std::move(routine)});
    return lastNumber;
}

// False once the routine has started, because RunQueue takes it out of the list first.
bool LevelRun::CancelQueued(int number) {
    return std::erase_if(queue, [&](const Queued& one) { return one.number == number; }) > 0;
}

/// Includes routines that are queued in the meantime.
Routine LevelRun::RunQueue(GridBattle::Priority priority, Phase phase) {
    // If the phase changes, the remaining routines stay in the queue for a later phase.
    while (Battle().CurrentPhase() == phase) {
        // Finds the oldest one of this priority, so equals run in the order in which they were
        // queued.
        auto next = std::ranges::find(queue, priority, &Queued::priority);
        if (next == queue.end()) co_return;
        // Taken out before it runs: it may queue or cancel others itself, which would make the
        // iterator invalid.
        Routine routine = std::move(next->routine);
        queue.erase(next);
        co_await Start(std::move(routine));
    }
}

/// Starts over if more have been queued with high priority: a camera move may have reached an objective.
Routine LevelRun::RunQueues(Phase phase) {
    // If the first of two normal routines queues an urgent one, the second normal one still runs
    // before it, and then the loop comes round to the urgent one. Each priority in use needs its
    // call here, or the queue would never become empty.
    do {
        co_await RunQueue(GridBattle::Priority::High, phase);
        co_await RunQueue(GridBattle::Priority::Normal, phase);
    } while (!queue.empty() && Battle().CurrentPhase() == phase);
}

Routine LevelRun::ResolvePlayers() {
    Battleground& battle = Battleground::Current();
    const auto heroes = battle.AttackingPlayers();
    // Asked before anybody moves, and kept for the tutorial below, when the attack is long over.
    const bool isTogether = std::ranges::any_of(
        heroes, [](const Ref<PlayerElement>& hero) { return hero && hero->WillDoCombinationAttack(); });
    co_await (isTogether ? MoveAndAttackTogether(heroes) : MoveAndAttackInTurn(heroes));
    // The holds of the two attack routines have ended with them, so this waits for those of
    // others.
    co_await While([] { return DeathLock::Current().IsOn(); });  // traps may still be about to strike
    battle.ClearAttackingPlayers();
    co_await Wait::ForSeconds(battle.waitAfterPlayerTurn);
    // The flag is only cleared after an attack together, so turns before that don't use up the
    // tutorial. Afterwards it can't play again in this run.
    if (isTogether && std::exchange(triggerComboTuto, false))
        co_await AwaitIfAny(PlaySkippableDialogue(battle.Level()->chapter->tutoCombo));
    co_await RunHook(battle.OnAfterPlayerResolution.Listeners(), Phase::PlayerResolution);
    co_await RunQueues(Phase::PlayerResolution);
    if (battle.CurrentPhase() == Phase::PlayerResolution)
        battle.StartPhaseCoroutine(Phase::Traps, RunTrapsPhase());
}

static bool IsPickupUnderWay() {
    // A pickup that can't be picked up at the moment counts as still on its way.
    return std::ranges::any_of(Battle().AllElements(), [](const Ref<CellElement>& element) {
        const auto* pickup =
            element->Is(ElementKind::Pickup) ? dynamic_cast<IPickup*>(element.Get()) : nullptr;
        return pickup && !pickup->CanBePickedUp();
    });
}

Routine LevelRun::MoveAndAttackTogether(std::vector<Ref<PlayerElement>> heroes) {
    // Being a local, the lock is released however the routine ends, even if it is stopped halfway.
    const DeathLock::Hold lock;
    // All heroes arrive before the first one strikes: A moves, B moves, A strikes, B strikes. In
    // MoveAndAttackInTurn it is A moves, A strikes, B moves, B strikes.
    for (const Ref<PlayerElement>& hero : heroes)
        if (hero) co_await RunOn(hero, hero->Move());
    co_await While(&IsPickupUnderWay);
    for (const Ref<PlayerElement>& hero : heroes)
        if (hero) co_await RunOn(hero, hero->CarryOutAttack());
}

Routine LevelRun::MoveAndAttackInTurn(std::vector<Ref<PlayerElement>> heroes) {
    const DeathLock::Hold lock;
    DeathLock::Current().SetShowDeathIdleDuringDeathLock(heroes.size() > 1);
    for (size_t i = 0; i < heroes.size(); ++i) {
        // Only between heroes, so one alone causes no delay.
        if (i > 0) co_await Wait::ForSeconds(Battleground::Current().waitBetweenPlayerTurns);
        if (heroes[i]) co_await RunOn(heroes[i], heroes[i]->Move());
        // Checked again, since the hero may have disappeared during the move.
        if (heroes[i]) co_await RunOn(heroes[i], heroes[i]->CarryOutAttack());
    }
}

Routine LevelRun::RunTrapsPhase() {
    Battleground& battle = Battleground::Current();
    co_await While([&] { return battle.EventsInProgress() > 0; });
    co_await RunHook(battle.OnBeforeTrapsTurns.Listeners(), Phase::Traps);
    // After the hook, so that it goes by the state in which the traps have left the field.
    EnemyProximityDetectionModule::UpdateEnemiesToAlert();
    co_await NextFrame();
    if (battle.CurrentPhase() == Phase::Traps)
        battle.StartPhaseCoroutine(Phase::Enemies, EnemyPhase::Run(this));
}

static bool HasExpiredBuff(const HeroPair& heroes) {
    return std::ranges::any_of(heroes.All(), [](const Ref<PlayerElement>& hero) {
        return hero && std::ranges::any_of(hero->AllBuffs(), &ElementBuff::HasExpired);
    });
}

/// Buffs that ended with the last turn only disappear in the next frame. Invisible heroes are then visible
/// again, and can use the attacks that would have given them away.
static Routine ChooseAttacksWithoutExpiredBuffs() {
    co_await NextFrame();
    Battleground& battle = Battleground::Current();
    // The phase may have moved on during that frame, and then no attacks must be marked any more.
    if (battle.CurrentPhase() == Phase::PlayerPlanification) battle.heroes.ChooseAndMarkAttacks(nullptr);
}

Routine LevelRun::RunHazardsPhase() {
    Battleground& battle = Battleground::Current();
    co_await NextFrame();
    co_await RunHook(battle.OnAfterHazards.Listeners(), Phase::Hazards);
    co_await RunQueues(Phase::Hazards);
    if (battle.CurrentPhase() != Phase::Hazards) co_return;
    battle.PhasePlayerPlanification();
    // Not awaited, since it belongs to the planning that has just begun, while this routine
    // belongs to the hazards.
    if (HasExpiredBuff(battle.heroes)) Start(ChooseAttacksWithoutExpiredBuffs());
}

void LevelRun::MainPlayerDied(const HitpointsDepletedEventArgs& depletion) {
    // If the claim fails, the level is already ending in another way, and this death changes
    // nothing.
    if (!Battle().ClaimLevelEnd()) return;
    // Both heroes share their hitpoints, so the last blow may have struck either.
    auto* fallen = dynamic_cast<PlayerElement*>(depletion.attack.target.Get());
    // The name is passed on as a copy, because the killer may be gone when LoseLevel has finished
    // waiting.
    const Ref<CellElement> killer = depletion.attack.OriginOrAttacker();
    Start(LoseLevel(fallen ? fallen : Battleground::Current().MainPlayer(),
                    killer ? killer->Owner().Name() : ""));
}

/// A hero may fall just before the phase changes, in a door that a button then closes.
Routine LevelRun::LoseLevel(Ref<PlayerElement> fallen, std::string killedBy) {
    Battleground& battle = Battleground::Current();
    // A change that is still pending would otherwise replace the end of the level set below.
    co_await While([&] { return battle.IsAboutToChangePhase(); });
    battle.PhaseLevelEnd(QuibAnalytics::LevelEnd::EndType::Death, killedBy);
    LogInfo("Player has died?!");
    auto* defeat = battle.Get<DefeatSequence>();
    co_await (defeat ? defeat->Play(fallen) : RestartLevel());
}

Routine LevelRun::RestartLevel() {
    Battleground& battle = Battleground::Current();
    co_await Wait::ForUnscaledSeconds(battle.waitBeforeLevelEnd);
    // Asked after the wait, during which the player may have chosen to go elsewhere.
    const bool isLeaving = battle.Level() && GameManager::Current().IsLoading();
    if (battle.Level() && !isLeaving) battle.LoadLevel(*battle.Level(), nullptr, false);
}

}  // namespace quib
