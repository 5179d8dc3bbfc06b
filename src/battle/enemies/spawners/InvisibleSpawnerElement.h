#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Lets a monster come to its cell whenever a trigger or a death says so. When all of its monsters have come
/// and died, it reports a death itself: so an objective can wait for a whole wave.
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
    void TellNeeds(LevelNeeds& needs) const override;

    std::vector<Ref<Tracked>> spawnElements;  // in turn: templates, or groups to pick one from at random
    int spawnCount = 1;                       // in its life
    bool requiredToWin = true;
    float randomDelay = 3;  // seconds, at most

    // Those that come are linked as this is: to the senders whose triggers let them come, and to those who
    // hear its own. To the one that was the cause only if that is wanted, too.
    bool connectReceivingTriggerSignalToSpawned = false;
    bool connectReceivingTriggerSignalToSpawner = false;
    bool connectOutgoingTriggerSignalToSpawned = false;
    bool connectOutgoingTriggerSignalToSpawner = false;

protected:
    void OnAddedToGrid() override;

    /// Without room, the spawned element is lost.
    virtual bool HasRoomFor(CellElement& original) { return original.CanTraverseCell(*MainCell()); }
    /// A monster is lost. It may have been the last one.
    virtual void OnNoRoom();

private:
    void Spawn();
    Routine SpawnCoroutine(Ref<CellElement> original, Ref<Tracked> entry);
    void LinkTriggers(CellElement& element);
    bool IsUsedUp() const { return spawnIndex >= spawnCount && comingCount == 0 && spawned.empty(); }
    void Depleted(CellElement* last);
    void PhaseChanged(Phase from, Phase to);

    int spawnIndex = 0;
    int comingCount = 0;                      // who have not appeared yet
    std::vector<Ref<CellElement>> spawned;    // can die, and live
    Ref<CellElement> spawner;                 // the last cause
    std::vector<Ref<Tracked>> signalSenders;  // of triggers

    BOOST_DESCRIBE_CLASS(InvisibleSpawnerElement, (DummyElement),
                         (spawnElements, spawnCount, requiredToWin, randomDelay,
                          connectReceivingTriggerSignalToSpawned, connectReceivingTriggerSignalToSpawner,
                          connectOutgoingTriggerSignalToSpawned, connectOutgoingTriggerSignalToSpawner),
                         (), ())
};

}  // namespace quib
