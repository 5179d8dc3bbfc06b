#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Spawns a monster in its cell each time it receives a trigger or a death. When all of its monsters have
/// come and died, it reports a death itself, so an objective can wait for a whole wave.
class InvisibleSpawnerElement : public DummyElement,
                                public ISignalRecipient<TriggerSignal>,
                                public ISignalRecipient<DeathSignal>,
                                public ISignalSender<DeathSignal>,
                                public ISignalSender<TriggerSignal>,
                                public IHasNeeds {
public:
    ElementKind Kinds() const override;

    void Receive(TriggerSignal& signal) override;
    void Receive(DeathSignal& signal) override;
    void OnSenderConnected(ISignalSender<TriggerSignal>& sender, bool connected) override;
    using ISignalRecipient<DeathSignal>::OnSenderConnected;
    using ISignalSender<DeathSignal>::OnRecipientConnected;
    using ISignalSender<TriggerSignal>::OnRecipientConnected;
    void ReportNeeds(LevelNeeds& needs) const override;

    std::vector<Ref<Tracked>> spawnElements;  // in turn: templates, or groups to pick one from at random
    int spawnCount = 1;                       // in total
    bool requiredToWin = true;
    float randomDelay = 3;  // seconds, at most

    // Spawned monsters inherit the links of this spawner: to the senders of its triggers, and to the
    // recipients of its own. The `ToSpawner` flags include the element that caused the spawning.
    bool connectReceivingTriggerSignalToSpawned = false;
    bool connectReceivingTriggerSignalToSpawner = false;
    bool connectOutgoingTriggerSignalToSpawned = false;
    bool connectOutgoingTriggerSignalToSpawner = false;

protected:
    void OnAddedToGrid() override;

    /// Without room, the monster is lost.
    virtual bool HasRoomFor(CellElement& original) { return original.CanTraverseCell(*MainCell()); }
    /// Called when a monster is lost. It may have been the last one.
    virtual void OnNoRoom();
    /// Gives a new monster the links of this spawner.
    virtual void LinkTriggers(CellElement& element);

private:
    void Spawn();
    Routine SpawnCoroutine(Ref<CellElement> original, Ref<Tracked> entry);
    bool IsUsedUp() const { return spawnIndex >= spawnCount && comingCount == 0 && spawned.empty(); }
    void Depleted(CellElement* last);
    void PhaseChanged(Phase from, Phase to);

    int spawnIndex = 0;
    int comingCount = 0;                      // still delayed
    std::vector<Ref<CellElement>> spawned;    // those alive that can die
    Ref<CellElement> spawner;                 // caused the last spawning
    std::vector<Ref<Tracked>> signalSenders;  // of triggers

    BOOST_DESCRIBE_CLASS(InvisibleSpawnerElement, (DummyElement),
                         (spawnElements, spawnCount, requiredToWin, randomDelay,
                          connectReceivingTriggerSignalToSpawned, connectReceivingTriggerSignalToSpawner,
                          connectOutgoingTriggerSignalToSpawned, connectOutgoingTriggerSignalToSpawner),
                         (), ())
};

}  // namespace quib
