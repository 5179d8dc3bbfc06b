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

/// The element burns. The fire hurts when it is lit and at the beginning of each hazards phase. It spreads to
/// what is flammable in the same cells: then, and when that comes or the element goes there.
class FireBuff : public ElementBuff {
public:
    /// Sets fire to it for a turn, or keeps its fire burning.
    static void Ignite(CellElement& element);
    /// The latest one, even if it is just going out. None if it doesn't burn.
    static FireBuff* Of(const CellElement& element);
    static void Extinguish(CellElement& element);

    const FireBuffConfig& Configuration() const override { return config; }
    bool IsAvoided() const override { return true; }
    /// Burns for its full time again. It hurts again, unless it has just been lit.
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
    void SomebodyCame(Cell&, CellElement& other) { SpreadTo(other); }

    std::vector<Ref<Cell>> followedCells;

    BOOST_DESCRIBE_CLASS(FireBuff, (ElementBuff), (config), (), ())
};

}  // namespace quib
