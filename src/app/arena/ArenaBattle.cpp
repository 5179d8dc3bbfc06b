#include "app/arena/ArenaBattle.h"

#include "app/arena/ArenaHero.h"
#include "engine/data/Describe.h"
#include "engine/frame/Time.h"
#include "engine/frame/World.h"
#include "engine/log/Log.h"
#include "engine/ui/AuthoredCall.h"

namespace quib {

REGISTER_COMPONENT(ArenaBattle)
REGISTER_CALL(ArenaBattle, StartAnew)

void ArenaBattle::OnEnabled() {
    if (!Check(BecomeMain(), "{0}: there is another battle already", Owner().Path())) SetEnabled(false);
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

void ArenaBattle::StartLevel() {
    SetCurrentPhase(Phase::LevelStart);
    SetCurrentPhase(Phase::PlayerPlanification);
}

void ArenaBattle::StartAnew() {
    turns.Stop();
    SetCurrentPhase(Phase::LevelEnd);
    grid->SetEnabled(false);
    grid->SetEnabled(true);
    StartLevel();
}

void ArenaBattle::EndLevel() {
    SetCurrentPhase(Phase::LevelEnd);
    for (ArenaHero* hero : Heroes())
        hero->Cheer();
}

int ArenaBattle::QueueCoroutine(Routine routine, Priority) {
    Start(std::move(routine));
    return 0;
}

void ArenaBattle::PassTurn() {
    isTurnDue = true;
    if (!turns.IsRunning()) Start(PassTurns(), turns);
}

/// Whoever wins or loses the level meanwhile changes the phase, and the turn is over.
Routine ArenaBattle::PassTurns() {
    const std::pair<Phase, const AwaitedHooks<>*> course[] = {
        {Phase::PlayerResolution, &OnAfterPlayerResolution},
        {Phase::Traps, &OnBeforeTrapsTurns},
        {Phase::Enemies, &OnAfterEnemyTurns},
        {Phase::Hazards, &OnAfterHazards},
    };
    const Time& time = World::Current().time;
    while (IsLevelReady() && std::exchange(isTurnDue, false)) {
        for (const auto& [phase, hook] : course) {
            if (phase == Phase::Hazards) {
                const double end = time.Now() + burningSeconds;
                co_await Until([&] { return isTurnDue || time.Now() >= end; });
                if (CurrentPhase() != Phase::Enemies) co_return;
            }
            SetCurrentPhase(phase);
            co_await hook->Ask();
            if (CurrentPhase() != phase) co_return;
        }
        SetCurrentPhase(Phase::PlayerPlanification);
    }
}

}  // namespace quib
