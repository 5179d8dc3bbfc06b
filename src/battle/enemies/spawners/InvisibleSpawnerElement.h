#pragma once

#include "battle/grid/Phase.h"
#include "battle/grid/elements/DummyElement.h"
#include "battle/grid/needs/IHasNeeds.h"
#include "battle/grid/signals/TriggerSignal.h"

namespace quib {

/// Lets somebody come to its cell whenever a trigger says so, or a death. When all have come whom it has, and
/// have died, it says that it has died itself: so an objective can wait for a whole wave.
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

    std::vector<Ref<Tracked>> spawnElements;  // in turn: templates, or groups of which one comes by chance
    int spawnCount = 1;                       // in its life
    bool requiredToWin = true;
    float randomDelay = 3;  // seconds, at most

    // Who comes is linked as this is: to those whose triggers let them come, and to those who hear its own.
    // The one who was the reason only if he is wanted, too.
    bool connectReceivingTriggerSignalToSpawned = false;
    bool connectReceivingTriggerSignalToSpawner = false;
    bool connectOutgoingTriggerSignalToSpawned = false;
    bool connectOutgoingTriggerSignalToSpawner = false;

protected:
    void OnAddedToGrid() override;

    /// Who doesn't find any is lost.
    virtual bool HasRoomFor(CellElement& original) { return original.CanTraverseCell(*MainCell()); }
    /// Somebody is lost. He may have been the last one.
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
    std::vector<Ref<CellElement>> spawned;    // who can die, and live
    Ref<CellElement> spawner;                 // the last one who was a reason
    std::vector<Ref<Tracked>> signalSenders;  // of triggers

    BOOST_DESCRIBE_CLASS(InvisibleSpawnerElement, (DummyElement),
                         (spawnElements, spawnCount, requiredToWin, randomDelay,
                          connectReceivingTriggerSignalToSpawned, connectReceivingTriggerSignalToSpawner,
                          connectOutgoingTriggerSignalToSpawned, connectOutgoingTriggerSignalToSpawner),
                         (), ())
};

}  // namespace quib
