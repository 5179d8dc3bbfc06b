/*
 * Saves up a budget over the rounds and spends it on spawning elements around itself. PhaseChanged
 * adds a share after each enemy phase, QueueForTurn switches the spawner on or off and asks for a
 * turn once the budget reaches 1, and EnemyTurn pays 1 for each spawn. The state in turnedOn
 * follows the proximity module. While it is off no share is added, but what has been saved is
 * kept.
 */
#include "battle/enemies/spawners/SpawnerElement.h"

#include <algorithm>

#include "battle/enemies/elements/EnemyElement.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBattle.h"
#include "battle/grid/modules/AnimationModule.h"
#include "battle/grid/sleep/EnemyProximityDetectionModule.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_COMPONENT(SpawnerElement)

void SpawnerElement::OnEnabled() {
    DyingElement::OnEnabled();
    GridBattle* battle = GridBattle::Main();
    if (!battle) return;
    WhileEnabled(battle->OnEnemyQueueTurn, &SpawnerElement::QueueForTurn);
    WhileEnabled(battle->OnPhaseChanged, &SpawnerElement::PhaseChanged);
}

void SpawnerElement::OnAddedToCell() {
    DyingElement::OnAddedToCell();
    // Set directly, not through TurnOn, so a spawner that starts awake plays no switching
    // animation and gets no extra share.
    turnedOn = ShouldTurnOn();
    ShowIdle();
}

bool SpawnerElement::ShouldTurnOn() const {
    // Without a proximity module it is always on.
    return !Proximity() || Proximity()->IsAlerted();
}

void SpawnerElement::TurnOn() {
    turnedOn = true;
    if (Animation()) Animation()->PlayAnimation(turnOn);
    ShowIdle();
    // Needs turnedOn to be set already, as Accumulate does nothing otherwise. QueueForTurn tests
    // the budget afterwards, so this share can be spent in the same round.
    if (spawnWhenTurningOn) Accumulate();
}

void SpawnerElement::TurnOff() {
    turnedOn = false;
    if (Animation()) Animation()->PlayAnimation(turnOff);
    ShowIdle();
}

void SpawnerElement::ShowIdle() {
    if (!Animation()) return;
    if (turnedOn && onIdle.IsSet())
        Animation()->ChangeIdle(onIdle);
    else
        Animation()->ResetIdle();
}

void SpawnerElement::PhaseChanged(Phase from, Phase) {
    // Added on leaving the enemy phase, so the share is there when the next enemy turns are
    // queued.
    if (from == Phase::Enemies && MainCell()) Accumulate();
}

void SpawnerElement::Accumulate() {
    if (!turnedOn) return;
    // The share is remembered by itself so that EnemyTurn can take it back.
    spawnAccumThisTurn = spawnPerTurn.Random();
    spawnAccum += spawnAccumThisTurn;
}

void SpawnerElement::QueueForTurn() {
    if (!MainCell()) return;
    const bool shouldTurnOn = ShouldTurnOn();
    if (shouldTurnOn && !turnedOn) TurnOn();
    if (!shouldTurnOn && turnedOn) TurnOff();
    if (turnedOn && spawnAccum >= 1) Battle().QueueForEnemyTurn(*this);
}

/// Without room, the share of this turn is lost.
Routine SpawnerElement::EnemyTurn() {
    while (spawnAccum >= 1) {
        if (!Spawn()) {
            // With a budget of 3 and a share of 2, a first spawn leaves 2; if the second fails,
            // the share goes and 0 is left. Spawn also fails when a limit is reached, which costs
            // the same.
            spawnAccum -= spawnAccumThisTurn;
            break;
        }
        spawnAccum -= 1;
    }
    return {};
}

CellElement* SpawnerElement::Spawn() {
    if (spawnElements.empty()) return nullptr;
    // The index moves on even if the spawn fails, so the next attempt takes the next entry.
    return Spawn(spawnElements[spawnIndex++ % spawnElements.size()].Get());
}

CellElement* SpawnerElement::Spawn(Tracked* templateOrGroup) {
    CellElement* original = templateOrGroup ? CellElement::ToCellElement(templateOrGroup) : nullptr;
    if (!original || !MainCell()) return nullptr;
    // Limits are looked up by the entry, not by the element picked from it, so the members of a
    // group share one limit.
    const auto limit = std::ranges::find(spawnLimits, templateOrGroup,
                                         [](const SpawnLimit& one) { return one.element.Get(); });
    if (limit != spawnLimits.end()) {
        // Those that are gone or have left the grid no longer count. With a limit of 2 and two on
        // record, one death makes room for another.
        std::erase_if(trackedSpawns,
                      [](const LimitedSpawn& one) { return !one.spawned || !one.spawned->MainCell(); });
        const auto left = std::ranges::count(trackedSpawns, templateOrGroup,
                                             [](const LimitedSpawn& one) { return one.entry.Get(); });
        if (left >= limit->spawnLimit) return nullptr;
    }
    Cell* room = FindRoom(*original);
    if (!room) return nullptr;
    CellElement& spawned = CurrentGrid()->InstantiateElement(*original, room->coords, templateOrGroup);
    room->AddElement(spawned);
    spawned.WasSpawnedBy(*this);
    if (Animation()) Animation()->PlayAnimation(spawn);
    if (limit != spawnLimits.end()) trackedSpawns.push_back({templateOrGroup, &spawned});
    return &spawned;
}

Cell* SpawnerElement::FindRoom(CellElement& original) const {
    // The order of the offsets is the order of preference; cells off the grid or closed to this
    // element are passed over.
    for (glm::ivec2 offset : spawnOffsets) {
        Cell* cell = CurrentGrid()->TryCellAt(MainCell()->coords + offset);
        if (cell && original.CanTraverseCell(*cell)) return cell;
    }
    return nullptr;
}

DamageResult SpawnerElement::ReceiveAttack(ElementAttack attack) {
    // An attack that the friendly fire check ignores neither hurts the spawner nor reaches the
    // base class.
    const DamageResult result = EnemyElement::HandleFriendlyFire(attack, friendlyFireLight);
    return WasIgnored(result) ? result : DyingElement::ReceiveAttack(attack);
}

void SpawnerElement::OnStruck(const ElementAttack& attack, DamageResult result) {
    DyingElement::OnStruck(attack, result);
    // A blow that it survives wakes it. It turns on when QueueForTurn next finds the module
    // alerted.
    if (!HasDied(result) && MainCell() && Proximity()) Proximity()->Activate();
}

}  // namespace quib
