#include "battle/grid/elements/WinReceiver.h"

#include <algorithm>

#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/log/Log.h"

namespace quib {

static Tracked* Winner() {
    return &WinReceiver::Current();
}
REGISTER_LEVEL_SIGNAL(DeathSignal, &Winner)

/// The last one may fall just before the phase changes, as when a button then sets off a trap.
static Routine CompleteLevelAfter(RoutineHandle death) {
    co_await While([] { return Battle().IsAboutToChangePhase(); });
    Battle().SetCurrentPhase(Phase::Other);  // stops whatever the turn was doing
    co_await AwaitIfAny(death);
    Battle().CompleteLevel();
}

void WinReceiver::OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) {
    if (!connected) return Remove(IdentityOf(&sender));
    senders.push_back(&sender);
    if (GridBattle* battle = GridBattle::Main())
        battle->OnPhaseChanged.Subscribe(this, &WinReceiver::PhaseChanged);
}

void WinReceiver::PhaseChanged(Phase, Phase to) {
    if (to != Phase::PlayerPlanification || std::erase(senders, nullptr) == 0 || !senders.empty()) return;
    LogInfo("Level won! (nobody is left who could die)");
    Battle().EndLevel();
}

void WinReceiver::Remove(Identity sender) {
    auto found = std::ranges::find(senders, sender, &Ref<ISignalSender<DeathSignal>>::Id);
    if (found != senders.end()) senders.erase(found);
}

void WinReceiver::Receive(DeathSignal& signal) {
    Remove(signal.sender.Id());
    std::erase(senders, nullptr);  // removed without a death
    if (!senders.empty() || !Battle().ClaimVictory()) return;
    LogInfo("Level won! (by Signal)");
    HitpointsModule* module = signal.sender ? signal.sender->Hitpoints() : nullptr;
    if (Grid* grid = Battle().CurrentGrid())
        grid->Start(CompleteLevelAfter(module ? module->Death() : RoutineHandle()), lastDeath);
}

/// Also stops a victory that is still waiting for the last monster to die, if the player has left the level.
void WinReceiver::ResetLevelState() {
    senders.clear();
    lastDeath.Stop();
}

}  // namespace quib
