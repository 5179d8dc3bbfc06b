#pragma once

#include "battle/grid/LevelPart.h"
#include "battle/grid/Phase.h"
#include "battle/grid/signals/GridSignal.h"
#include "engine/routines/Routine.h"

namespace quib {

/// Wins the level when the last element has died whose death level data connects to it:
///
///     "links": [{"from": "m", "signal": "DeathSignal", "to": "level"}]
///
/// Elements that vanish without dying, like a bomb that went off, stop counting when the player plans again.
class WinReceiver : public LevelPart, public ISignalRecipient<DeathSignal> {
public:
    static WinReceiver& Current() { return World::Current().Part<WinReceiver>(); }

    void Receive(DeathSignal& signal) override;
    void OnSenderConnected(ISignalSender<DeathSignal>& sender, bool connected) override;
    /// Whether the player still has to kill something to win.
    bool HasSenders() const { return !senders.empty(); }

protected:
    void ResetLevelState() override;

private:
    void PhaseChanged(Phase from, Phase to);
    void Remove(Identity sender);

    std::vector<Ref<ISignalSender<DeathSignal>>> senders;
    RoutineHandle lastDeath;  // the level ends after it
};

}  // namespace quib
