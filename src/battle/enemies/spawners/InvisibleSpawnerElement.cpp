/*
 * Turns triggers and deaths into new elements in its own cell, and reports a single death when it
 * is used up. Receive leads to Spawn, which takes the next entry and starts SpawnCoroutine; after
 * a random delay this places the element and links its signals. The spawn index, the number still
 * delayed and the list of living ones together decide IsUsedUp. Depleted, which reports and
 * destroys the spawner, is called only when that holds.
 */
#include "battle/enemies/spawners/InvisibleSpawnerElement.h"

#include <algorithm>

#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/needs/LevelNeeds.h"
#include "engine/basics/Random.h"
#include "engine/data/Describe.h"
#include "engine/frame/World.h"

namespace quib {

REGISTER_COMPONENT(InvisibleSpawnerElement)

using TriggerSender = ISignalSender<TriggerSignal>;
using TriggerRecipient = ISignalRecipient<TriggerSignal>;

ElementKind InvisibleSpawnerElement::Kinds() const {
    return DummyElement::Kinds() | ElementKind::InvisibleSpawner |
           (requiredToWin ? ElementKind::RequiredToWin : ElementKind::None);
}

void InvisibleSpawnerElement::OnAddedToGrid() {
    DummyElement::OnAddedToGrid();
    WhileOnGrid(Battle().OnPhaseChanged, &InvisibleSpawnerElement::PhaseChanged);
}

/// Deaths while the level ends are no longer reported. Monsters that vanish without dying aren't waited for.
void InvisibleSpawnerElement::PhaseChanged(Phase, Phase to) {
    if (to == Phase::LevelEnd) Signals::DisconnectAllRecipients<DeathSignal>(*this);
    // The empty references must be removed before IsUsedUp is asked, as it counts every entry in
    // the list as alive.
    if (to == Phase::PlayerPlanification && std::erase(spawned, nullptr) > 0 && IsUsedUp()) Depleted(this);
}

void InvisibleSpawnerElement::OnSenderConnected(TriggerSender& sender, bool connected) {
    // Cast to Tracked so that the list can hold a reference, which LinkTriggers later casts back
    // to a sender.
    const Ref<Tracked> known = dynamic_cast<Tracked*>(&sender);
    if (connected)
        signalSenders.push_back(known);
    else if (const auto found = std::ranges::find(signalSenders, known); found != signalSenders.end())
        signalSenders.erase(found);
}

void InvisibleSpawnerElement::Receive(TriggerSignal& signal) {
    // A trigger that switches off spawns nothing, unless it is stateless and its value has no
    // meaning.
    if (!signal.value && !signal.stateless) return;
    spawner = signal.sender;
    Spawn();
}

void InvisibleSpawnerElement::Receive(DeathSignal& signal) {
    // Deaths arrive from two sides. If the sender wasn't in the list, it is an outsider whose
    // death calls for a spawn; otherwise one of its own has died, perhaps the last.
    if (std::erase(spawned, signal.sender) == 0) {
        spawner = signal.sender;
        Spawn();
    } else if (IsUsedUp()) {
        Depleted(signal.sender.Get());
    }
}

void InvisibleSpawnerElement::Spawn() {
    if (spawnElements.empty() || spawnIndex >= spawnCount || !MainCell()) return;
    // The index rises even if the monster is then lost, so a lost one still uses up a place. With
    // 3 entries and a spawnCount of 5, the entries come as 0, 1, 2, 0, 1.
    const Ref<Tracked> entry = spawnElements[spawnIndex++ % spawnElements.size()];
    CellElement* original = entry ? ToCellElement(entry.Get()) : nullptr;
    if (original && HasRoomFor(*original)) {
        // Counted before the delay starts, so that IsUsedUp stays false while the last monster is
        // on its way.
        ++comingCount;
        Start(SpawnCoroutine(original, entry));
    } else {
        OnNoRoom();
    }
}

void InvisibleSpawnerElement::OnNoRoom() {
    if (IsUsedUp()) Depleted(this);
}

Routine InvisibleSpawnerElement::SpawnCoroutine(Ref<CellElement> original, Ref<Tracked> entry) {
    if (randomDelay > 0) co_await Wait::ForSeconds(randomDelay * World::Current().random.Value());
    // Lowered before the checks below, or OnNoRoom could not find the spawner used up.
    --comingCount;
    if (!original || !MainCell()) co_return;
    // Checked again, as the cell may have filled up during the delay.
    if (!HasRoomFor(*original)) {
        OnNoRoom();
        co_return;
    }
    CellElement& element = CurrentGrid()->InstantiateElement(*original, MainCell()->coords, entry.Get());
    MainCell()->AddElement(element);
    // Only an element that can report its death is kept in the list, since the spawner would wait
    // in vain for others.
    if (auto* mortal = dynamic_cast<ISignalSender<DeathSignal>*>(&element)) {
        Signals::ConnectSignal<DeathSignal>(*mortal, *this);
        spawned.push_back(&element);
    }
    LinkTriggers(element);
    element.WasSpawnedBy(*this);
}

void InvisibleSpawnerElement::LinkTriggers(CellElement& element) {
    auto* recipient = dynamic_cast<TriggerRecipient*>(&element);
    if (recipient && connectReceivingTriggerSignalToSpawned)
        for (const Ref<Tracked>& known : ToPooledList(signalSenders)) {
            auto* sender = dynamic_cast<TriggerSender*>(known.Get());
            // If A and B both send triggers and A caused this spawning, the monster is linked to B
            // alone unless the `ToSpawner` flag is set.
            if (sender && (connectReceivingTriggerSignalToSpawner || known.Get() != spawner.Get()))
                Signals::ConnectSignal<TriggerSignal>(*sender, *recipient);
        }
    auto* sender = dynamic_cast<TriggerSender*>(&element);
    if (sender && connectOutgoingTriggerSignalToSpawned)
        for (const auto& known : ToPooledList(TriggerSender::recipients)) {
            // The test for a spawner matters: a recipient that isn't a cell element casts to null,
            // and would otherwise equal an empty spawner.
            const bool isReason = spawner && dynamic_cast<CellElement*>(known.Get()) == spawner.Get();
            if (known && (connectOutgoingTriggerSignalToSpawner || !isReason))
                Signals::ConnectSignal<TriggerSignal>(*sender, *known);
        }
}

void InvisibleSpawnerElement::Depleted(CellElement* last) {
    // The last monster to die is named as the sender; if there is none, the spawner names itself.
    DeathSignal signal{{.sender = last ? last : this}};
    Signals::SendSignal<DeathSignal>(*this, signal);
    Signals::DisconnectAllRecipients<DeathSignal>(*this);
    Owner().Destroy();
}

void InvisibleSpawnerElement::ReportNeeds(LevelNeeds& needs) const {
    needs.Sender<TriggerSignal, DeathSignal>(*this);
    needs.Require(!spawnElements.empty(), "it has nobody who could come");
    // Without a trigger, each spawn takes the death of some other sender: a spawnCount of 3 can't
    // be reached with 2 of them.
    needs.Require(
        needs.HasSender<TriggerSignal>(*this) || spawnCount <= needs.CountSenders<DeathSignal>(*this),
        "it waits for more deaths than there can be, and is never done");
}

}  // namespace quib
