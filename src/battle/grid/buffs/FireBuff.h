#pragma once

#include <span>
#include <vector>

#include "battle/grid/field/ElementBuff.h"

namespace quib {

class Cell;

struct FireBuffConfig : BuffConfiguration {
    ElementBuff* AddBuff(CellElement& target) const override;

    int ignitionDamage = 5;
    int damagePerTurn = 10;

    BOOST_DESCRIBE_CLASS(FireBuffConfig, (BuffConfiguration), (ignitionDamage, damagePerTurn), (), ())
};

/// The element burns. Fire hurts when it is lit and at the start of each hazards phase. It spreads to
/// flammable elements in the same cells: in that phase, and whenever one enters or the burning element moves.
class FireBuff : public ElementBuff {
public:
    /// Sets the element on fire for a turn, or rekindles its fire.
    static void Ignite(CellElement& element);
    /// The latest fire, even if it is just going out. Null if the element doesn't burn.
    static FireBuff* Of(const CellElement& element);
    static void Extinguish(CellElement& element);

    const FireBuffConfig& Configuration() const override { return config; }
    bool IsAvoided() const override { return true; }
    /// Restores the full burning time. Hurts again, unless the fire has just been lit.
    void Reignite();

    FireBuffConfig config;

protected:
    void ApplyBuff() override;
    void RemoveBuff() override;

private:
    void Flare();
    void Burn(int damage);
    void Follow(std::span<const Ref<Cell>> cells);
    void Spread();
    void SpreadTo(CellElement& other);
    void PhaseChanged(Phase from, Phase to);
    void CellChanged(Cell*, std::span<const Ref<Cell>>, CellElement&);
    void ElementEntered(Cell&, CellElement& other) { SpreadTo(other); }

    std::vector<Ref<Cell>> followedCells;

    BOOST_DESCRIBE_CLASS(FireBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
