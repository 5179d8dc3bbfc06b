/*
 * Lights elements, burns them and passes the fire on. Attacks of type Ignite or Extinguish light
 * or put out a FireBuff through CatchFireOrGoOut. A burning element spreads fire by sending Ignite
 * attacks to others, which follow the same path. The buff listens to the cells its element covers,
 * so it must follow each move.
 */
#include "battle/grid/buffs/FireBuff.h"

#include "battle/grid/field/AttackEffects.h"
#include "battle/grid/field/CellElement.h"
#include "battle/grid/field/GridBattle.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(FireBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(FireBuff)

static void CatchFireOrGoOut(CellElement& struck, const ElementAttack& attack) {
    if (!struck.flammable) return;
    // Ignite wins if an attack carries both types.
    if (HasAny(attack.damageType, DamageType::Ignite))
        FireBuff::Ignite(struck);
    else if (HasAny(attack.damageType, DamageType::Extinguish))
        FireBuff::Extinguish(struck);
}
[[maybe_unused]] static const bool isRule = AttackEffects::Add(&CatchFireOrGoOut);

ElementBuff* FireBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<FireBuff>(target, *this);
}

// An expired fire can still be listed, so it is not rekindled; a new buff is added instead.
void FireBuff::Ignite(CellElement& element) {
    if (auto* fire = Of(element); fire && !fire->HasExpired()) return fire->Reignite();
    FireBuffConfig config;
    config.turns = 1;
    config.AddBuff(element);
}

FireBuff* FireBuff::Of(const CellElement& element) {
    FireBuff* latest = nullptr;
    for (const Ref<ElementBuff>& buff : element.AllBuffs())
        if (auto* fire = dynamic_cast<FireBuff*>(buff.Get())) latest = fire;
    return latest;
}

void FireBuff::Extinguish(CellElement& element) {
    if (auto* fire = Of(element)) fire->Expire();
}

void FireBuff::ApplyBuff() {
    ElementBuff::ApplyBuff();
    if (GridBattle* battle = GridBattle::Main())
        WhileEnabled(battle->OnPhaseChanged, &FireBuff::PhaseChanged);
    WhileEnabled(Element()->OnCellChanged, &FireBuff::CellChanged);
    Follow(Element()->AllCells());
    Flare();
}

void FireBuff::RemoveBuff() {
    ElementBuff::RemoveBuff();
    Follow({});
}

// With turns = 3 and 2 left, the fire flares and deals ignitionDamage again; with 3 left nothing
// happens, so repeated Ignite attacks don't add up.
void FireBuff::Reignite() {
    if (config.turns > 0 && RemainingTurns() != config.turns) Flare();
}

void FireBuff::Flare() {
    RenewTurns();
    Burn(config.ignitionDamage);
}

// The type is Burn, not Ignite, so a fire's own damage doesn't rekindle it.
void FireBuff::Burn(int damage) {
    Element()->ReceiveAttack({.damage = damage, .damageType = DamageType::Burn});
}

void FireBuff::PhaseChanged(Phase, Phase to) {
    if (to != Phase::Hazards || !Element() || !Element()->MainCell()) return;
    // Spreading comes first, so the neighbours catch fire even if the burn kills this element.
    Spread();
    Burn(config.damagePerTurn);
}

void FireBuff::CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement& element) {
    Follow(element.AllCells());
    Spread();
}

// Drops the old cells before taking the new ones. An empty span only unsubscribes, as RemoveBuff
// needs.
void FireBuff::Follow(std::span<const Ref<Cell>> cells) {
    for (const Ref<Cell>& cell : followedCells)
        if (cell) cell->OnElementAdded.Unsubscribe(this, &FireBuff::ElementEntered);
    followedCells.assign(cells.begin(), cells.end());
    for (const Ref<Cell>& cell : followedCells)
        cell->OnElementAdded.Subscribe(this, &FireBuff::ElementEntered);
}

// Works on copies, since lighting an element may change both lists.
void FireBuff::Spread() {
    for (const Ref<Cell>& cell : ToPooledList(followedCells))
        for (const Ref<CellElement>& other : EnumeratePooledCopy(cell->Elements()))
            if (other) SpreadTo(*other);
}

void FireBuff::SpreadTo(CellElement& other) {
    if (&other != Element() && other.flammable) other.ReceiveAttack({.damageType = DamageType::Ignite});
}

}  // namespace quib
