/*
 * Wins the level once the last connected sender of death signals has died. Connecting adds a
 * sender to the list; a disconnection or a death strikes it off. Only Receive checks for an empty
 * list, so disconnecting the last sender doesn't win.
 */
#include "battle/grid/signals/WinReceiver.h"

#include <algorithm>

#include "battle/grid/BattleDriver.h"
#include "battle/grid/elements/CellElement.h"
#include "battle/grid/modules/HitpointsModule.h"
#include "engine/log/Log.h"

namespace quib {

void WinReceiver::OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) {
    if (connected)
        senders.push_back(&sender);
    else
        Remove(IdentityOf(&sender));
}

void WinReceiver::Remove(Identity sender) {
    auto found = std::ranges::find(senders, sender, &Ref<ISignalSender<DeathSignal>>::Id);
    if (found != senders.end()) senders.erase(found);
}

void WinReceiver::Receive(DeathSignal& signal) {
    Remove(signal.sender.Id());
    std::erase(senders, nullptr);  // gone without a death
    if (!senders.empty() || Battle().IsLevelEnding()) return;
    LogInfo("Level won! (by Signal)");
    Battle().SetCurrentPhase(Phase::Other);  // whatever the turn was doing stops
    // With hitpoints, the level ends only at the module's OnDeathDestroy; a sender that is gone or
    // has none ends it at once.
    if (HitpointsModule* module = signal.sender ? signal.sender->Hitpoints() : nullptr)
        module->OnDeathDestroy.Subscribe(this, &WinReceiver::DeathIsOver);
    else
        EndLevel();
}

void WinReceiver::DeathIsOver(HitpointsModule& module) {
    module.OnDeathDestroy.Unsubscribe(this, &WinReceiver::DeathIsOver);
    EndLevel();
}

void WinReceiver::EndLevel() {
    // Something else may have begun to end the level since Receive checked.
    if (!Battle().IsLevelEnding()) Battle().EndLevel();
}

}  // namespace quib
