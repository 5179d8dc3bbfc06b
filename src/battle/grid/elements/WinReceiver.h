#pragma once

#include "battle/grid/LevelPart.h"
#include "battle/grid/Phase.h"
#include "battle/grid/signals/GridSignal.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Ends the level when the last one has died of those whose deaths level data connects to it:
///
///     "links": [{"from": "m", "signal": "DeathSignal", "to": "level"}]
/// One that is gone without a death, like a bomb that went off, is no longer waited for when the player plans
/// again.
class WinReceiver : public LevelPart, public ISignalRecipient<DeathSignal> {
public:
    static WinReceiver& Current() { return World::Current().Part<WinReceiver>(); }

    void Receive(DeathSignal& signal) override;
    void OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) override;
    /// Somebody is left whose death ends the level.
    bool HasSenders() const { return !senders.empty(); }

protected:
    void ForgetLevel() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void Remove(Identity sender);

    std::vector<Ref<ISignalSender<DeathSignal>>> senders;
    RoutineHandle lastDeath;  // for whose end the level waits
};

}  // namespace quib
