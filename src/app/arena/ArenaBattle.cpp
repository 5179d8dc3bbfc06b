/*
 * Drives the phases of the arena by two routines that run side by side. A deed marks a turn as
 * due, and one routine goes through the phases after a turn until none is due; the other waits for
 * fire and brings the hazards between such turns. Both wait on hooks and look at the phase
 * afterwards, since the level can end meanwhile. It ends when a death leaves no main player.
 */
#include "app/arena/ArenaBattle.h"

#include <algorithm>

#include "app/arena/ArenaHero.h"
#include "battle/grid/attacks/DeathLock.h"
#include "core/routines/Wait.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"
#include "engine/ui/AuthoredCall.h"

namespace quib {

REGISTER_COMPONENT(ArenaBattle)
REGISTER_CALL(ArenaBattle, StartAnew)

void ArenaBattle::OnEnabled() {
    if (!Check(BecomeMain(), "{0}: there is another battle already", Owner().Path()))
        return SetEnabled(false);
    WhileEnabled(DeathLock::Current().OnAnyHitpointsDepleted, &ArenaBattle::SomebodyDied);
}

std::vector<ArenaHero*> ArenaBattle::Heroes() const {
    std::vector<ArenaHero*> heroes;
    for (const Ref<CellElement>& element : AllElements())
        if (auto* hero = dynamic_cast<ArenaHero*>(element.Get())) heroes.push_back(hero);
    return heroes;
}

MovingElement* ArenaBattle::QuibPlayer() const {
    for (ArenaHero* hero : Heroes())
        if (hero->isMascot) return hero;
    return nullptr;
}

MovingElement* ArenaBattle::ZendriPlayer() const {
    for (ArenaHero* hero : Heroes())
        if (!hero->isMascot) return hero;
    return nullptr;
}

void ArenaBattle::SomebodyDied(const HitpointsDepletedEventArgs&) {
    if (IsLevelReady() && !MainPlayer()) EndLevel();
}

void ArenaBattle::StartLevel() {
    SetCurrentPhase(Phase::LevelStart);
    SetCurrentPhase(Phase::PlayerPlanification);
    LetBurn();
}

void ArenaBattle::StartAnew() {
    if (!grid) return;
    // A pass that still waits on a hook is stopped, and its due turn forgotten, before the grid
    // goes: the old level must not run on in the new one.
    turns.Stop();
    isTurnDue = false;
    SetCurrentPhase(Phase::LevelEnd);
    grid->SetEnabled(false);
    grid->SetEnabled(true);
    StartLevel();
}

void ArenaBattle::CompleteLevel(const LoadSettings*) {
    SetCurrentPhase(Phase::LevelEnd);
    OnDecided(MainPlayer() != nullptr);
    for (ArenaHero* hero : Heroes())
        hero->Cheer();
}

int ArenaBattle::QueueCoroutine(Routine routine, Priority) {
    Start(std::move(routine));
    return 0;
}

void ArenaBattle::PassTurn() {
    isTurnDue = true;
    // Deeds during a pass merge: three of them set the flag three times, and the running pass
    // makes one more round.
    if (!turns.IsRunning()) Start(PassTurns(), turns);
}

/// Whoever wins or loses the level meanwhile changes the phase, and the turn is over.
Routine ArenaBattle::PassTurns() {
    const std::pair<Phase, const AwaitedHooks<>*> course[] = {
        {Phase::PlayerResolution, &OnAfterPlayerResolution},
        {Phase::Traps, &OnBeforeTrapsTurns},
        {Phase::Enemies, &OnAfterEnemyTurns},
    };
    while (IsLevelReady() && std::exchange(isTurnDue, false)) {
        for (const auto& [phase, hook] : course) {
            SetCurrentPhase(phase);
            co_await hook->Ask();
            if (CurrentPhase() != phase) co_return;
        }
        SetCurrentPhase(Phase::PlayerPlanification);
    }
}

void ArenaBattle::LetBurn() {
    // The countdown starts afresh: with burningSeconds at 1, a second fire lit 0.9 seconds after
    // the first puts the hazards off to 1.9.
    hazards.Stop();
    Start(BringHazards(), hazards);
}

bool ArenaBattle::IsSomethingBurning() const {
    return std::ranges::any_of(AllElements(),
                               [](const Ref<CellElement>& element) { return element->Fire(); });
}

Routine ArenaBattle::BringHazards() {
    for (;;) {
        co_await Until([this] { return IsLevelReady() && IsSomethingBurning(); });
        co_await Wait::ForSeconds(burningSeconds);
        co_await While([this] { return turns.IsRunning(); });
        // The level may have ended during the two waits.
        if (!IsLevelReady()) continue;
        SetCurrentPhase(Phase::Hazards);
        co_await OnAfterHazards.Ask();
        co_await Wait::ForSeconds(hazardsSeconds);
        // A deed during the hazards may have begun a turn, whose phase must stay.
        if (CurrentPhase() == Phase::Hazards) SetCurrentPhase(Phase::PlayerPlanification);
    }
}

}  // namespace quib
