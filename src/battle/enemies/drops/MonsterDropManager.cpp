/*
 * Turns monster deaths into drops that fly to counters on the screen, and pays out health and
 * steps when they land. CollectDrops handles deaths that were locked together and adds a bonus for
 * their number, UnlockedDeath handles single ones, and both go through Apply. Apply throws the
 * drops and stores the payout routines in `arrivals`, while power is left to `orbs`. AwaitArrivals
 * holds the battle at several points until both have finished.
 */
#include "battle/enemies/drops/MonsterDropManager.h"

#include <algorithm>
#include <stdexcept>

#include "battle/enemies/drops/ITargetProvider.h"
#include "battle/flow/Battleground.h"
#include "battle/grid/buffs/StepsBuff.h"
#include "battle/grid/field/Grid.h"
#include "battle/grid/field/GridBlueprint.h"
#include "battle/grid/hitpoints/DeathLock.h"
#include "battle/grid/hitpoints/HitpointsModule.h"
#include "engine/data/Describe.h"
#include "engine/log/Log.h"

namespace quib {

REGISTER_COMPONENT(MonsterDropManager)

MonsterDropManager* MonsterDropManager::Main() {
    const Battleground* battle = Battleground::Main();
    return battle ? battle->Get<MonsterDropManager>() : nullptr;
}

void MonsterDropManager::OnEnabled() {
    WhileEnabled(DeathLock::Current().OnDeathLockChange, &MonsterDropManager::CollectDrops);
    WhileEnabled(DeathLock::Current().OnUnlockedDeath, &MonsterDropManager::UnlockedDeath);
    auto& battle = *Get<Battleground>();
    WhileEnabled(battle.OnPhaseChanged, &MonsterDropManager::PhaseChanged);
    WhileEnabled(battle.OnSpecialAttackCharged, &MonsterDropManager::SpecialAttackCharged);
    WhileEnabled(battle.OnAfterEnemyTurns, &MonsterDropManager::AwaitArrivals);
    WhileEnabled(battle.OnAfterHazards, &MonsterDropManager::AwaitArrivals);
}

void MonsterDropManager::PhaseChanged(Phase from, Phase to) {
    orbs.PhaseChanged(from, to);
    if (to == Phase::Enemies)  // that hook forgets its listeners
        Battle().OnBeforeEnemyAttacks.Subscribe(this, &MonsterDropManager::AwaitArrivals);
}

Routine MonsterDropManager::AwaitArrivals() {
    // The handle is taken out before the wait, so drops that are added meanwhile don't disturb the
    // loop and are awaited as well.
    while (!arrivals.empty()) {
        const RoutineHandle next = arrivals.back();
        arrivals.pop_back();
        co_await next;
    }
    co_await While([this] { return orbs.IsAnyFlying(); });
}

void MonsterDropManager::RegisterProvider(TargetType type, ITargetProvider& provider) {
    if (type == TargetType::None) throw std::invalid_argument("Invalid target type: None");
    // There is one slot for each type, so a later registration replaces the earlier one.
    providers[int(type)] = &provider;
}

void MonsterDropManager::RemoveProvider(ITargetProvider& provider) {
    // Clears a slot only if it still holds this provider. A counter that has been replaced can't
    // remove its successor.
    std::ranges::replace(providers, &provider, nullptr);
}

bool MonsterDropManager::MayDrop() const {
    const Battleground& battle = Battleground::Current();
    const Grid* grid = battle.CurrentGrid();
    // Relies on the order of the phases: whatever comes after Hazards yields no drops.
    return grid && !grid->blueprint->disableDrops && battle.CurrentPhase() <= Phase::Hazards;
}

/// Splits the health bonus evenly. The remainder is lost.
void MonsterDropManager::CollectDrops() {
    const auto deaths = DeathLock::Current().PendingDeaths();
    const int count = int(std::ranges::count(deaths, false, &RecordedDeath::disableDrops));
    if (count == 0 || !MayDrop()) return;
    const DropConfig* bonus = nullptr;
    // The last match wins, so killBonus must be sorted by rising minKills. With entries for 2, 4
    // and 6 kills, 5 deaths get the one for 4.
    for (const DropConfig& one : killBonus)
        if (one.minKills <= count) bonus = &one;
    if (!bonus) return;
    int left = bonus->healthBonus;
    for (const RecordedDeath& death : deaths) {
        if (!death.element) continue;
        // A bonus of 7 for 3 deaths gives 2 to each, and 1 is lost.
        const int share = std::min(bonus->healthBonus / count, left);
        left -= share;
        Apply(death, *bonus, share);
    }
}

// A death outside a lock gets the monster's own drops without a bonus for the number of kills.
void MonsterDropManager::UnlockedDeath(const RecordedDeath& death) {
    if (death.element && MayDrop()) Apply(death, combolessKill, 0);
}

void MonsterDropManager::Apply(const RecordedDeath& death, const DropConfig& look, int healthBonus) {
    Cell* cell = death.element->DeathCell();
    if (!cell)
        return LogWarning("Could not spawn drops, element's DeathCell not set: {0}",
                          death.element->Owner().Name());
    const DropBonus& own = death.guaranteedDrop;
    const int health = own.health + healthBonus;
    healThisTurn = health > 0;
    // One drop carries the whole amount. If Throw returns an empty handle, nothing is paid out.
    if (healThisTurn)
        if (auto flight = Throw(healthDrop, TargetType::Health, *cell, look, 0))
            arrivals.push_back(Start(GiveHealth(flight, health)));
    // One drop for each step, started one after another: a stagger of 0.1 gives delays of 0, 0.1
    // and 0.2.
    for (int i = 0; i < own.move; ++i)
        if (auto flight =
                Throw(movementDrop, TargetType::Movement, *cell, look, movementDropStagger * float(i)))
            arrivals.push_back(Start(GiveStep(flight)));
    if (own.attackDropChance > 0) orbs.TryDrop(own.attackDropChance, *cell, *death.element);
}

/// Empty if the counter isn't shown.
RoutineHandle MonsterDropManager::Throw(const Ref<DropEffect>& original, TargetType type, const Cell& from,
                                        const DropConfig& look, float delay) {
    const ITargetProvider* target = Provider(type);
    if (!original || !target) {
        if (Battle().IsLevelEnding()) return {};  // the counters are already gone
        LogWarning("MonsterDropManager: No {0} drop target registered", type == TargetType::Health ? "health"
                                                                        : type == TargetType::Power
                                                                            ? "power orb"
                                                                            : "movement");
        return {};
    }
    // The original serves as a template: a new object is made in the cell for each throw.
    Object& drop = from.HomeGrid().InstantiateInCell(original->Owner(), from.coords);
    return drop.Get<DropEffect>()->DoEffect(look.color, look.width, target->GetTarget(), delay);
}

RoutineHandle MonsterDropManager::ThrowPower(const Ref<DropEffect>& original, const Cell& from) {
    return Throw(original, TargetType::Power, from, {}, 0);
}

Routine MonsterDropManager::GiveHealth(RoutineHandle flight, int amount) {
    // A flight that ends with false pays nothing. The hero is looked up after the landing, since
    // there may be none by then.
    if (!co_await flight) co_return;
    PlayerElement* hero = Battleground::Current().MainPlayer();
    if (hero && hero->Hitpoints()) hero->Hitpoints()->Heal(amount);
}

Routine MonsterDropManager::GiveStep(RoutineHandle flight) {
    if (!co_await flight) co_return;
    PlayerElement* hero = Battleground::Current().MainPlayer();
    if (!hero) co_return;
    // An existing buff gets one more step. Otherwise a new one starts with a single step, and
    // maxExtraSteps is passed along only then.
    if (auto* steps = hero->GetBuff<StepsBuff>()) {
        steps->Refill(1);
        co_return;
    }
    StepsBuffConfig step;
    step.extraSteps = 1;
    step.maxExtraSteps = maxExtraSteps;
    step.AddBuff(*hero);
}

}  // namespace quib
