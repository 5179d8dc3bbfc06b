#include "battle/grid/buffs/FireBuff.h"

#include "battle/grid/BattleDriver.h"
#include "battle/grid/elements/CellElement.h"
#include "engine/data/Describe.h"

namespace quib {

REGISTER_VALUE(FireBuffConfig, BuffConfiguration)
REGISTER_COMPONENT(FireBuff)

ElementBuff* FireBuffConfig::AddBuff(CellElement& target) const {
    return &AddNewBuff<FireBuff>(target, *this);
}

void FireBuff::Ignite(CellElement& element) {
    if (FireBuff* fire = element.Fire(); fire && !fire->HasExpired()) return fire->Reignite();
    FireBuffConfig config;
    config.turns = 1;
    config.AddBuff(element);
}

void FireBuff::Extinguish(CellElement& element) {
    if (element.Fire()) element.Fire()->Expire();
}

void FireBuff::ApplyBuff() {
    ElementBuff::ApplyBuff();
    if (BattleDriver* battle = BattleDriver::Main())
        WhileEnabled(battle->OnPhaseChanged, &FireBuff::PhaseChanged);
    WhileEnabled(Element()->OnCellChanged, &FireBuff::CellChanged);
    Follow(Element()->AllCells());
    Flare();
}

void FireBuff::RemoveBuff() {
    ElementBuff::RemoveBuff();
    Follow({});
}

void FireBuff::Reignite() {
    if (config.turns > 0 && RemainingTurns() != config.turns) Flare();
}

void FireBuff::Flare() {
    RenewTurns();
    Burn(config.ignitionDamage);
}

void FireBuff::Burn(int damage) {
    Element()->ReceiveAttack({.damage = damage, .damageType = DamageType::Burn});
}

void FireBuff::PhaseChanged(Phase, Phase to) {
    if (to != Phase::Hazards || !Element() || !Element()->MainCell()) return;
    Spread();
    Burn(config.damagePerTurn);
}

void FireBuff::CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement& element) {
    Follow(element.AllCells());
    Spread();
}

void FireBuff::Follow(std::span<const Ref<Cell>> cells) {
    for (const Ref<Cell>& cell : followedCells)
        if (cell) cell->OnElementAdded.Unsubscribe(this, &FireBuff::SomebodyCame);
    followedCells.assign(cells.begin(), cells.end());
    for (const Ref<Cell>& cell : followedCells)
        cell->OnElementAdded.Subscribe(this, &FireBuff::SomebodyCame);
}

void FireBuff::Spread() {
    for (const Ref<Cell>& cell : ToPooledList(followedCells))
        for (const Ref<CellElement>& other : EnumeratePooledCopy(cell->Elements()))
            if (other) SpreadTo(*other);
}

void FireBuff::SpreadTo(CellElement& other) {
    if (&other != Element() && other.flammable) other.ReceiveAttack({.damageType = DamageType::Ignite});
}

}  // namespace quib
